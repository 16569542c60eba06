/*
 * Lists the languages in two columns and lets the player apply another one. open() builds the
 * items and marks the current language, a tap moves the mark through setLanguageState(), and
 * applyLanguage() switches only if the language's texts are there. m_current stays as it was at
 * opening, while m_chosen follows the taps; the apply button is enabled while the two differ.
 */
#include "scene/settings/ChoiceLanguageBorder.h"

#include "classLoad/ClassLoader.h"
#include "decor/GraySprite.h"
#include "decor/ScrollView.h"
#include "decor/TransMaker.h"
#include "dialogs/ZOrder.h"
#include "engine/file/Files.h"
#include "engine/file/Settings.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/FontBook.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginRoad.h"
#include "parser/XmlContext.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <iterator>

using namespace engine;

namespace {

Delegating<ChoiceLanguageBorder> choiceLanguageBorder("ChoiceLanguageBorder");

// Each language has the name that its speakers give it. `latinName` is for devices that can't write that name.
constexpr struct {
    const char* folder;
    const char* name;
    const char* latinName = nullptr;
} languages[] = { { Global::EN, "English" }, { Global::CN_S, "简体中文", "Chinese (simplified)" },
    { Global::CN_T, "繁體中文", "Chinese (traditional)" }, { Global::DE, "Deutsch" }, { Global::FR, "Français" },
    { Global::TH, "ไทย", "Thai" }, { Global::KR, "한국어", "Korean" }, { Global::RU, "Русский", "Russian" },
    { Global::JP, "日本語", "Japanese" }, { Global::VN, "Tiếng Việt" }, { Global::AE, "العربية", "Arabic" }, { Global::TR, "Türkçe" },
    { Global::ES, "Español" }, { Global::PT, "Português" }, { Global::IT, "Italiano" }, { Global::NL, "Nederlands" },
    { Global::ID, "Bahasa Indonesia" } };

// Nodes of choice_language.ccbi and languageItem.ccbi
constexpr int listPlace = 2;
constexpr int applyMenu = 4;
constexpr int itemMenu = 1;
constexpr int itemName = 2;

constexpr int columns = 2;
constexpr Color3 markColor { 0, 255, 0 };

// A language counts as translated once the texts in its folder name it.
bool isTranslated(const std::string& folder)
{
    if (!Files::instance().find(folder + "translation.dat"))
        return false;
    auto texts = make<XmlContext>();
    texts->parse(folder + "translation.xml");
    const std::string* name = texts->getText("language_name");
    // Name and folder must match in the same entry. If the folder of Global::DE held a copy of the
    // English texts, their name "English" wouldn't equal "Deutsch", and the language would count
    // as untranslated. `latinName` isn't compared.
    return name
        && std::ranges::any_of(languages, [&](const auto& language) { return folder == language.folder && *name == language.name; });
}

} // namespace

void ChoiceLanguageBorder::open(Object*)
{
    if (!FormScreen::init("choice_language.ccbi"))
        return;
    // Both start with the stored language, so there is nothing to apply yet.
    m_current = m_chosen = Settings::instance().getText(TransMaker::languageKey);
    root().getChildByPath<MenuItemSprite>({ applyMenu, 1 })->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    Node* place = root().getChildByTag(listPlace);
    m_items = Node::create();
    int count = static_cast<int>(std::size(languages));
    Size item;
    for (int i = 0; i < count; ++i) {
        Ref<Node> node = makeItem(i);
        // All items come from the same layout, so the size of the last one serves for the whole
        // grid.
        item = node->getContentSize();
        // The tag is the index in `languages`, by which the item is found again below and in
        // setLanguageState().
        m_items->addChild(node, 0, i);
    }
    // Rounds up, so that an odd last item gets its own row: 17 languages make (17 + 1) / 2 = 9
    // rows.
    int rows = (count + columns - 1) / columns;
    m_items->setContentSize(item.width * columns, item.height * static_cast<float>(rows));
    // The y axis points up, so the first row gets the highest place. With 9 rows, item 0 stands at
    // 8 item heights and item 16, alone in the last row, at 0.
    for (int i = 0; i < count; ++i)
        m_items->getChildByTag(i)->setPosition(
            item.width * static_cast<float>(i % columns), item.height * static_cast<float>(rows - 1 - i / columns));
    auto list = ScrollView::create(place->getContentSize(), m_items);
    list->setDirection(ScrollDirection::Vertical);
    // Starts the list at its top, where the first languages are.
    list->setContentOffset(list->getMinContainerOffset());
    list->registerMenuRecursively(m_items.get());
    place->addChild(list);
    // Needs the finished items, since it looks up and colours each of them.
    setLanguageState(m_current);
    show(ZOrder::pages, Motion::Zoom);
}

MenuItem::Handler ChoiceLanguageBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &ChoiceLanguageBorder::close } }, { "applyLanguage", { this, &ChoiceLanguageBorder::applyLanguage } } });
}

Ref<Node> ChoiceLanguageBorder::makeItem(int index)
{
    const auto& language = languages[index];
    Ref<Node> node = LayoutReader::read("languageItem.ccbi").root;
    // A language without a `latinName` always shows its own name. The others fall back to it when
    // the font can't write the own name: "ไทย" then becomes "Thai".
    setLabel(*node, itemName, !language.latinName || FontBook::canWrite(language.name) ? language.name : language.latinName);
    node->getChildByPath<MenuItem>({ itemMenu, 1 })->setHandler([this, folder = language.folder](Object*) { setLanguageState(folder); });
    return node;
}

void ChoiceLanguageBorder::setLanguageState(const std::string& folder)
{
    m_chosen = folder;
    // Goes through all items and not just the tapped one, so that the earlier choice loses its
    // mark.
    for (std::size_t i = 0; i < std::size(languages); ++i) {
        Node* node = m_items->getChildByTag(static_cast<int>(i));
        auto* name = node->getChildByTag<Label>(itemName);
        bool isChosen = folder == languages[i].folder;
        name->setColor(isChosen ? markColor : Color3 {});
        name->setFontName(isChosen ? Global::globalDefaultFontBold : Global::globalDefaultFont);
    }
    root().getChildByPath<MenuItem>({ applyMenu, 1 })->setEnabled(m_chosen != m_current);
}

void ChoiceLanguageBorder::applyLanguage()
{
    // Without its texts the language isn't set. The mark goes back to the current language, which
    // also disables the apply button, and the player is told why.
    if (!isTranslated(m_chosen)) {
        setLanguageState(m_current);
        return showDialog("choice_language_missing");
    }
    // The language must change before the login screen is opened, or that screen would be built
    // with the old texts.
    Global::setLanguage(m_chosen);
    LoginRoad::returnLoginScene();
}

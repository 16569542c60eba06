#include "scene/PagedScreen.h"

#include "decor/CCBlockMenu.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/NodeTranslator.h"
#include "scene/main/MainScene.h"

using namespace engine;

namespace {

// Nodes of the layout document
constexpr int title = 1;
constexpr int tabMenu = 10;
constexpr int firstTab = 11;
constexpr int firstCaption = 21;
constexpr int firstMark = 31;
constexpr float headHeight = 124;

} // namespace

bool PagedScreen::init(const char* titleKey, const std::vector<const char*>& captions)
{
    if (!GameScreen::init())
        return false;
    addChild(CCBlockMenu::create(), -100);
    m_root = LayoutReader::read("pagedScreen.ccbi", this).root;
    addChild(m_root);
    m_root->getChildByTag<Label>(title)->setString(Global::translate(titleKey));
    m_pages.resize(captions.size());
    float width = getContentSize().width / static_cast<float>(captions.size());
    for (int page = 0; page < 3; ++page) {
        bool isUsed = page < static_cast<int>(captions.size());
        float x = width * (static_cast<float>(page) + 0.5f);
        for (Node* node : { m_root->getChildByPath({ tabMenu, firstTab + page }), m_root->getChildByTag(firstCaption + page) }) {
            node->setVisible(isUsed);
            node->setPositionX(x);
        }
        m_root->getChildByTag(firstMark + page)->setPositionX(x + 80);
        if (isUsed)
            m_root->getChildByTag<Label>(firstCaption + page)->setString(Global::translate(captions[static_cast<std::size_t>(page)]));
    }
    return true;
}

Size PagedScreen::pageSize() const { return { getContentSize().width, getContentSize().height - headHeight }; }

MenuItem::Handler PagedScreen::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &PagedScreen::close } }, { "choice", [this](Object* tab) { choose(as<Node>(tab)->getTag() - firstTab); } } });
}

void PagedScreen::choose(int page)
{
    m_page = page;
    Ref<Node>& chosen = m_pages[static_cast<std::size_t>(page)];
    if (!chosen) {
        chosen = makePage(page);
        addChild(chosen);
    }
    for (int other = 0; other < static_cast<int>(m_pages.size()); ++other) {
        auto* tab = m_root->getChildByPath<MenuItem>({ tabMenu, firstTab + other });
        tab->setEnabled(other != page);
        if (other == page)
            tab->selected();
        else
            tab->unselected();
        if (const Ref<Node>& node = m_pages[static_cast<std::size_t>(other)])
            node->setVisible(other == page);
    }
}

void PagedScreen::showMark(int page, bool isShown)
{
    Node* mark = m_root->getChildByTag(firstMark + page);
    mark->setVisible(isShown);
    MainScene::unReAction(mark);
}

void PagedScreen::close()
{
    if (!std::exchange(m_isClosing, true))
        NodeTranslator::transDown(this, [this](Node*) { removeFromParent(); });
}

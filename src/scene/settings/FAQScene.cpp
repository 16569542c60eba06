/*
 * Shows questions and answers by topic. Each topic is a chain of FAQText pieces, linked by the id
 * of the next one. init() loads the pieces in the player's language and opens the first topic;
 * showDes() marks a topic's button and builds a new list from piecesOf(), for which
 * createInfoNode() makes a heading, a text or a picture of each piece.
 */
#include "scene/settings/FAQScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/ScaleMenuItemSprite.h"
#include "decor/TransMaker.h"
#include "dialogs/OnTop.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/login/gotoAppStore.h"
#include "kit/str_kit.h"

#include <set>

using namespace engine;

namespace {

Delegating<FAQScene> faqScene("FAQScene");

// Nodes of FAQborder.ccbi
constexpr int listPlace = 8, topicPanel = 15, linkTag = 17;
constexpr int topicMenu = 1, firstTopic = 1;
constexpr int firstCaption = 10; // the caption of a topic's button has the button's tag + firstCaption

constexpr Color3 headingColor = Global::globalBlue;
constexpr Color3 textColor { 255, 200, 0 };
constexpr Color3 chosenColor { 255, 224, 138 };
constexpr float margin = 12;
constexpr float chosenScale = 1.12f;

// Wraps the content in a cell of the list's width and the content's height. The content keeps its
// own position, so callers must place its lower edge at 0.
Ref<Node> asCell(const Ref<Node>& content, float width)
{
    auto cell = Node::create();
    cell->setContentSize(width, content->getContentSize().height);
    cell->addChild(content, 1);
    return cell;
}

// Address of the players' forum. Without a forum, the link opens the chat, where other commanders answer.
std::string forum() { return Global::translate("BBS_UTF"); }

} // namespace

void FAQScene::open(Object*) { initAndSlideIn(zOnTop()); }

bool FAQScene::init()
{
    if (!PagedScreen::init("FAQ"))
        return false;
    Ref<Node> root = LayoutReader::read("FAQborder.ccbi", this).root;
    addChild(root);
    m_place = root->getChildByTag(listPlace);
    auto* link = root->getChildByTag<Label>(linkTag);
    link->setString(forum().empty() ? Global::translate("BBS_in_chat") : forum());
    link->setColor(Global::globalGreen);
    for (const Ref<Node>& topic : root->getChildByPath({ topicPanel, topicMenu })->getChildren())
        as<ScaleMenuItemSprite>(topic)->setScaleValue(chosenScale);
    // Has to come before showDes(), which already looks up the first topic's pieces.
    m_pieces->parse(TransMaker::languageFile("FAQ.xml"));
    showDes(root->getChildByPath({ topicPanel, topicMenu, firstTopic }));
    return true;
}

MenuItem::Handler FAQScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Asks for the address at the tap, by the same rule that chose the link's words in init().
    auto openForum = [](Object*) {
        if (forum().empty())
            openScreen("MessageScene");
        else
            gotoAppStore(forum());
    };
    return handlerNamed(name, { { "showDes", { this, &FAQScene::showDes } }, { "openForum", openForum } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

void FAQScene::showDes(Object* sender)
{
    auto* topic = as<ScaleMenuItemSprite>(sender);
    // A second tap on the open topic changes nothing, so the list keeps its scroll position.
    if (!topic || topic == m_topic)
        return;
    auto mark = [](ScaleMenuItemSprite& button, bool isChosen) {
        button.setIsSelect(isChosen);
        isChosen ? button.selected() : button.unselected();
        // The button lies in the menu and the menu in the panel, which also holds the captions.
        // The caption of button 3 is the panel's child 13.
        Node* panel = button.getParent()->getParent();
        panel->getChildByTag(firstCaption + button.getTag())->setColor(isChosen ? chosenColor : Color3 { 255, 255, 255 });
    };
    if (m_topic)
        mark(*m_topic, false);
    m_topic = topic;
    mark(*m_topic, true);
    // The old list must leave the screen before m_list is overwritten, or both would be shown on
    // top of each other.
    if (m_list)
        m_list->removeFromParent();
    m_list = BuildScrollView::create(m_place->getContentSize(), piecesOf(topic->getTag()), this, 10, {}, 8);
    m_place->addChild(m_list);
}

// Ends at a piece that comes for the second time, or the list would go on for ever.
ListItems FAQScene::piecesOf(int topic)
{
    ListItems pieces;
    std::set<std::string> seen;
    // The tag of the topic's button picks the start of the chain: button 2 begins at "FAQ_2".
    std::string id = "FAQ_" + std::to_string(topic);
    // insert() tells whether the id is new. If FAQ_1 leads to a piece that leads back to FAQ_1,
    // the list ends with these two. An id without a piece ends it too.
    while (seen.insert(id).second) {
        Ref<Object> found = m_pieces->get(id);
        auto* piece = as<FAQText>(found);
        if (!piece)
            break;
        pieces.push_back(found);
        id = piece->getNextId();
    }
    return pieces;
}

Ref<Node> FAQScene::createInfoNode(Object* item)
{
    const auto* piece = as<FAQText>(item);
    if (!piece)
        return nullptr;
    // Text goes before a picture: a piece that has both shows just its text. A piece with neither,
    // or whose text isn't found, gets no node.
    if (piece->isHeading() || !piece->getText().empty()) {
        // The piece holds the key of its text, and the words themselves come from the same parsed
        // file.
        const std::string* text = m_pieces->getText(piece->getText());
        if (!text)
            return nullptr;
        return piece->isHeading() ? makeHeading(*text) : makeText(*text);
    }
    if (piece->getpicBuf().empty())
        return nullptr;
    float width = m_place->getContentSize().width;
    auto picture = Sprite::createWithSpriteFrameName(piece->getpicBuf());
    // Centres the picture with its lower edge on the cell's, as asCell() expects.
    picture->setAnchorPoint(0.5f, 0);
    picture->setPosition(width / 2, 0);
    return asCell(picture, width);
}

// `text` is a question, or a question and a picture: "How?*hud_fleet.png"
Ref<Node> FAQScene::makeHeading(const std::string& text) const
{
    constexpr float pictureWidth = 80, padding = 10;
    std::vector<std::string> parts = str_kit::split(text, "*");
    const bool hasPicture = parts.size() > 1;
    float width = m_place->getContentSize().width;
    // Leaves room for the picture: the words begin at 80 + 12 = 92 with one, and at 12 without.
    float left = hasPicture ? pictureWidth + margin : margin;
    auto label = Label::create(parts.front(), Global::globalDefaultFontBold, 24, { width - left - margin, 0 }, HorizontalAlignment::Left);
    label->setColor(headingColor);
    // Grows with the wrapped question but leaves room for a picture's row: a label 30 high needs
    // 30 + 2 * 10 = 50, which a picture raises to 80.
    float height = std::max(label->getContentSize().height + 2 * padding, hasPicture ? pictureWidth : 0);
    auto cell = Node::create();
    cell->setContentSize(width, height);
    auto band = NineSlice::createWithSpriteFrameName("ty_58.png");
    band->setAnchorPoint(0, 0);
    band->setContentSize(width, height);
    cell->addChild(band);
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(left, height / 2);
    cell->addChild(label, 1);
    if (hasPicture) {
        auto picture = Sprite::createWithSpriteFrameName(parts[1]);
        // Scales the picture to a width of 80, whatever its own size. The lower bound of 1
        // prevents a division by zero for an empty picture.
        picture->setScale(pictureWidth / std::max(picture->getContentSize().width, 1.f));
        picture->setPosition(pictureWidth / 2, height / 2);
        cell->addChild(picture, 1);
    }
    return cell;
}

Ref<Node> FAQScene::makeText(const std::string& text) const
{
    float width = m_place->getContentSize().width;
    // Wraps the text between the margins and leaves its height open, so a width of 600 gives lines
    // of up to 576. asCell() then takes the height that results.
    auto label = Label::create(text, Global::globalDefaultFont, 22, { width - 2 * margin, 0 }, HorizontalAlignment::Left);
    label->setColor(textColor);
    label->setAnchorPoint(0, 0);
    label->setPosition(margin, 0);
    return asCell(label, width);
}

/*
 * Builds the popup from its layout, then looks at the clock twice a second to keep the text and
 * the button's caption in step with the time left. The button claims the rewards or just closes
 * the popup, by the same test of the time as the caption. After a claim the popup stays open until
 * the handler's answer arrives in change(). Button, back key and answer all end in
 * closeReinforcements(), after whose animation the node removes itself.
 */
#include "scene/main/ReinforcementsPopup.h"

#include "client/ClientHelpers.h"
#include "decor/CCBlockMenu.h"
#include "dialogs/NodeTranslator.h"
#include "engine/action/Actions.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/main/ReinforcementsHandler.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/AwardObj.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "ui/ScrollArea.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of reinforcements.ccbi
constexpr int firstSlot = 3;
constexpr int slots = 6;
constexpr int picture = 2, amount = 3; // nodes of each slot
constexpr int frame = 2;
constexpr int body = 9;
constexpr int menu = 10;
constexpr int buttonCaption = 11;
constexpr int glow = 12;
constexpr int title = 13;

constexpr float iconWidth = 75;

// Falls to zero and below once the time has come, so callers test for less than 1 and not for 0.
int secondsLeft() { return Global::player->getReinforcementsTime() - client::currentTimeSeconds(); }

} // namespace

bool ReinforcementsPopup::init(Node* button)
{
    if (!GameScreen::init())
        return false;
    m_button = button;
    Size size = getContentSize();
    addChild(CCBlockMenu::create(), -100);
    addChild(ColorLayer::create({ 0, 0, 0, 128 }, size.width, size.height), -1);
    m_popup = LayoutReader::read("reinforcements.ccbi").root;
    m_popup->setAnchorPoint(0.5f, 0.5f);
    m_popup->setPosition(size.width / 2, size.height / 2);
    addChild(m_popup);
    // The reference keeps the label alive while showText() drops the old scroll area and builds
    // the next one with the same label.
    m_text = Ref<Label>(m_popup->getChildByTag<Label>(body));
    setLabel(*m_popup, title, Global::translate("reinforcements"));
    m_popup->getChildByTag(glow)->runAction(repeatForever(rotateBy(4, 360, 360)));
    m_popup->getChildByPath<MenuItem>({ menu, 1 })->setHandler({ this, &ReinforcementsPopup::pressButton });
    addRewards();
    // Fills in text and caption at once, since the schedule would leave the layout's own for the
    // first half second.
    showState();
    schedule(&ReinforcementsPopup::showState, 0.5f);
    // Growing from a tenth of the size mirrors the way closeReinforcements() shrinks the popup
    // when there is a button to fly to.
    if (m_button) {
        m_popup->setScale(0.1f);
        m_popup->runAction(scaleTo(0.5f, 1));
    } else {
        NodeTranslator::transZoomIn(m_popup.get());
    }
    return true;
}

void ReinforcementsPopup::addRewards()
{
    const std::vector<AwardObj>& rewards = Global::player->getReinforcementsArray();
    for (int i = 0; i < slots; ++i) {
        Node* slot = m_popup->getChildByTag(firstSlot + i);
        // The slots have the tags 3 to 8. With four rewards, 3 to 6 are filled and 7 and 8 hidden;
        // a seventh reward would not be shown.
        bool isUsed = i < static_cast<int>(rewards.size());
        slot->setVisible(isUsed);
        if (!isUsed)
            continue;
        const AwardObj& reward = rewards[static_cast<std::size_t>(i)];
        RewardLook::of(reward).picture({ slot->getChildByTag<Sprite>(picture) }, iconWidth);
        setLabel(*slot, amount, "x" + str_kit::getLongNumString(reward.getNum()));
        ShowTips::attach(*slot, reward);
    }
}

void ReinforcementsPopup::showState()
{
    int left = secondsLeft();
    bool isReady = left < 1;
    showText(
        isReady ? Global::translate("reinforcements_text2") : Global::translate("reinforcements_text", str_kit::getTimepage(left, true)));
    setLabel(*m_popup, buttonCaption, Global::translate(isReady ? "daily_scene_get" : "buyQueueOK"));
}

// While the time runs on, a text that scrolls stays where the player has dragged it.
void ReinforcementsPopup::showText(const std::string& text)
{
    constexpr float margin = 8;
    const Size before = m_text->getContentSize();
    m_text->setString(text);
    // A countdown that changes only its digits often keeps its size, and then the scroll area can
    // stay. The area is rebuilt only when the label's size differs, which also resets the
    // scrolling.
    if (m_textArea && m_text->getContentSize() == before)
        return;
    if (m_textArea)
        m_textArea->removeFromParent();
    const Node& ground = *m_popup->getChildByTag(frame);
    m_textArea = createScrollArea(m_text, ground.getContentSize().height - 2 * margin);
    const Size size = m_textArea->getContentSize();
    m_textArea->setPosition(ground.getPosition() - Point { size.width / 2, size.height / 2 });
    m_popup->addChild(m_textArea);
}

void ReinforcementsPopup::pressButton()
{
    if (secondsLeft() < 1)
        make<ReinforcementsHandler>()->getReward();
    else
        closeReinforcements();
}

void ReinforcementsPopup::change(Object*, int code)
{
    if (code == ReinforcementsHandler::eventAnswered)
        closeReinforcements();
}

void ReinforcementsPopup::closeReinforcements()
{
    // Several events can ask for the closing one after the other; only a call for which
    // beginClosing() returns true starts an animation.
    if (!beginClosing())
        return;
    // Only m_popup shrinks and hides. This node has to stay in the scene, because fly() adds the
    // icon to it and removes the whole node afterwards.
    if (m_button)
        m_popup->runAction(sequence(scaleTo(0.5f, 0.1f), hide(), call(this, &ReinforcementsPopup::fly)));
    else
        NodeTranslator::transZoomOut(m_popup.get(), [this](Node*) { removeFromParent(); });
}

void ReinforcementsPopup::fly()
{
    auto icon = Sprite::createWithSpriteFrameName("reinforcements_icon.png");
    icon->setScale(0.7f);
    icon->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    addChild(icon);
    constexpr Point iconOfButton { 40, 60 };
    // The point lies in the button's own coordinates, while the icon moves in those of this node,
    // so it is converted by way of world coordinates.
    const Point goal = toNode(m_button->toWorld(iconOfButton));
    icon->runAction(sequence(moveTo(1, goal), call([this](Node*) { removeFromParent(); })));
}

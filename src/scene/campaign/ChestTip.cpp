/*
 * Builds the pane that lists a chest's rewards and puts it on the running scene. The rewards are
 * laid out downwards from 0, bag by bag, then shifted up into a node of known height and wrapped
 * in a scroll area. The height of that area drives fitHeight(), which stretches or shrinks the
 * panel around it. The panel must therefore be fitted before it is centred in the pane.
 */
#include "scene/campaign/ChestTip.h"

#include "animatePacker/AnimatePacker.h"
#include "decor/GraySprite.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/prop/AwardObjBag.h"
#include "scene/battle/BattleResult.h"
#include "ui/ScrollArea.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of chest_tip.ccbi
constexpr int titleLabel = 1;
constexpr int textLabel = 2;
constexpr int buttonMenu = 3;
constexpr int buttonLabel = 4;
constexpr int rewardsPlace = 5;
constexpr int ground = 100; // background of the panel
constexpr int rewardsGround = 101;

constexpr float columnWidth = 270;
constexpr float rowHeight = 112;
constexpr float captionHeight = 40;
constexpr float usualHeight = 336; // height of the rewards in chest_tip.ccbi
constexpr float mostHeight = 580; // rewards that are higher than this scroll

// A ring turns around rewards that the player can take. Rewards that he has taken get a stamp.
void showState(Node& cell, ClaimState::State state)
{
    Node* icon = cell.getChildByTag(BattleResult::Icon);
    if (state == ClaimState::Claimable) {
        auto ring = Sprite::createWithSpriteFrameName("round_effect_01.png");
        // Without the animation the ring is still added, but doesn't turn.
        if (ActionRef turn = Singleton<AnimatePacker>::getInstance()->getAnimate("round_effect"))
            ring->runAction(repeatForever(turn));
        ring->setPosition(icon->getPosition());
        ring->setScale(0.85f);
        cell.addChild(ring, 1);
    } else if (state == ClaimState::Claimed) {
        icon->setOpacity(110);
        auto stamp = Sprite::createWithSpriteFrameName("clear.png");
        stamp->setPosition(icon->getPosition());
        stamp->setScale(0.75f);
        cell.addChild(stamp, 1);
    }
}

Ref<Node> createReward(const AwardObj& award, ClaimState::State state)
{
    Ref<Node> cell = BattleResult::makeAwardItem(award);
    setLabel(*cell, BattleResult::Amount, std::to_string(award.getNum()));
    showState(*cell, state);
    return cell;
}

// Adds a bag's rewards below `top`, two in a row, and returns where they end.
float addRewards(Node& content, const ChestTip::Bag& bag, float top)
{
    constexpr float gap = 4;
    auto* rewards = PropFactory::instance()->getSample<AwardObjBag>(bag.sid);
    // A bag without a sample counts as empty: nothing is added and the end equals `top`.
    std::size_t count = rewards ? rewards->getAwardArray().size() : 0;
    for (std::size_t i = 0; i < count; ++i) {
        Ref<Node> cell = createReward(rewards->getAwardArray()[i], bag.state);
        // A cell as wide as its column shrinks from 270 to 262, which leaves a gap of 4 on either
        // side.
        cell->setScale(1 - 2 * gap / columnWidth);
        // Even indexes go left and odd ones right, and y is the lower edge of the row. With top at
        // 0, reward 2 lands at x 4 and y -224.
        cell->setPosition(columnWidth * static_cast<float>(i % 2) + gap, top - rowHeight * static_cast<float>(i / 2 + 1));
        content.addChild(cell);
    }
    // An odd last reward still takes a whole row: 3 rewards give (3 + 1) / 2 = 2 rows, so the end
    // is 224 below `top`.
    return top - rowHeight * static_cast<float>((count + 1) / 2);
}

float addBag(Node& content, const ChestTip::Bag& bag, float top)
{
    // A bag without a caption takes no caption room, so a single bag starts at the very top.
    if (bag.caption.empty())
        return addRewards(content, bag, top);
    constexpr Color3 ready { 120, 235, 120 }, usual { 255, 224, 138 };
    auto caption = Label::create(bag.caption, Global::globalDefaultFontBold, 21);
    caption->setColor(bag.state == ClaimState::Claimable ? ready : usual);
    caption->setAnchorPoint(0, 0.5f);
    caption->setPosition(8, top - captionHeight / 2);
    content.addChild(caption);
    return addRewards(content, bag, top - captionHeight);
}

Ref<Node> createContent(const std::vector<ChestTip::Bag>& bags)
{
    auto content = Node::create();
    float bottom = 0;
    for (const ChestTip::Bag& bag : bags)
        bottom = addBag(*content, bag, bottom);
    // The end is negative, so its opposite is the height, with one row as the least. Three rewards
    // without a caption end at -224; adding 224 to each child moves the rows from -112 and -224 to
    // 112 and 0.
    float height = std::max(-bottom, rowHeight);
    for (const Ref<Node>& child : content->getChildren())
        child->setPositionY(child->getPositionY() + height);
    content->setContentSize(2 * columnWidth, height);
    return content;
}

void moveBy(Node& panel, int tag, float y) { panel.getChildByTag(tag)->setPositionY(panel.getChildByTag(tag)->getPositionY() + y); }

// Makes a background higher. Its lower edge stays in place.
void grow(Node& node, float height)
{
    node.setContentSize(node.getContentSize().width, node.getContentSize().height + height);
    // Half the growth goes into the position because the node is placed by its middle. A negative
    // height shrinks it in the same way.
    node.setPositionY(node.getPositionY() + height / 2);
}

// Makes the panel as high as its rewards need, without room for a text or a button that isn't there.
void fitHeight(Node& panel, float rewards, bool hasText, bool hasButton)
{
    constexpr float textRoom = 46, buttonRoom = 104;
    // The change is measured against the layout's own height. Rewards of 224 with a button give
    // 224 - 336 = -112, and without a button -216.
    float more = rewards - usualHeight - (hasButton ? 0 : buttonRoom);
    grow(*panel.getChildByTag(rewardsGround), rewards - usualHeight);
    // grow() kept the lower edge in place, so the background now moves down into the room that the
    // button leaves.
    if (!hasButton)
        moveBy(panel, rewardsGround, -buttonRoom);
    for (int tag : { textLabel, rewardsPlace })
        moveBy(panel, tag, more);
    // The room of the text is taken off only after the rewards have moved, because the text lies
    // above them. From here on it affects just the title, the outer background and the panel's
    // size.
    if (!hasText)
        more -= textRoom;
    moveBy(panel, titleLabel, more);
    grow(*panel.getChildByTag(ground), more);
    panel.setContentSize(panel.getContentSize().width, panel.getContentSize().height + more);
}

} // namespace

Ref<GlassPane> ChestTip::show(std::function<void()> open) const
{
    Ref<Node> panel = LayoutReader::read("chest_tip.ccbi").root;
    setLabel(*panel, titleLabel, Global::translate(title));
    setLabel(*panel, textLabel, text);
    setLabel(*panel, buttonLabel, Global::translate(isOpened ? "dailyScene_Button" : "getAward"));

    // The plain `bag` becomes a single group without a caption. Its state stays NotClaimable, so
    // its rewards get neither ring nor stamp.
    auto view = createScrollArea(createContent(parts.empty() ? std::vector<Bag> { { {}, bag } } : parts), mostHeight);
    const float height = view->getContentSize().height;
    // The view hangs below rewardsPlace, which marks the upper edge of the rewards.
    view->setPosition(0, -height);
    panel->getChildByTag(rewardsPlace)->addChild(view);
    fitHeight(*panel, height, !text.empty(), open != nullptr);

    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    auto* button = panel->getChildByPath<MenuItemSprite>({ buttonMenu, 1 });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("button_green_mid_normal.png"));
    button->setEnabled(isReady && !isOpened);
    for (int tag : { buttonMenu, buttonLabel })
        panel->getChildByTag(tag)->setVisible(open != nullptr);
    // `open` is moved away here, so every test of it has to come before. The pane is held as a
    // plain pointer because the button lies inside it; a Ref would make the two keep each other
    // alive.
    button->setHandler([open = std::move(open), pane = pane.get()](Object*) {
        open();
        pane->zoomOut();
    });
    Size room = pane->getContentSize();
    panel->setPosition((room.width - panel->getContentSize().width) / 2, (room.height - panel->getContentSize().height) / 2);
    pane->addChild(panel);
    Director::instance().getRunningScene()->addChild(pane, ZOrder::dialogs);
    NodeTranslator::transZoomIn(pane.get());
    return pane;
}

/*
 * Runs one panel of the lotto, from the paid draw to the opened boxes. LottoHandler knows whether
 * a draw waits for its box, m_state what the screen shows, and flush brings the second in line
 * with the first. deal lifts the blind and offerBoxes makes the boxes tappable. A tap goes through
 * the handler to opened, which lets the chosen prize rise, and delayShow opens the others. The
 * boxes stay open until the next deal or until coverOpened lowers the blind.
 */
#include "scene/lottery/LottoPanel.h"

#include "dialogs/AwardPane.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/guide/GuideTarget.h"
#include "game/guide/LottoManager.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Buttons = 1, Caption, Price, PriceIcon, Tickets, Hint, Rule = 11, Stage = 20 }; // nodes of daily_lotto_scene.ccbi
enum StagePart { Blind = 100 }; // the boxes have their numbers as tags
constexpr int middleBox = 5;
enum BoxPart { Picture = 1, Prize, Frame, Badge, Button, Tip }; // nodes of daily_lotto_box.ccbi

struct Look {
    const char* closed;
    const char* opened;
    const char* blind;
    const char* tickets;
    const char* rules[3];
};

const Look& lookOf(LottoHandler::Panel panel)
{
    static const Look looks[] {
        { "normal_box_1.png", "open_box_1.png", "lotto_blind_low.png", "daily_prop_lotto_1",
            { "daily_low_lotto_tip1", "daily_low_lotto_tip2", "daily_low_lotto_tip3" } },
        { "normal_box_4.png", "open_box_4.png", "lotto_blind_high.png", "daily_prop_lotto_2",
            { "daily_high_lotto_tip1", "daily_high_lotto_tip2", "daily_high_lotto_tip3" } },
    };
    // The comparison serves as the index, so the look of the low panel must stay first and that of
    // the high one second.
    return looks[panel == LottoHandler::High];
}

} // namespace

bool LottoPanel::init(LottoHandler::Panel panel)
{
    if (!GameScreen::init())
        return false;
    m_panel = panel;
    m_root = LayoutReader::read("daily_lotto_scene.ccbi", this).root;
    addChild(m_root);
    const Look& look = lookOf(panel);
    // The labels of the three rules have successive tags, 11 to 13.
    for (int rule = 0; rule < 3; ++rule)
        setLabel(*m_root, Rule + rule, Global::translate(look.rules[rule]));
    Node* stage = m_root->getChildByTag(Stage);
    for (int box = 1; box <= boxes; ++box) {
        constexpr float width = 186, height = 140;
        Ref<Node> cell = LayoutReader::read("daily_lotto_box.ccbi").root;
        // Box 1 is at the top left at (-186, 140), box 5 in the middle and box 9 at the bottom
        // right at (186, -140).
        cell->setPosition(static_cast<float>((box - 1) % 3 - 1) * width, static_cast<float>(1 - (box - 1) / 3) * height);
        cell->getChildByPath<MenuItem>({ Button, 1 })->setHandler([this, box](Object*) { clickItem(box); });
        stage->addChild(cell, 0, box);
    }
    stage->getChildByTag<Sprite>(Blind)->setSpriteFrame(look.blind);
    // The player may have drawn earlier and left without opening a box. The blind is then up from
    // the start, without any motion, and he can choose at once.
    if (LottoHandler::isWaiting(panel)) {
        stage->getChildByTag(Blind)->setScaleY(0);
        m_state = Waiting;
        offerBoxes();
    }
    flushTextState();
    // Only the low panel names its nodes for the guide, so each name stands for one node.
    if (panel == LottoHandler::Low) {
        GuideTarget::name("lotto_draw", *m_root->getChildByPath({ Buttons, 1 }));
        GuideTarget::name("lotto_box", *stage->getChildByPath({ middleBox, Button, 1 }));
    }
    return true;
}

MenuItem::Handler LottoPanel::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "getReward", { this, &LottoPanel::getReward } } });
}

void LottoPanel::change(Object*, int code)
{
    if (code == DailyRewardHandler::eventDrawn || code == LoginHandle::eventPlayerReplaced || code == PlayerPushes::eventBag)
        flush();
}

void LottoPanel::flush()
{
    const bool isWaiting = LottoHandler::isWaiting(m_panel);
    // After opened has set the state to Opened and the handler no longer waits, neither case
    // applies, so an update leaves the open boxes alone.
    if (isWaiting && m_state != Waiting)
        deal();
    if (!isWaiting && m_state == Waiting) // the player has opened a box, but this panel still offers them all
        cover();
    flushTextState();
}

void LottoPanel::flushTextState()
{
    // Goes by the state of the screen rather than the handler, so the price and the button return
    // only when the boxes are no longer on offer.
    const bool isWaiting = m_state == Waiting;
    const bool isFree = LottoHandler::isFree(m_panel);
    const int ticket = LottoHandler::getTicket(m_panel), tickets = Global::player->getPropNum(ticket);
    m_root->getChildByTag(Buttons)->setVisible(!isWaiting);
    m_root->getChildByTag(Caption)->setVisible(!isWaiting);
    m_root->getChildByTag(Hint)->setVisible(isWaiting && !LottoManager::isLeading()); // the tutorial gives the same hint in the same place
    auto* held = m_root->getChildByTag<Label>(Tickets);
    held->setVisible(!isWaiting);
    held->setString(Global::translate(lookOf(m_panel).tickets, tickets));
    held->setColor(tickets ? Global::globalBlue : Global::globalRed);
    auto* price = m_root->getChildByTag<Label>(Price);
    price->setVisible(!isWaiting);
    // A free draw comes before a ticket, and a ticket before gems. With three tickets and no free
    // draw the price is 1, with the picture of the ticket. Without tickets it is the price in
    // gems.
    price->setString(isFree ? Global::translate("daily_lotto_tip_2") : std::to_string(tickets ? 1 : LottoHandler::getPrice(m_panel)));
    auto* icon = m_root->getChildByTag<Sprite>(PriceIcon);
    icon->setVisible(!isWaiting && !isFree);
    (tickets ? RewardLook::ofSid(ticket) : RewardLook::of(AwardObj::Gems)).picture({ icon }, 40);
}

void LottoPanel::getReward()
{
    const int price = LottoHandler::getPrice(m_panel);
    // The same order as in flushTextState: the Cashier is asked only if the draw is not free and
    // there is no ticket.
    if (!LottoHandler::isFree(m_panel) && !Global::player->getPropNum(LottoHandler::getTicket(m_panel)) && !Cashier::maySpend(price))
        return;
    // The panel doesn't change here. The boxes are dealt when change hears of the draw.
    make<LottoHandler>()->draw(m_panel);
}

void LottoPanel::showBox(int box, const char* frame)
{
    Node* cell = m_root->getChildByPath({ Stage, box });
    auto* picture = cell->getChildByTag<Sprite>(Picture);
    // The hopping from offerBoxes can be cut off in mid-air, so the picture is also put back to
    // its place.
    picture->stopAllActions();
    picture->setPosition(0, 0);
    picture->setSpriteFrame(frame);
    cell->removeChildByTag(Tip);
    for (int part : { Prize, Frame, Badge })
        cell->getChildByTag(part)->setVisible(false);
    cell->getChildByTag(Button)->setVisible(false);
}

// Offers the nine boxes. If boxes of the last draw are still open, the blind first covers them.
void LottoPanel::deal()
{
    // Has to be read before the state changes. In the Covered state the blind is already coming
    // down or is down, and needs no extra step.
    const bool isBare = m_state == Opened;
    m_state = Waiting;
    m_isOpening = false;
    // Otherwise a delayShow still due from the last draw would open the newly dealt boxes and show
    // the old prizes.
    unschedule(&LottoPanel::delayShow);
    Node* blind = m_root->getChildByPath({ Stage, Blind });
    blind->stopAllActions();
    // The boxes are closed while the blind hides them, so the player doesn't see them change.
    // Lifting takes 0.8 seconds, and 1.3 with the lowering before it, and only then can a box be
    // tapped.
    blind->runAction(sequence(isBare ? easeSineIn(scaleTo(0.5f, 1)) : nullptr, call([this](Node*) {
        for (int box = 1; box <= boxes; ++box)
            showBox(box, lookOf(m_panel).closed);
    }),
        easeSineIn(scaleTo(0.8f, 1, 0)), call(this, &LottoPanel::offerBoxes)));
}

void LottoPanel::cover()
{
    m_state = Covered;
    for (int box = 1; box <= boxes; ++box)
        showBox(box, lookOf(m_panel).closed);
    Node* blind = m_root->getChildByPath({ Stage, Blind });
    blind->stopAllActions();
    blind->runAction(easeSineIn(scaleTo(0.5f, 1)));
}

void LottoPanel::coverOpened()
{
    // Boxes that are still on offer stay as they are, since the player has a choice to make.
    if (m_state == Opened)
        cover();
}

void LottoPanel::offerBoxes()
{
    for (int box = 1; box <= boxes; ++box) {
        showBox(box, lookOf(m_panel).closed);
        m_root->getChildByPath({ Stage, box, Button })->setVisible(true);
        // The boxes hop in turn, shifted by a quarter of a second: box 1 waits 0.25, box 2 waits
        // 0.5, and boxes 4 and 8 don't wait. The last delay makes up for the first, so each round
        // lasts 1.96 seconds for each box and the wave keeps its order.
        m_root->getChildByPath({ Stage, box, Picture })
            ->runAction(repeatForever(sequence(delay(0.25f * static_cast<float>(box % 4)), easeSineOut(moveBy(0.18f, { 0, 9 })),
                easeSineIn(moveBy(0.18f, { 0, -9 })), delay(1.6f - 0.25f * static_cast<float>(box % 4)))));
    }
}

void LottoPanel::clickItem(int box) { make<LottoHandler>()->open(m_panel, box, { this, &LottoPanel::opened }); }

void LottoPanel::opened(int chosen, const LottoHandler::Awards& contents)
{
    m_state = Opened;
    m_chosen = chosen;
    m_contents = contents;
    // The loops reach for nine awards, so a shorter list is filled up with empty ones.
    m_contents.resize(boxes);
    for (int box = 1; box <= boxes; ++box)
        showBox(box, box == chosen ? lookOf(m_panel).opened : lookOf(m_panel).closed);
    // If the choice is not one of the nine boxes, there is no prize to raise, and delayShow opens
    // all boxes at once, as it finds none to skip.
    if (chosen < 1 || chosen > boxes)
        return delayShow();
    rise(*m_root->getChildByPath({ Stage, chosen }), m_contents[static_cast<std::size_t>(chosen - 1)]);
    m_isOpening = true;
    // The prize takes half a second to rise, so the others follow about half a second after it.
    scheduleOnce(&LottoPanel::delayShow, 1);
}

static void showPrize(Node& cell, const AwardObj& award)
{
    constexpr float width = 60;
    cell.getChildByTag(Prize)->setVisible(true);
    RewardLook::of(award).picture(
        { cell.getChildByTag<Sprite>(Prize), cell.getChildByTag<Sprite>(Frame), cell.getChildByTag<Sprite>(Badge) }, width, 25);
}

// Lets the prize rise out of its box, and then tells the player what he has won.
void LottoPanel::rise(Node& cell, const AwardObj& award)
{
    constexpr Point way { 0, 50 };
    showPrize(cell, award);
    Node* prize = cell.getChildByTag(Prize);
    // The prize goes back to its place once hidden, so that the next draw starts from there. The
    // award is copied into the callback because m_contents may change before it runs.
    prize->runAction(
        sequence(easeSineOut(moveBy(0.5f, way)), hide(), place({}), call([award](Node*) { AwardPane::showPictures({ award }); })));
}

void LottoPanel::delayShow()
{
    m_isOpening = false;
    for (int box = 1; box <= boxes; ++box) {
        // The chosen box is open already, and its prize has been shown.
        if (box == m_chosen)
            continue;
        const AwardObj& award = m_contents[static_cast<std::size_t>(box - 1)];
        Node& cell = *m_root->getChildByPath({ Stage, box });
        showBox(box, lookOf(m_panel).opened);
        showPrize(cell, award);
        auto tip = Node::create();
        tip->setContentSize(120, 120);
        // Puts the middle of the 120 by 120 area on the middle of the cell. showBox removes it by
        // its tag before the box is used again.
        tip->setPosition(-60, -60);
        cell.addChild(tip, 1, Tip);
        ShowTips::attach(*tip, award);
    }
}

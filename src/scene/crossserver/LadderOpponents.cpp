/*
 * Shows the player's standing on the ladder, the opponents he can fight, and buttons for his
 * fleet, more fights and other opponents. The data belongs to CrossServerChallenge; flush copies
 * it into the layout and refills the list, which gets its cells from createInfoNode. A tap on an
 * opponent asks the server for his details, action receives them and opens a popup, and only there
 * is the fight begun. Changes come back as events to change, which repaints the page or the open
 * fleet popup.
 */
#include "scene/crossserver/LadderOpponents.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "dialogs/Asker.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/battle/FightManager.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "game/crossserver/CrossServerChallengeHandler.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "scene/TimeToRead.h"
#include "scene/battle/FightScene.h"
#include "scene/building/SpeedUp.h"
#include "scene/crossserver/LadderRanking.h"
#include "scene/crossserver/ServerWarEnemy.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// The numbers are the tags of the nodes, so they must match the layouts. Paths such as Board,
// Buttons, FleetButton go down from parent to child.
enum Part { Board = 1, List, Renewal, Closed }; // nodes of ServerWarPer.ccbi
enum BoardPart { Buttons = 1, Name, Power, Points, Fights };
enum BoardButton { FleetButton = 1, FightsButton };
enum RenewalPart { RenewalMenu = 1, RenewalText, Caption, Price = 5 };
constexpr int priceText = 1;
// Nodes of ServerWarItem.ccbi
enum CellPart { ShipPicture = 1, Captain, Server, ShipPower, CaptainsPoints, Beaten, Wave, Sword, Plate = 10, Tap };

const CrossServerChallenge& ladder() { return CrossServerChallenge::instance(); }

// Lets a ship go up and down. Ships at different places begin at different moments.
void rock(Node& ship, int place)
{
    constexpr float height = 5, seconds = 1.5f;
    // Places 1 to 3 give 0.25, 0.5 and 0.75, the share of the way up that the ship covers before
    // it first sinks.
    float share = static_cast<float>(place) / 4;
    // The three moves add up to zero, so the ship doesn't drift however often they repeat. For
    // place 1 it rises 1.25, sinks 5 and rises 3.75. One round takes 3 seconds at any place, and
    // the speed is the same throughout, so the ships stay out of step with each other.
    ship.runAction(repeatForever(sequence(moveBy(seconds * share, { 0, height * share }), moveBy(seconds, { 0, -height }),
        moveBy(seconds * (1 - share), { 0, height * (1 - share) }))));
}

// Shows an opponent's cell without a way to fight, since the player has beaten him.
void showBeaten(const Node& cell, const std::string& ship)
{
    constexpr Color3 dark { 120, 130, 140 };
    Node* before = cell.getChildByTag(ShipPicture);
    // The gray picture is a sprite of its own that takes the position and the parent of the
    // coloured one, which is then hidden.
    auto gray = GraySprite::createWithSpriteFrameName(ship);
    gray->setPosition(before->getPosition());
    before->getParent()->addChild(gray);
    before->setVisible(false);
    cell.getChildByTag(Plate)->setColor(dark);
    cell.getChildByTag(Sword)->setVisible(false);
    cell.getChildByTag(Beaten)->setVisible(true);
}

} // namespace

bool LadderOpponents::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("ServerWarPer.ccbi", this).root;
    addChild(m_root);
    auto* renewal = m_root->getChildByPath<MenuItemSprite>({ Renewal, RenewalMenu, 1 });
    auto* fleet = m_root->getChildByPath<MenuItemSprite>({ Board, Buttons, FleetButton });
    auto* fights = m_root->getChildByPath<MenuItemSprite>({ Board, Buttons, FightsButton });
    for (auto [button, picture] : { std::pair { renewal, "menu_golden.png" }, { fleet, "ty_46.png" }, { fights, "menu_golden.png" } })
        button->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
    Node* place = m_root->getChildByTag(List);
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, 6, {}, 0);
    place->addChild(m_list);
    // The power has its own updater, which is why flushborad doesn't write it.
    keepFresh(Ref<Node>(m_root->getChildByPath({ Board, Power })), [](Node& power) {
        as<Label>(&power)->setString(Global::translate("alliance_Vertify_tip6") + std::to_string(Global::player->getFightScore()));
    });
    flush();
    return true;
}

void LadderOpponents::flush()
{
    // The list calls createInfoNode of this object for its items, so the cells show the state of
    // the opponents at this moment, including who is beaten.
    m_list->reset(ladder().getTheChallengerAIArray(), this);
    flushborad();
    flushCount();
    flushAndBuyChangeIsEnable();
}

void LadderOpponents::flushborad()
{
    constexpr float roomForName = 390;
    setLabel(*m_root, { Board, Name }, Global::player->getName());
    fit(*m_root->getChildByPath<Label>({ Board, Name }), roomForName);
    setLabel(*m_root, { Board, Points }, Global::translate("warefaceScore", ladder().getIntegrate()));
    setLabel(*m_root, { Board, Fights },
        Global::translate("challenge_scene_challenge_count", ladder().getCurrentChallengeCount(), ladder().getChallengeCountLimit()));
}

void LadderOpponents::flushCount()
{
    int free = ladder().getFreeFlushChallengerListCount();
    setLabel(*m_root, { Renewal, RenewalText },
        free > 0 ? Global::translate("free_flush_left_cout", free) : Global::translate("free_flush_cout_over"));
    m_root->getChildByPath({ Renewal, Caption })->setVisible(free > 0);
    // The price and the caption for free renewals exclude each other: with 2 left the caption
    // shows, with 0 the price.
    m_root->getChildByPath({ Renewal, Price })->setVisible(free == 0);
    setLabel(*m_root, { Renewal, Price, priceText }, std::to_string(CrossServerChallenge::flushChallengerListGemCost));
}

void LadderOpponents::flushAndBuyChangeIsEnable()
{
    // While the ladder is closed, the list gives way to the notice and the three buttons are off.
    bool isOpen = ladder().getIsVisibleChallenge();
    for (std::initializer_list<int> button :
        { std::initializer_list<int> { Renewal, RenewalMenu, 1 }, { Board, Buttons, FleetButton }, { Board, Buttons, FightsButton } })
        m_root->getChildByPath<MenuItem>(button)->setEnabled(isOpen);
    // This must come after the loop, which has just switched the button on again. A flush that
    // happens during the pause would otherwise end it early.
    if (m_isResting)
        m_root->getChildByPath<MenuItem>({ Renewal, RenewalMenu, 1 })->setEnabled(false);
    m_list->setVisible(isOpen);
    m_root->getChildByTag(Closed)->setVisible(!isOpen);
}

Ref<Node> LadderOpponents::createInfoNode(Object* item)
{
    constexpr int pictures = 3;
    constexpr float roomForName = 230;
    auto* opponent = as<CrossServerIntegrateChallenger>(item);
    // Only the first three places have pictures of their own. Those from the fourth on get the
    // plain row of the ranking, and this page gives that row no handler for a fight.
    if (opponent->degree > pictures)
        return LadderRanking::createRow(*opponent);
    // Ends the names of both pictures: for degree 2 they are "serverWarItem_groud2.png" and
    // "serverWarItem_kuang2.png".
    std::string place = std::to_string(opponent->degree) + ".png";
    Ref<Node> cell = LayoutReader::read("ServerWarItem.ccbi").root;
    // Each text is fitted after it has been set, because its width depends on the string.
    auto set = [&cell](CellPart part, const std::string& text) {
        auto* label = cell->getChildByTag<Label>(part);
        label->setString(text);
        fit(*label, roomForName);
    };
    set(Captain, opponent->name);
    set(Server, Global::translate("server_name", opponent->server));
    set(ShipPower, Global::translate("alliance_Vertify_tip6") + std::to_string(opponent->power));
    set(CaptainsPoints, Global::translate("warefaceScore", opponent->points));
    auto* ship = cell->getChildByTag<Sprite>(ShipPicture);
    ship->setSpriteFrame("serverWarItem_groud" + place);
    cell->getChildByTag<NineSlice>(Plate)->setSpriteFrame(SpriteFrameCache::instance().get("serverWarItem_kuang" + place));
    // Returning here leaves out both the rocking and the tap area, so a beaten opponent can't be
    // chosen again from this cell.
    if (opponent->isBeaten) {
        showBeaten(*cell, "serverWarItem_groud" + place);
        return cell;
    }
    rock(*ship, opponent->degree);
    auto area = BuildScrollView::createMenuItem(cell.get());
    // The handler keeps a copy of the id rather than the opponent, so it doesn't depend on the
    // object that the list was filled with.
    area->setHandler([this, id = opponent->id](Object*) { fightTarget(id); });
    cell->getChildByTag(Tap)->addChild(area);
    return cell;
}

// Asks for the opponent's ships and officers. The player sees them before he fights.
void LadderOpponents::fightTarget(int opponent)
{
    // Without a fight left the details aren't even requested.
    if (!ladder().isFightLeft())
        return showDialog("challenge_cout_is_over");
    access(ServerPort::ladder, command(LadderRequest::GetOpponent).number(opponent));
}

void LadderOpponents::action(client::ActionEvent& event)
{
    // A failure is told even if the player has left the page meanwhile; a good reply is then
    // dropped, so that no popup appears over another page.
    if (!event.reply())
        return tellFailure(event);
    if (isLeft(*this))
        return;
    CrossServerIntegrateChallenger opponent;
    opponent.byteReadDetailInfo(*event.reply());
    Commander commander { opponent.name, opponent.level, std::to_string(opponent.power), opponent.headSid, opponent.frameSid, {},
        opponent.officers };
    for (const Ref<Fleet>& fleet : opponent.fleets)
        commander.fleets.push_back({ fleet, "" });
    // Runs when the player decides to fight, after this method has returned and the local opponent
    // is gone, so it copies the id. The fleet is looked up at that time too, and the result tells
    // the popup whether a challenge was sent.
    auto challenge = [id = opponent.id] {
        if (ladder().getFleetDic().empty())
            showDialog("ladder_no_fleet");
        else
            make<CrossServerChallengeHandler>()->challenge(id);
        return !ladder().getFleetDic().empty();
    };
    ServerWarEnemy::create(Global::translate("server_ enemyFleet"), commander, challenge)->show();
}

void LadderOpponents::setAmry()
{
    // Reads the fleet at each call, so the comparison in save is with what is saved now, not with
    // what was saved when the popup opened.
    auto saved = [] { return FleetChoicer::presetOf(ladder().getFleetDic()); };
    auto save = [saved](const FleetPreset& fleets) {
        // An unchanged fleet costs no request; the player just gets a toast.
        if (FleetChoicer::isSame(fleets, saved()))
            return queueToast("challenge_setting_no_change");
        make<CrossServerChallengeHandler>()->saveFleetDic(fleets);
    };
    auto popup = ServerWarFleet::create({ .title = Global::translate("server_fleet_set"),
        .text = Global::translate("server_fleet_set_information"),
        .saved = saved,
        .save = save,
        .look = { .mayBeEmpty = true } });
    // Only a weak reference is kept, so the page doesn't hold the popup once it has been closed.
    m_fleet = popup.get();
    popup->show();
}

void LadderOpponents::buy()
{
    SpeedUp::askForGems(ladder().getAddChallengeCountGemCost(), "buy_change_cout_tip", "buy", SpeedUp::NoKind,
        [] { make<CrossServerChallengeHandler>()->addChallengeCount(); });
}

void LadderOpponents::flushMenu()
{
    // A renewal costs nothing while free ones remain, and gems after that.
    int price = ladder().getFreeFlushChallengerListCount() > 0 ? 0 : CrossServerChallenge::flushChallengerListGemCost;
    // Stops the player from paying for opponents whom he has no fight left to meet. A free renewal
    // passes, as its price is 0.
    if (price > 0 && !ladder().isFightLeft())
        return showDialog("challenge_cout_is_over");
    if (!Cashier::maySpend(price))
        return;
    make<CrossServerChallengeHandler>()->flushChallengerList();
}

// Only sets the flag and starts the timer. The button goes off in the next
// flushAndBuyChangeIsEnable, and the timer calls that method again to put it back to what the
// ladder allows.
void LadderOpponents::rest()
{
    m_isResting = true;
    runAction(sequence(delay(timeToRead), call([this](Node*) {
        m_isResting = false;
        flushAndBuyChangeIsEnable();
    })));
}

MenuItem::Handler LadderOpponents::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "flush", [](Object*) { flushMenu(); } }, { "setAmry", [this](Object*) { setAmry(); } }, { "buy", [](Object*) { buy(); } } });
}

void LadderOpponents::change(Object*, int code)
{
    switch (code) {
    case CrossServerChallenge::eventFleet:
        // The popup may have been closed since, in which case lock gives nothing and there is
        // nothing to repaint.
        if (Ref<ServerWarFleet> popup = m_fleet.lock())
            popup->showSaved();
        return;
    // The pause must begin before the flush below, which reads the flag. If a fight is being shown
    // the flush is skipped, but the flag still holds for a later one.
    case CrossServerChallenge::eventOpponents:
        rest();
        [[fallthrough]];
    case CrossServerChallenge::eventInfo:
    case CrossServerChallenge::eventCounts:
    case CrossServerChallenge::eventReplaced:
    case CrossServerChallenge::eventLoaded:
    case LoginHandle::eventPlayerReplaced:
        if (FightManager::isShowing()) // the page is filled anew when the fight has been shown
            return;
        [[fallthrough]];
    // Reached directly, this event repaints the page without asking whether a fight is being
    // shown.
    case FightScene::eventStarsChanged:
        flush();
    }
}

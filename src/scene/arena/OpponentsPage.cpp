/*
 * Shows the player's own row, the list of opponents, yesterday's reward and the state of his
 * fights, all read from the Arena and the player. Entering the page, a login or new mail asks the
 * server for fresh data; flush() then redraws everything when the change is announced. A timer
 * updates the countdown each second. The list is rebuilt in between only when attacking becomes
 * possible or impossible. During a battle redrawing waits, so that a better place can be told
 * afterwards.
 */
#include "scene/arena/OpponentsPage.h"

#include "common/ArenaRules.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "dialogs/Asker.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/arena/Arena.h"
#include "game/arena/ArenaHandler.h"
#include "game/battle/FightManager.h"
#include "game/campaign/FightMode.h"
#include "game/core/Command.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/mail/EmailPort.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/GreyReason.h"
#include "scene/arena/RankAwards.h"
#include "scene/battle/FightScene.h"
#include "scene/building/SpeedUp.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "scene/social/RankRow.h"
#include "ui/BobbingMark.h"
#include "ui/CellOf.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { OwnRow = 2, List, Award, Fights }; // nodes of challenge_info_panel.ccbi
constexpr int textLabel = 1; // tag of the text in Award and in Fights
constexpr int buttons = 2;
constexpr int mark = 3;
constexpr int firstButton = 1;
constexpr int secondButton = 2;
constexpr int caption = 9; // tag of the caption on the button for yesterday's reward
enum Row { Rank = 1, Name, Level, ButtonMenu, CardMenu = 8 }; // nodes of challenge_player_info_item.ccbi
constexpr int attackButton = 2;

Player& player() { return *Global::player; }
int mostFights() { return ArenaRules::fightsADay + player().getUser_state(); }
// A rank of 0 means that the player had no place yesterday, so there is nothing to collect.
bool hasAward() { return !player().getIsGetChallengeAward() && player().getChallengeRankYesterday() > 0; }

Ref<Node> createRow(const RankInfoItem& item)
{
    constexpr float roomForName = 250;
    Ref<Node> row = LayoutReader::read("challenge_player_info_item.ccbi").root;
    // A player without a place has rank 0 and gets a dash.
    setLabel(*row, Rank, item.rank > 0 ? std::to_string(item.rank) : "-");
    RankRow::showMedal(*row, item.rank);
    auto* name = row->getChildByTag<Label>(Name);
    name->setString(item.name);
    fit(*name, roomForName);
    setLabel(*row, Level, Global::translate("alliance_info_level", item.intValue));
    return row;
}

} // namespace

bool OpponentsPage::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("challenge_info_panel.ccbi", this).root;
    addChild(m_root);
    bobMark(m_root->getChildByPath({ Award, mark }));
    auto* claim = m_root->getChildByPath<MenuItemSprite>({ Award, buttons, firstButton });
    claim->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_46.png"));
    Node* place = m_root->getChildByTag(List);
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, 6);
    place->addChild(m_list);
    // The list must exist by now, because flush() fills it.
    flush();
    schedule(&OpponentsPage::tick, 1);
    return true;
}

void OpponentsPage::onEnter()
{
    GameScreen::onEnter();
    askForOpponents();
}

void OpponentsPage::askForOpponents()
{
    // Without a saved fleet the player can't take part yet, so nothing is asked.
    if (Global::isConnected() && !player().getChallengeFleetArray().empty())
        make<ArenaHandler>()->getPlayerChallengeInfo();
}

MenuItem::Handler OpponentsPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "getChallengeAward", [](Object*) { make<ArenaHandler>()->getChallengeAward(); } },
            { "awardInfo", [this](Object*) { awardInfo(); } }, { "accelerated", [this](Object*) { accelerated(); } },
            { "showChallengenfo", [](Object*) { openScreen("ChallengeInfoScene"); } } });
}

void OpponentsPage::flush()
{
    const Arena& arena = Arena::instance();
    // Remembers the rank being drawn, so that tellRise() can compare a later one with it.
    m_place = arena.getRank();
    // The own row is built anew each time, so the old one has to go first or both would lie on top
    // of each other.
    if (m_own)
        m_own->removeFromParent();
    m_own = createRow(*RankInfoItem::create(arena.getRank(), player().getName(), player().getLevel(), 0));
    for (int label : { Rank, Name, Level })
        m_own->getChildByTag(label)->setColor(Global::globalGreen);
    m_own->getChildByTag(ButtonMenu)->setVisible(false);
    m_root->getChildByTag(OwnRow)->addChild(m_own);
    flushAward();
    showOpponents();
    flashChallengeInterval();
}

void OpponentsPage::flushAward() const
{
    Node* award = m_root->getChildByTag(Award);
    int rank = player().getChallengeRankYesterday();
    setLabel(*award, textLabel,
        Global::translate("challenge_scene_yesterday_rank", rank > 0 ? std::to_string(rank) : Global::translate("fight_content_null")));
    award->getChildByPath<MenuItem>({ buttons, firstButton })->setEnabled(hasAward());
    // There are three cases. With rank 12 and the reward still open, the button is enabled and
    // reads getAward. Once it is collected, the button is disabled and reads dailyScene_Button.
    // With rank 0 it is disabled but keeps getAward.
    setLabel(*award, { buttons, firstButton, caption }, Global::translate(rank > 0 && !hasAward() ? "dailyScene_Button" : "getAward"));
    award->getChildByPath({ buttons, secondButton })->setVisible(Arena::instance().getRank() > 0);
    award->getChildByTag(mark)->setVisible(hasAward());
}

void OpponentsPage::showOpponents()
{
    // Set before the list is reset, since the rows take the state of their attack button from it.
    m_canAttack = FightMode::arena.hasWork();
    m_list->reset(Arena::instance().getOpponents(), this);
}

void OpponentsPage::flashChallengeInterval()
{
    Node* fights = m_root->getChildByTag(Fights);
    int count = player().getPlayerChallengeCount();
    int wait = player().getChallengeTime();
    // The countdown appears only while time is left and the count is below the maximum. With a
    // count equal to the maximum, the plain count is shown even if some time remains, and the
    // button beside it is hidden.
    bool waits = wait > 0 && count < mostFights();
    fights->getChildByPath({ buttons, firstButton })->setVisible(waits);
    setLabel(*fights, textLabel,
        waits ? Global::translate("challenge_scene_interval", str_kit::getTimeString(wait), count, mostFights())
              : Global::translate("challenge_scene_challenge_count", count, mostFights()));
}

void OpponentsPage::tick()
{
    flashChallengeInterval();
    // Comparing with the state last shown avoids rebuilding the rows every second.
    if (m_canAttack != FightMode::arena.hasWork())
        showOpponents();
}

Ref<Node> OpponentsPage::createInfoNode(Object* item)
{
    auto* opponent = as<RankInfoItem>(item);
    Ref<Node> row = createRow(*opponent);
    auto* attack = row->getChildByPath<MenuItemSprite>({ ButtonMenu, attackButton });
    attack->setDisabledImage(GraySprite::createWithSpriteFrameName("menu_golden.png"));
    // The handlers hold a copy of the name, so they don't depend on how long the item lives.
    attack->setHandler([this, name = opponent->name](Object*) { attackPlayer(name); });
    // A tap on the disabled button shows the text from the fights' label as it reads at that
    // moment, so a running countdown is up to date.
    addGreyReason(*attack, [this](Object*) { toastText(m_root->getChildByPath<Label>({ Fights, textLabel })->getString()); });
    auto card = BuildScrollView::createMenuItem(row.get());
    card->setHandler([name = opponent->name](Object*) { PlayerMessageInfoScene::ask(name, PlayerMessageInfoScene::Report); });
    row->getChildByTag(CardMenu)->addChild(card);
    // A new row goes through the same update as an existing one, so both get the same button
    // state.
    flashNode(item, row.get());
    return row;
}

int OpponentsPage::hasNode(Object* item, const Cells& cells) { return cellOf(item, cells); }

void OpponentsPage::flashNode(Object*, Node* cell)
{
    cell->getChildByPath<MenuItem>({ ButtonMenu, attackButton })->setEnabled(m_canAttack);
}

void OpponentsPage::attackPlayer(const std::string& name)
{
    // The name is captured by value, because the dialog is answered after this method has returned
    // and the reference may be gone by then.
    auto attack = [name](Object*) { make<ArenaHandler>()->attackPlayer(name); };
    PromptDialogLayer::ask(Global::translate("sure_challenge_player", name), "confirm", attack);
}

void OpponentsPage::accelerated()
{
    // The remaining time is passed as a function, so that it can be read again while it runs down.
    SpeedUp::askToSkip([] { return player().getChallengeTime(); }, "challenge_scene_accelerate_tip", "confirm", SpeedUp::NoKind,
        [] { make<ArenaHandler>()->accelerated(); });
}

void OpponentsPage::awardInfo() { access(ServerPort::arena, command(ArenaRequest::GetReward)); }

void OpponentsPage::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // The reply to awardInfo() can arrive after the player has left the page; the panel then must
    // not open over another screen.
    if (!isLeft(*this))
        showRankAwards(Arena::instance().getRank(), AwardObj::bytesReadAwards(event.reply()), Global::translate("challenge_award_info"));
}

void OpponentsPage::tellRise() const
{
    const int place = Arena::instance().getRank();
    // A smaller number is a better place: from 40 to 35 is told, from 35 to 40 is not. If the row
    // showed no place, m_place is 0 and no rank is below it, so the first place of all isn't told.
    if (place > 0 && place < m_place)
        // The manager keeps the text until the curtain has opened after the battle.
        PromptManager::instance()->addMsg(Global::translate("challenge_scene_new_place", place), PromptManager::timeToRead);
}

void OpponentsPage::change(Object*, int code)
{
    switch (code) {
    case LoginHandle::eventLoaded: // after a login, the game has to ask for the rank again
        return askForOpponents();
    case EmailPort::eventChanged: // the new mail may report a fight that has cost the player his place
        return quietly(&OpponentsPage::askForOpponents);
    case Arena::eventChanged:
    case LoginHandle::eventPlayerReplaced:
    case Player::eventVipLevel: // a higher VIP level allows more fights
        // Leaving here also keeps m_place at the rank from before the battle, which tellRise()
        // needs once the battle is over.
        if (FightManager::isShowing()) // the new ranking is shown when the battle is over
            return;
        [[fallthrough]];
    case FightScene::eventStarsChanged:
        // This has to come before flush(), which overwrites m_place with the new rank.
        if (code == FightScene::eventStarsChanged)
            tellRise();
        flush();
    }
}

/*
 * Lists how far the captains came in the tournament, with the player's own row on top if he took
 * part. flashRankPage builds the whole page under m_page, and change calls it again after each
 * event that may alter the result. Until the final is finished, the page holds nothing but a sign.
 * Both the player's row and those of the list come from createRow, which turns a number of
 * victories into a rank through rankOf.
 */
#include "scene/crossserver/TournamentPlaces.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/crossserver/Flag.h"
#include "scene/social/RankRow.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

using ChallengerItem = Shared<CrossServerChallenger>;

// Zero victories is still a place in the finals, so a captain outside them needs a negative
// number.
constexpr int notInFinals = -1;

const CrossServerTournament& tournament() { return CrossServerTournament::instance(); }

// The best place of a captain who ends with so many victories; 0 if he isn't in the finals
int rankOf(int won)
{
    constexpr int final = CrossServerTournament::lastStage;
    if (won == notInFinals)
        return 0;
    // Those who lose in the same round share the best place of their group: one victory short of
    // final gives (1 << 0) + 1 = 2, two short gives 3, three short gives 5. A number above final
    // would make the shift count negative, so it must not occur.
    return won == final ? 1 : (1 << (final - won - 1)) + 1;
}

CrossServerChallenger ownPlace()
{
    const CrossServerChallenger* known = tournament().getChallengerWithId(tournament().getSelfChallengerId());
    CrossServerChallenger own;
    own.name = Global::player->getName();
    own.serverName = tournament().getSelfServerName();
    own.countryName = tournament().getSelfCountryName();
    // The player may have taken part without reaching the finals; then he isn't found among the
    // challengers.
    own.wonBattleNumber = known ? known->wonBattleNumber : notInFinals;
    return own;
}

} // namespace

bool TournamentPlaces::init(Size size)
{
    if (!GameScreen::init())
        return false;
    // Must come before flashRankPage, which lays out everything by the content size.
    setContentSize(size);
    flashRankPage();
    return true;
}

void TournamentPlaces::flashRankPage()
{
    constexpr float margin = 12, gap = 6;
    if (m_page)
        m_page->removeFromParent();
    m_page = Node::create();
    addChild(m_page);
    Size size = getContentSize();
    if (!tournament().checkIfTheTournamentFinalMatchIsFinished()) {
        addEmptySign(*m_page, "matching", { size.width / 2, size.height / 2 });
        return;
    }
    Ref<Node> head = RankRow::createHead("server", "crossServer_place");
    head->setPosition(listLeft, size.height - head->getContentSize().height);
    m_page->addChild(head);
    float top = head->getPositionY() - gap;
    // The player gets a row of his own only if he has both an attack fleet and a challenger id; 0
    // means no id.
    if (tournament().hasAttackFleet() && tournament().getSelfChallengerId() != 0) {
        Ref<Node> own = createRow(ownPlace(), true);
        // top is the upper edge of the free room. With top at 500 and a row 60 high, the row
        // stands at 440, top becomes 434, and the list gets 434 - 12 = 422.
        top -= own->getContentSize().height;
        own->setPosition(listLeft, top);
        m_page->addChild(own);
        top -= gap;
    }
    ListItems items;
    for (const CrossServerChallenger& challenger : tournament().getChallengersArray())
        items.push_back(make<ChallengerItem>(challenger));
    auto list = BuildScrollView::create({ listWidth, top - margin }, items, this, 4, {}, 4);
    list->setPosition(listLeft, margin);
    m_page->addChild(list);
}

Ref<Node> TournamentPlaces::createRow(const CrossServerChallenger& challenger, bool isSelf)
{
    enum Part { Name = 2, Server, Place };
    constexpr float gap = 8, flagWidth = 30, roomForPlace = 104, roomForName = 170;
    auto item = RankInfoItem::create(rankOf(challenger.wonBattleNumber), challenger.name, 0, 0, challenger.serverName);
    item->isSelf = isSelf;
    item->hasCard = false;
    Ref<Node> row = RankRow::create(item);
    auto* place = row->getChildByTag<Label>(Place);
    // The key contains the number of victories, not the rank, so a player outside the finals gets
    // the text of crossServer_Rank_-1.
    place->setString(Global::translate("crossServer_Rank_" + std::to_string(challenger.wonBattleNumber)));
    fit(*place, roomForPlace);
    fit(*row->getChildByTag<Label>(Name), roomForName);
    auto* server = row->getChildByTag<Label>(Server);
    auto flag = Sprite::create();
    showFlag(*flag, challenger.countryName, flagWidth);
    // Moves the name right by half the room of flag and gap, so that both together stay centred. A
    // name 100 wide at 300 goes to 319; the flag's centre is then 319 - 50 - 8 - 15 = 246, and the
    // pair reaches from 231 to 369.
    server->setPositionX(server->getPositionX() + (flagWidth + gap) / 2);
    flag->setPosition(
        server->getPositionX() - server->getContentSize().width * server->getScaleX() / 2 - gap - flagWidth / 2, server->getPositionY());
    row->addChild(flag);
    return row;
}

Ref<Node> TournamentPlaces::createInfoNode(Object* item) { return createRow(as<ChallengerItem>(item)->value, false); }

void TournamentPlaces::change(Object*, int code)
{
    switch (code) {
    case CrossServerTournamentPort::eventRewardStatuses:
    case CrossServerTournamentPort::eventMatchInfos:
    case CrossServerTournamentPort::eventReplaced:
    case LoginHandle::eventPlayerReplaced:
        flashRankPage();
    }
}

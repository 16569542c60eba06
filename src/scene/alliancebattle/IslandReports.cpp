/*
 * Fills the pages of FightPages with battle reports, either the alliance's own or those about new
 * holders, as init() is told. Rows of own reports can start a replay: playFight() asks the server
 * for it, and the answer arrives in action(), which plays it.
 */
#include "scene/alliancebattle/IslandReports.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/Asker.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/alliancebattle/IslandBattle.h"
#include "game/alliancebattle/MessageInfo.h"
#include "game/core/Command.h"
#include "scene/alliance/EventRow.h"

using namespace engine;

bool IslandReports::init(Size size, bool isOfOwn)
{
    static const Kind kind { noEvent, nullptr, readAll<MessageInfo>, "allianceFight no Report" };
    static const Question ofOwn { .kind = kind, .command = AllianceBattleRequest::GetOwnReports, .isCountFirst = true, .keepsPages = true };
    static const Question ofAll { .kind = kind, .command = AllianceBattleRequest::GetNewHolders, .isCountFirst = true, .keepsPages = true };
    m_isOfOwn = isOfOwn;
    return FightPages::init(size, isOfOwn ? ofOwn : ofAll, {});
}

Ref<Node> IslandReports::createInfoNode(Object* item)
{
    auto* report = as<MessageInfo>(item);
    if (!m_isOfOwn)
        return createEventRow(report->tellNewHolder(), report->getTime());
    // Stays empty for a report without a replay, so that its row has nothing to play.
    std::function<void()> play;
    if (report->hasReplay())
        play = [this, id = report->getId()] { playFight(id); };
    return createEventRow(report->getSentence(), report->getTime(), play);
}

void IslandReports::playFight(int id) { access(ServerPort::allianceBattle, command(AllianceBattleRequest::Replay).number(id)); }

void IslandReports::action(client::ActionEvent& event)
{
    // Other events, and a replay request that brought no reply, are left to the base class.
    if (event.actionId() != AllianceBattleRequest::Replay || !event.reply())
        return FightPages::action(event);
    // The answer may come after the player has left the page; the battle isn't shown then.
    if (!isLeft(*this))
        replayIslandBattle(*event.reply());
}

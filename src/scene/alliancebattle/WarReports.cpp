#include "scene/alliancebattle/WarReports.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/Asker.h"
#include "game/alliance/AllianceEvent.h"
#include "game/battle/FightManager.h"
#include "game/core/Command.h"
#include "kit/str_kit.h"
#include "scene/alliance/EventRow.h"

using namespace engine;

namespace {

constexpr int replay = 10001; // action id of the request for a replay; a request for a page has the page's number

// The id of the battle that the report tells of; 0 if it tells of none
int battleOf(const AllianceEvent& report)
{
    constexpr std::size_t place = 4;
    std::vector<int> numbers;
    str_kit::setIntArrayContent(numbers, report.getInfo(), ",");
    return numbers.size() > place ? numbers[place] : 0;
}

} // namespace

bool WarReports::init(Size size, int command)
{
    static const Kind kind { noEvent, nullptr, readAll<AllianceEvent>, "no_declare_event" };
    setCommand(command);
    return AlliancePages::init(size, kind, {});
}

Ref<Node> WarReports::createInfoNode(Object* item)
{
    const auto& report = *as<AllianceEvent>(item);
    int battle = battleOf(report);
    return createEventRow(
        report.getSentence(), report.getCreateTime(), battle ? [this, battle] { playFight(battle); } : std::function<void()>());
}

void WarReports::playFight(int battle) { access(ServerPort::alliance, command(AllianceRequest::ReplayBattle).number(battle), replay); }

void WarReports::action(client::ActionEvent& event)
{
    if (event.actionId() != replay || !event.reply())
        return WarPages::action(event);
    if (isLeft(*this))
        return;
    auto info = make<Dictionary>();
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(event.reply(), *info, events);
    FightManager::instance()->init(info, events, {}, {}, true);
}

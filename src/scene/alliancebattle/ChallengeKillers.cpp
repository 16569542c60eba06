/*
 * Shows a table of challenge stages with the member who finished each one. It uses the same layout
 * as ChallengeFights and therefore that class's part numbers. A button in each row requests the
 * fights of its stage.
 */
#include "scene/alliancebattle/ChallengeKillers.h"

#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancebattle/ChallengeInfo.h"
#include "sample/Factories.h"
#include "scene/alliancebattle/ChallengeFights.h"
#include "ui/TableRow.h"

using namespace engine;

namespace {

const TableRow::Columns columns { { "alliance_challenge_sequenceNum", 18, 220 }, { "alliance_challenge_killer", 250, 200 },
    { "alliance_scene_member_operate", 536, 110, true } };

} // namespace

bool ChallengeKillers::init(const ListItems& stages)
{
    if (!PopupScreen::init("alliance_challenge_info_scene.ccbi"))
        return false;
    setText(ChallengeFights::Title, Global::translate("alliance_challenge_details"));
    TableRow::addTable(*part({ ChallengeFights::Rows }), columns, stages, this);
    return true;
}

Ref<Node> ChallengeKillers::createInfoNode(Object* item)
{
    const auto& stage = *as<ChallengeInfo>(item);
    // A stage without a sample gets an empty name but keeps its row; one that nobody has finished
    // shows "--" as its killer.
    const auto* challenge = ChallengeFactory::instance()->getSample<Challenge>(stage.getSequenceNum());
    auto row = TableRow::create(columns,
        { challenge ? Global::translate(challenge->getName()) : "", stage.getHaveKiller() ? stage.getKillerName() : std::string("--") });
    // The number is copied into the handler, which runs long after the local reference to the
    // stage has gone.
    row->addButton("ty_91.png", Global::translate("alliance_scene_check"),
        [sid = stage.getSequenceNum()] { make<AllianceHandler>()->getChallengeDetailedInfo(sid); });
    return row;
}

void ChallengeKillers::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        close();
}

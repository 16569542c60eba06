/*
 * Lists the alliance's level, stages and skills, the player's part in it, and each member's office
 * and donations. Without an alliance it returns first, so even the player's own donation points
 * and fights are left out.
 */
#include "game/alliance/Alliance.h"
#include "sample/role/Player.h"
#include "stage/Belongings.h"

// Other members change the alliance, too, which the player's game hears as news. What no news repeat, such as the
// members' power, isn't listed here.
static Owned ownAlliance([](Player& player, Belongings& all) {
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return;
    all["alliance"] = alliance->getId();
    all["alliance level"] = alliance->getLevel();
    all["alliance experience"] = alliance->getExp();
    all["donation points"] = player.getDonateUpPoint();
    // Both lists of stages use the same kind of name, which holds only the sid. If a sid were in
    // both, the advanced stage's progress would stay, as that list comes second.
    for (const Alliance::Challenges* stages : { &alliance->getChallengeArray(), &alliance->getAdvanceChallengeArray() })
        for (const auto& stage : *stages)
            all["alliance stage " + std::to_string(stage->getSid())] = stage->getProgress();
    all["alliance fights of the day"] = player.getChallengeCount();
    all["alliance requests"] = static_cast<std::int64_t>(alliance->getRequestArray().size());
    all["alliance bookmarks"] = static_cast<std::int64_t>(player.getAllianBookMarkArray().size());
    // Kinds 0 to 4 each get an entry, even when nothing was donated.
    for (int kind = 0; kind < 5; ++kind)
        all["donations " + std::to_string(kind)] = alliance->getDonateCount(kind);
    for (const auto& skill : alliance->getSkillArray())
        all["alliance skill " + std::to_string(skill->getSid())] = skill->getLevel();
    // Members are told apart by name, so one who joins adds two entries.
    for (const auto& member : alliance->getMemberArray()) {
        all["office of " + member->getMemberName()] = member->getMilitaryRank();
        all["donations of " + member->getMemberName()] = member->getDonateValue();
    }
});

/*
 * Lists the tournament's phase, the player's rewards and fleets in it, and the captains who take
 * part. Fight reports are only counted, so their content isn't compared.
 */
#include "game/crossserver/CrossServerTournament.h"
#include "stage/Belongings.h"

static Owned tournament([](Player&, Belongings& all) {
    const auto& tournament = CrossServerTournament::instance();
    all["tournament ends"] = tournament.getPhase().until; // the end of the tournament's current phase
    all["tournament: open"] = tournament.isTournamentOpen();
    all["tournament: stage"] = tournament.getFinalsStage();
    all["tournament: id"] = tournament.getSelfChallengerId();
    all["tournament: reports"] = static_cast<int>(tournament.getPreliminariesFightReports().size());
    all["tournament: reports are new"] = tournament.isPreliminariesIconVisible();
    all["tournament: bet reward"] = tournament.getBetRewardStatus();
    all["tournament: rank reward"] = tournament.getRankRewardStatus();
    // Side, tag and sid make up the name: 30 ships of sid 15 with tag 2 for the attack give
    // "tournament: attack 2 of 15" = 30.
    for (bool isAttack : { true, false })
        for (const auto& [tag, fleet] : tournament.getFleetSetting(isAttack))
            all[std::string("tournament: ") + (isAttack ? "attack " : "defence ") + std::to_string(tag) + " of "
                + std::to_string(fleet->sid)]
                = fleet->num;
    // Won fights and bets share a number: 3 won and 250 bets give 300250. Bets have to stay below
    // 100000.
    for (const CrossServerChallenger& captain : tournament.getChallengersArray())
        all["tournament: captain " + std::to_string(captain.id)] = captain.wonBattleNumber * 100000 + captain.betNumber;
});

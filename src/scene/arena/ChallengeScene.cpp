/*
 * Registers the arena's screen by name and makes its three pages on request. Whether the player
 * has saved a fleet decides where he starts: with one on the opponents, without one on the
 * formation. The event about a stored formation makes the formation's page return from editing to
 * the saved fleet.
 */
#include "scene/arena/ChallengeScene.h"

#include "classLoad/ClassLoader.h"
#include "game/arena/Arena.h"
#include "game/arena/ArenaHandler.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"
#include "scene/arena/ArenaRanking.h"
#include "scene/arena/OpponentsPage.h"

using namespace engine;

namespace {

Delegating<ChallengeScene> challengeScene("ChallengeScene");

bool hasFormation() { return !Global::player->getChallengeFleetArray().empty(); }

} // namespace

bool ChallengeScene::init()
{
    if (!PagedScreen::init(
            "challenge_scene_title", { "challenge_scene_opponent", "challenge_scene_rank_sort", "challenge_scene_formation" }))
        return false;
    choose(hasFormation() ? FirstPage : ThirdPage);
    return true;
}

Ref<Node> ChallengeScene::makePage(Page page)
{
    switch (page) {
    case FirstPage:
        return OpponentsPage::create();
    case SecondPage:
        return ArenaRanking::create(pageSizeWithMargins());
    default:
        // Both functions run later, so the page reads the player's current array whenever it asks,
        // not a copy from this moment.
        m_formation = FormationPage::create([] { return FleetChoicer::presetOf(Global::player->getChallengeFleetArray()); },
            [](const FleetPreset& fleets) { make<ArenaHandler>()->saveSetting(fleets); });
        return m_formation;
    }
}

// Until the player has saved a fleet for the arena, he can't leave the formation's page, since others must be able to challenge him.
void ChallengeScene::choose(Page page)
{
    if (page != ThirdPage && !hasFormation())
        return showDialog("challenge_scene_tip");
    PagedScreen::choose(page);
}

void ChallengeScene::change(Object*, int code)
{
    // The page is null until makePage() has built the third page, and then there is nothing to
    // update.
    if (code == Arena::eventFormation && m_formation)
        m_formation->cancelsetting();
}

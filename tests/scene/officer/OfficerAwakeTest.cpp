/*
 * Plays the awakening of one officer through the screen, against the practice server. The fixture
 * edits the server's state, logs in anew and then opens the scene, so the client starts from the
 * edited officers. The tests tap texts or fixed points and check what is shown. One follows the
 * awakening itself, one the way to the workshop, one the gallery.
 */
#include "game/core/Openable.h"
#include "game/officer/OfficerSystem.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"

using namespace engine;
using testing::Contains;
using testing::Not;

namespace {

class OfficerAwakeTest : public PlayerStage {
protected:
    // Ada has the level, rank and chips for her awakening, but the player lacks what it costs.
    OfficerAwakeTest()
    {
        // Edits reach the server's state, not the client's. They must come before logInAnew(),
        // which lets the client learn of them.
        game.server.edit("anna", [this](practice::PlayerState& anna) {
            practice::OfficerState& officer = anna.part<practice::OfficersState>().add(ada, 6, 90);
            for (int& chip : officer.superChips)
                ++chip;
            id = officer.id;
            // Two more officers with the same sid as the first. The first test expects them as
            // "2/2".
            anna.part<practice::OfficersState>().add(ada);
            anna.part<practice::OfficersState>().add(ada);
        });
        logInAnew();
        openScreen("OfficerAwakeScene");
        pass(0.5f);
    }

    static constexpr int ada = 60001;
    int id = 0;
};

} // namespace

TEST_F(OfficerAwakeTest, ALegendAwakensOnceAllIsThere)
{
    tapOn("Ada Blackwell");
    pass(0.5f);
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "2/2", "0/100" }));
    tapOn("Awaken");
    EXPECT_THAT(texts(), Not(Contains("Confirm")));
    // 100 of prop 21 turn "0/100" into enough. Before this, a tap on "Awaken" must not lead to
    // "Confirm".
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.addProp(21, 100); });
    hearNews();
    pass(0.6f);
    tapOn("Awaken");
    pass(0.5f);
    tapOn("Confirm");
    ASSERT_TRUE(waitFor("A legend awakens"));
    EXPECT_TRUE(OfficerSystem::instance().getTheOfficerInfoWithId(id)->getIsAwake());
    // The first tap makes the award show display everything at once, the second one closes it.
    for (int taps = 0; taps < 2; ++taps) {
        pass(0.5f);
        tap({ 320, 100 });
    }
    pass(1); // until the award show and the screen for the awakening have closed
    EXPECT_THAT(texts(), testing::AllOf(Contains("None of your officers is ready yet."), Not(Contains("Awaken"))));
}

TEST_F(OfficerAwakeTest, WhatItTakesLeadsToWhereItIsMade)
{
    static constexpr int workshopSite = 5, workshop = 9;
    constexpr Point more { 337, 139 };
    tapOn("Ada Blackwell");
    // The same tap must lead to the hint while the site is empty and to the workshop once it
    // stands there at level 1.
    for (bool isBuilt : { false, true }) {
        game.server.edit("anna", [isBuilt](practice::PlayerState& anna) {
            if (isBuilt)
                anna.buildings[workshopSite] = { workshop, 1 };
            else
                anna.buildings.erase(workshopSite);
        });
        logInAnew();
        settle();
        tap(more);
        pass(0.5f);
        tapOn("Go");
        pass(0.5f);
        EXPECT_TRUE(waitFor(isBuilt ? "Workshop(Lv.1)" : "Build the workshop first."));
    }
}

TEST_F(OfficerAwakeTest, TheGalleryShowsWhatBecomesOfEverybody)
{
    tapOn("Who can awaken?");
    pass(0.5f);
    tapOn("Mei Tanaka");
    pass(0.5f);
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "Now", "Awakened", "Skills" }));
}

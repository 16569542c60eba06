/*
 * Lets officers go in the two ways that the recycling screen offers: dismissal, which pays merits
 * and spirit, and writing a book, which gives back what was spent on the officer. The tests that
 * need a certain officer add him on the server and log in anew before they open the screen. The
 * helpers then lead to the right tab and put the officer into the slot, and the tests check the
 * promised return, the answer and the limit on officers.
 */
#include "common/OfficerRules.h"
#include "game/core/Openable.h"
#include "game/officer/OfficerSystem.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"

using namespace engine;
using testing::Contains;

namespace {

class OfficerFarewellTest : public PlayerStage {
protected:
    void open(const std::string& tab)
    {
        openScreen("OfficerRecycleScene");
        pass(0.5f);
        tapOn(tab);
        pass(0.3f);
    }
    void openBookWithOfficer()
    {
        open("Write a book");
        chooseOfficer();
    }
    // Finds the officer by his level, so a test must first add one of level 5. It expects the tab
    // for books to be open and the slot to be free.
    void chooseOfficer()
    {
        tapOn("Choose");
        pass(0.5f);
        tapOn("Lv.5");
        tapOn("OK");
        pass(0.5f);
    }
    static std::size_t crew() { return OfficerSystem::instance().getTheOfficersArray().size(); }
};

} // namespace

TEST_F(OfficerFarewellTest, WhoLeavesTeachesTheOthers)
{
    const int merits = OfficerSystem::instance().getCurExpInPool();
    const std::size_t before = crew();
    open("Dismiss");
    tapOn("Choose for me");
    // Four officers are picked, as the crew's size shows below, so each brings 1280 / 4 = 320
    // merits and 40 / 4 = 10 spirit on average.
    EXPECT_THAT(texts(), Contains("They leave you 1280 merits and 40 spirit."));
    tapOn("Dismiss");
    ASSERT_TRUE(waitFor("Let them go?"));
    pass(0.5f);
    tapOn("OK");
    ASSERT_TRUE(waitFor("You received 1280 merits and 40 spirit."));
    EXPECT_EQ(crew(), before - 4);
    EXPECT_EQ(OfficerSystem::instance().getCurExpInPool(), merits + 1280);
}

TEST_F(OfficerFarewellTest, WhoWritesABookStandsByHimself)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::OfficersState>().add(60029, 2, 5); });
    logInAnew();
    openBookWithOfficer();
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "You get back", "x2" }));
    // A tap here takes the officer out of the slot, and the list of returns has to go with him.
    constexpr Point remove { 280, 734 };
    tap(remove);
    EXPECT_THAT(texts(), testing::Not(Contains("You get back")));
    chooseOfficer();
    tapOn("Write");
    pass(0.5f);
    tapOn("Write");
    ASSERT_TRUE(waitFor("The book stands on the shelf."));
    pass(0.5f);
    // The slot must be empty again after the book, or the screen would offer returns for an
    // officer who has left.
    EXPECT_THAT(texts(), testing::Not(Contains("You get back")));
}

TEST_F(OfficerFarewellTest, WhoComesBackNeedsABed)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        // an officer whose promotions have used up three others: they come back when he writes a book
        anna.part<practice::OfficersState>().add(60029, 3, 5);
        // Fills the quarters up to 199 of 200. Even if the writer frees his own bed, 199 - 1 + 3 =
        // 201 officers are one too many.
        while (anna.part<practice::OfficersState>().hired.size() < OfficerRules::mostOfficers - 1)
            anna.part<practice::OfficersState>().add(60030);
    });
    logInAnew();
    openBookWithOfficer();
    tapOn("Write");
    pass(0.5f);
    tapOn("Write");
    EXPECT_TRUE(waitFor("Not all who come back would find a bed: there are only 200."));
}

/*
 * Checks the screens around the officers: the library with its shelves, the college, and the list
 * of ways to get an officer. The tests play either as the stage's own "anna" or as the veteran
 * "admiral", whose mine is full and who may read. A change to the server's state reaches the
 * client only as news, so an edit also sets a flag in `news`, and edit() then waits until the
 * client has heard it. Most checks read the texts that are on the screen at that moment.
 */
#include "client/ClientHelpers.h"
#include "game/guide/GuideTarget.h"
#include "game/officer/OfficerSystem.h"
#include "sample/role/Bubble.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/AskAndLeave.h"
#include "stage/PlayerStage.h"

using namespace engine;
using practice::PlayerState;
using testing::Contains;
using testing::Not;

namespace {

class OfficersHouseTest : public PlayerStage {
protected:
    // The taps that close the show go to the upper edge of the screen, so they do nothing where a
    // refused reading has opened no show.
    void read()
    {
        tapOn("Read");
        closeShow();
    }
    // Closes the award show: the first tap shows all of it, the second one closes it.
    void closeShow()
    {
        hearNews();
        for (int taps = 2; taps > 0; --taps) {
            tap({ 320, 4 });
            pass(1);
        }
    }
    // The account has to be the one that is logged in, or the open screen doesn't hear of the
    // change.
    void edit(const char* account, const std::function<void(PlayerState&)>& change)
    {
        game.server.edit(account, change);
        hearNews();
        pass(1);
    }
};

} // namespace

TEST_F(OfficersHouseTest, EachShelfHasAReadingOfItsOwn)
{
    logIn("admiral", PlayerState::veteran);
    const int before = OfficerSystem::instance().getCurExpInPool();
    // The library shows the merits as "pool/limit", so the expected text is built from the pool at
    // the start and what the readings have added since.
    auto merits = [before](int more) { return std::to_string(before + more) + "/" + std::to_string(OfficerSystem::theExpLimit()); };
    open("OfficerLibraryScene");
    read();
    read(); // has no effect while the player is still reading this shelf's book
    EXPECT_THAT(texts(), Contains(merits(1000)));

    // A drag to the left brings the next shelf.
    drag({ 320, 600 }, { 120, 600 });
    pass(1);
    EXPECT_THAT(texts(), Contains("Charts and Tides"));
    askAndLeave(game.server, [this] { tapOn("Read"); });
    settle();
    closeShow();
    open("OfficerLibraryScene");
    // The second shelf brings 5000 merits on top of the first one's 1000, although the player left
    // right after asking for it.
    EXPECT_THAT(texts(), Contains(merits(6000)));

    edit("admiral", [](PlayerState& admiral) {
        admiral.part<practice::OfficersState>().readings[101] = 0; // ends the reading at this shelf
        admiral.part<practice::OfficersState>().news.state = true;
    });
    read();
    // The first shelf can be read again and adds another 1000 to the 6000.
    EXPECT_THAT(texts(), Contains(merits(7000)));
}

TEST_F(OfficersHouseTest, SuperChipsAreForGreatOfficers)
{
    const std::string locked = Global::translate("unlocksuperchip");
    open("OfficerCollegeScene");
    EXPECT_THAT(texts(), Contains(locked));
    edit("anna", [](PlayerState& anna) {
        // One hired officer with a super chip is enough to open the entrance, and the open screen
        // has to follow without being opened again.
        anna.part<practice::OfficersState>().hired.front().superChips = { 1001 };
        anna.part<practice::OfficersState>().news.state = true;
    });
    EXPECT_THAT(texts(), Not(Contains(locked)));
}

TEST_F(OfficersHouseTest, TheQuickestWayToAnOfficerComesFirst)
{
    // Returns the texts of the list from top to bottom without the "Enter" buttons, and closes it
    // again so that the next call reads only its own list.
    auto wayTo = [this](const Ref<OfficerInfo>& officer) {
        open("OfficerAcquireScene", officer.get());
        std::vector<std::string> shown = texts();
        std::erase(shown, "Enter");
        pressBack();
        return shown;
    };
    using testing::ElementsAre;
    auto officer = make<OfficerInfo>();
    // Five types give four rows below the title, so not each type has a row of its own.
    officer->getGetTypeArray() = { 1, 7, 5, 6, 3 };
    EXPECT_THAT(wayTo(officer), ElementsAre("Where to find", "Boxes", "Search", "In activities", "Alliance shop"));
    EXPECT_THAT(wayTo(OfficerInfo::createChips(60002, 5)), ElementsAre("Where to find", "Boxes", "Search", "Shop"));
    EXPECT_THAT(texts(), testing::IsEmpty());
}

TEST_F(OfficersHouseTest, BeginsWithTheOfficersAlsoWhenAMineIsFull)
{
    logIn("admiral", PlayerState::veteran);
    ASSERT_TRUE(player().getMineFullState());
    open("OfficerCollegeScene");
    const auto first = GuideTarget::find("#officerManager");
    ASSERT_TRUE(first);
    // The centre lies below the upper edge of the screen, so the list hasn't scrolled past the
    // officers to reach the full mine.
    EXPECT_LT(first->centre().y, director.getDesignSize().height);
}

TEST_F(OfficersHouseTest, WhoCanKeepNoMoreMeritsReadsNothing)
{
    logIn("admiral", PlayerState::veteran);
    EXPECT_TRUE(player().isShowBubble(Bubble::officers, OfficerBubble::Library));
    edit("admiral", [](PlayerState& admiral) {
        admiral.part<practice::OfficersState>().expPool = OfficerSystem::theExpLimit();
        admiral.part<practice::OfficersState>().news.state = true;
    });
    EXPECT_FALSE(player().isShowBubble(Bubble::officers, OfficerBubble::Library));
    open("OfficerLibraryScene");
    tapOn("Read");
    EXPECT_TRUE(waitFor("You can't keep more merits. Let your officers learn from them first."));
    // An end that isn't in the future means that no reading has begun.
    EXPECT_LE(OfficerSystem::instance().getBookShelfInfo(101)->getEndTime(), client::currentTimeSeconds());
}

TEST_F(OfficersHouseTest, AReadingTellsWhatHasFoundRoom)
{
    logIn("admiral", PlayerState::veteran);
    edit("admiral", [](PlayerState& admiral) {
        // There is room for 300 merits, while a reading at this shelf brings 1000. The text has to
        // name the 300.
        admiral.part<practice::OfficersState>().expPool = OfficerSystem::theExpLimit() - 300;
        admiral.part<practice::OfficersState>().news.state = true;
    });
    open("OfficerLibraryScene");
    tapOn("Read");
    EXPECT_TRUE(waitFor("It brings your officers 300 merits.\nTrain them with what they know now."));
}

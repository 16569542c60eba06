/*
 * Checks that each recruiting order leads to one award show, takes its price once, and is refused
 * when the bag holds too little. The award screen is replaced in the class loader by an object
 * that only counts how often it is opened, so the recruiting screen stays in front and the next
 * tap reaches it. The fixture switches the counting on for each of its tests and off again
 * afterwards, because the class loader is shared with the other tests of the process. Orders go to
 * the practice server, and hearNews() lets the answers arrive before the counts are compared.
 */
#include "classLoad/ClassLoader.h"
#include "common/ItemSid.h"
#include "game/officer/OfficerSystem.h"
#include "game/officer/Recruitment.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"

using namespace engine;
using practice::PlayerState;
using testing::Contains;
using testing::Not;

namespace {

// Takes the place of the award show, and counts how often it would have opened.
struct ShowDoor : Object, Openable {
    // May run only once. The first step keeps the real screen's class, and the second one takes
    // its place. A second run would keep the replacement as the real one, and enter() would then
    // call itself without end.
    static void build()
    {
        screen = ClassLoader::findClass("OfficerShowAwardScene");
        ClassLoader::RegistClass("OfficerShowAwardScene", &enter);
    }
    static Ref<Object> enter()
    {
        if (isClosed)
            return make<ShowDoor>();
        // Outside these tests the real screen opens as if nothing had been replaced.
        return screen ? screen->newInstance() : nullptr;
    }
    void open(Object*) override { ++shows; }

    static inline Ref<Clazz> screen;
    static inline bool isClosed = false;
    static inline int shows = 0;
};

class RecruitingTest : public PlayerStage {
protected:
    RecruitingTest()
    {
        // The static variable is initialised by the first test alone, which keeps build() to a
        // single run. The counter and the switch are set for each test.
        [[maybe_unused]] static const bool isBuilt = (ShowDoor::build(), true);
        ShowDoor::isClosed = true;
        ShowDoor::shows = 0;
    }
    ~RecruitingTest() override { ShowDoor::isClosed = false; }

    void open(RecruitPage page)
    {
        openRecruitment(page);
        pass(1);
    }
    void edit(const std::function<void(PlayerState&)>& change)
    {
        game.server.edit("anna", change);
        hearNews();
        pass(0.1F);
    }
    static OfficerSystem& officers() { return OfficerSystem::instance(); }
};

} // namespace

TEST_F(RecruitingTest, AResultIsSeenOnceWhateverIsOpen)
{
    constexpr Point openFreeBox { 525, 650 };
    edit([](PlayerState& anna) { anna.give({ 8, 5, ItemSid::sealedWarrant }); });
    open(RecruitPage::Search);
    open(RecruitPage::Search); // opens the screen once more, as the popup about ways to get an officer does
    tapOn("Search x1");
    hearNews();
    // Two recruiting screens are open now, and both hear the answer, but only one show may come of
    // it.
    EXPECT_EQ(ShowDoor::shows, 1);
    pressBack();
    tapOn("Search x1");
    // The screen is left before the answer has arrived, and the result still has to be shown.
    pressBack();
    hearNews();
    EXPECT_EQ(ShowDoor::shows, 2);

    open(RecruitPage::Boxes);
    tap(openFreeBox);
    pressBack();
    hearNews();
    EXPECT_EQ(ShowDoor::shows, 3);
    EXPECT_THAT(texts(), Not(Contains("Recruiting")));
    EXPECT_EQ(officers().getTimeofTheOfficerBoxSidsAndTimeArray(1), 1);
}

TEST_F(RecruitingTest, WhatSearchesCostFollowsTheBag)
{
    constexpr int letter = ItemSid::sealedWarrant;
    edit([](PlayerState& anna) { anna.props[ItemSid::sealedWarrant] = 9; });
    open(RecruitPage::Search);
    tapOn("Search x10"); // the player has too few warrants for this button
    hearNews();
    EXPECT_EQ(ShowDoor::shows, 0);
    // Three more warrants make 12. The search takes ten, and the two that remain are too few for
    // the next tap.
    edit([](PlayerState& anna) { anna.give({ 8, 3, ItemSid::sealedWarrant }); });
    tapOn("Search x10");
    hearNews();
    EXPECT_EQ(ShowDoor::shows, 1);
    EXPECT_EQ(player().getPropNum(letter), 2);
    tapOn("Search x10");
    hearNews();
    EXPECT_EQ(ShowDoor::shows, 1);
}

// A question closes when the goods change, so "yes" never buys what the player hasn't seen.
TEST_F(RecruitingTest, TheShopsQuestionsGoWithTheGoods)
{
    const std::string buyQuestion = Global::translate("officer_shop_request_buy_tip", 54);
    const std::string renewQuestion = Global::translate("officer_shop_request_flush_tip", 20);
    // A failed ASSERT leaves only this lambda, not the test.
    auto ask = [&](const char* button, const std::string& question) {
        tapOn(button);
        pass(0.5F);
        ASSERT_THAT(texts(), Contains(question));
    };
    const std::int64_t gems = player().getGemNum();
    open(RecruitPage::Shop);
    ask("Renew", renewQuestion);
    edit([](PlayerState& anna) {
        anna.give({ 17, 1, 61009 });
    }); // after any gift of chips, the server also sends the shop's goods again, unchanged
    EXPECT_THAT(texts(), Contains(renewQuestion));
    // New goods close the question. The gems checked below show that closing it has paid for
    // nothing.
    edit([](PlayerState& anna) { anna.part<practice::OfficersState>().renewGoods(); });
    EXPECT_THAT(texts(), Not(Contains(renewQuestion)));
    EXPECT_EQ(player().getGemNum(), gems);

    ask("Renew", renewQuestion);
    tapOn("OK");
    hearNews();
    EXPECT_EQ(player().getGemNum(), gems - 20);
    EXPECT_EQ(officers().getOfficerShopFlushCnt(), 2);
}

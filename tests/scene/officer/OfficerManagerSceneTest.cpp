/*
 * Checks how the officers' main screen and its field guide follow changes on the server. Most
 * tests change the state through edit(), which lets the client hear the news at once, and then
 * read texts, the crew in OfficerSystem or the bubble that marks a possible recruit. The screen
 * may be open already when the news come, or may close before an answer does. The field guide's
 * test does without news and relies on a new login instead.
 */
#include "scene/officer/OfficerManagerScene.h"
#include "common/OfficerRules.h"
#include "sample/role/Bubble.h"

#include "game/officer/OfficerSystem.h"
#include "scene/officer/OfficerPictrueInfoScene.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"

using testing::Contains;
using testing::Not;

namespace {

constexpr engine::Point firstRow { 320, 770 };

class OfficerManagerSceneTest : public PlayerStage {
protected:
    void open()
    {
        screen = OfficerManagerScene::create();
        screen->slideIn();
        pass(0.5f);
    }
    // Just those changes arrive that the server has flagged as news. A change that sets no flag by
    // itself has to set it within the function passed here.
    void edit(const std::function<void(practice::PlayerState&)>& change)
    {
        game.server.edit("anna", change);
        hearNews();
    }
    std::ptrdiff_t count(const std::string& text) const { return std::ranges::count(texts(), text); }
    static bool isSomebodyMarked() { return player().isShowBubble(Bubble::officers, OfficerBubble::ReadyToJoin); }
    static std::size_t hired() { return OfficerSystem::instance().getTheOfficersArray().size(); }

    engine::Ref<OfficerManagerScene> screen;
};

} // namespace

TEST_F(OfficerManagerSceneTest, LettersThatComeMeanwhileAreShown)
{
    open();
    tapOn("Letters");
    EXPECT_THAT(texts(), Not(Contains("30/40")));
    edit([](practice::PlayerState& anna) { anna.give({ 17, 30, 61009 }); });
    EXPECT_THAT(texts(), Contains("30/40"));
    // 30 letters of 40 don't suffice, so this one text belongs to another officer. Ten more
    // letters make 40 and bring the second text.
    EXPECT_EQ(count("Ready to join"), 1);
    EXPECT_TRUE(isSomebodyMarked());
    edit([](practice::PlayerState& anna) { anna.give({ 17, 10, 61009 }); });
    EXPECT_EQ(count("Ready to join"), 2);
}

// The back key closes the screen before the answer comes. The new officer is shown once all the same.
TEST_F(OfficerManagerSceneTest, WhoIsSummonedIsSeenOnce)
{
    // 80 letters would pay for two summonings at 40 each. So a second tap on "Summon" that got
    // through would not fail for lack of letters, and the count below would show it.
    edit([](practice::PlayerState& anna) { anna.give({ 17, 80, 61009 }); });
    open();
    tapOn("Letters");
    pass(0.5f);
    tap(firstRow);
    pass(1);
    const std::size_t before = hired();
    tapOn("Summon");
    tapOn("Summon");
    screen->keyBackSingleClicked();
    ASSERT_TRUE(runUntil([&] { return hired() > before; }));
    // Leaves time for a second answer or a second show to turn up before the counts are checked.
    pass(2);
    hearNews();
    EXPECT_EQ(hired(), before + 1);
    EXPECT_EQ(count("Cordelia Thorne"), 1);
}

TEST_F(OfficerManagerSceneTest, AFullHouseTakesNobodyIn)
{
    edit([](practice::PlayerState& anna) {
        anna.give({ 17, 40, 61009 });
        while (anna.part<practice::OfficersState>().hired.size() < OfficerRules::mostOfficers)
            anna.part<practice::OfficersState>().add(60030);
        // Flags the added officers as news, so that the client learns of the full quarters along
        // with the letters.
        anna.part<practice::OfficersState>().news.state = true;
    });
    open();
    EXPECT_THAT(texts(), Contains("Officers: 200/200"));
    // The 40 letters are there, but the bubble must also take the missing bed into account.
    EXPECT_FALSE(isSomebodyMarked()) << "nobody can join";
    tapOn("Letters");
    pass(0.5f);
    tap(firstRow);
    pass(1);
    tapOn("Summon");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Your quarters are full: they hold 200 officers."));
}

TEST_F(OfficerManagerSceneTest, TheFieldGuideLearnsFromANewLoginWhoHasJoined)
{
    constexpr engine::Point head { 110, 700 };
    open();
    tapOn("Field guide");
    tapOn("Legendary");
    pass(0.5f);
    // The head's colour while the officer is unknown. The guide stays open during the login, so a
    // different colour at the same point proves that it was drawn anew.
    const engine::Color4 unknown = colorAt(head);
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::OfficersState>().known.insert(60009); });
    logInAnew();
    pass(0.5f);
    EXPECT_NE(colorAt(head), unknown);
}

TEST_F(OfficerManagerSceneTest, TheFieldGuideTurnsWithinAQuality)
{
    auto popup = OfficerPictrueInfoScene::create(60015);
    popup->show();
    auto turn = [&](const char* way) {
        // Calls the handler that the layout would bind to the button of this name. The first text
        // is the name of the officer on display.
        popup->onResolveCCBCCMenuItemSelector(way)(nullptr);
        return texts().front();
    };
    EXPECT_EQ(turn("nextOfficerInfo"), "Elsa Winterhalt");
    EXPECT_EQ(turn("nextOfficerInfo"), "Elsa Winterhalt") << "she is the last legend";
    // "last" means the previous officer here: the call goes one step back from the end.
    EXPECT_EQ(turn("lastOfficerInfo"), "Lucian Moreau");
}

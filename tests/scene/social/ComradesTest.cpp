/*
 * Plays the recruitment of comrades from both ends and checks the list that shows them. One test
 * goes through the practice server: Bob enters Anna's player number, then Anna finds him among her
 * comrades and claims a reward for his level. The other leaves the server out and feeds hand-made
 * records to the shared ComradeRecruitment instance, from which the page gets its rows.
 */
#include "engine/touch/TextInput.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/shop/CodeHandler.h"
#include "game/social/ComradeRecruitment.h"
#include "scene/reward/GiftCodePage.h"
#include "scene/social/ComradeRecruitAwardScene.h"
#include "scene/social/LittleFriendsNode.h"
#include "scene/social/PlayerRow.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using engine::make;
using testing::Contains;

namespace {

class ComradesTest : public PlayerStage {
protected:
    ComradesTest() { game.server.addAccount("bob", "bob", { "Bob" }); }
    static ComradeRecruitment& recruitment() { return ComradeRecruitment::instance(); }
    // Writes the fields in the order in which bytesReadComradesInfo takes them, so a change of
    // that format has to be made here too. The event is fired by hand, as no server answer arrives
    // that would tell an open page of the new data.
    void read(int first, int count, int secondsAway)
    {
        client::IoBuffer block;
        block.writeShort(count);
        for (int id = first; id < first + count; ++id) {
            block.writeInt(id);
            block.writeShort(id);
            block.writeUtf("Comrade " + std::to_string(id));
            for (int number : { 50001, 51001 })
                block.writeInt(number);
            block.writeByte(10);
            block.writeByte(0);
            block.writeInt(100);
            block.writeInt(secondsAway);
            block.writeUtf("");
        }
        recruitment().bytesReadComradesInfo(block);
        fire(ComradeRecruitment::eventComrades);
    }
    // Counts all rows, also those to which the player has to scroll.
    static int rowsIn(const engine::Node& node)
    {
        int count = engine::as<const PlayerRow>(&node) ? 1 : 0;
        for (const auto& child : node.getChildren())
            count += rowsIn(*child);
        return count;
    }
};

} // namespace

TEST_F(ComradesTest, WhoeverEntersTheNumberBecomesAComradeWhoseDeedsAreRewarded)
{
    std::string number = std::to_string(player().getId());
    logIn("bob");
    director.getRunningScene()->addChild(GiftCodePage::create({ 606, 800 }));
    settle();
    tap({ 303, 580 });
    settle();
    engine::TextInput::instance().type(number);
    tapOn("Send code");
    EXPECT_TRUE(waitFor("Anna will be glad that you have come!"));
    settle();
    // The same number goes out again, this time past the page. It must be refused, and Anna's list
    // below must still hold one entry.
    make<CodeHandler>()->sendCode(number);
    EXPECT_TRUE(waitFor(Global::translate("comrade_already")));
    settle();
    tapOn("Confirm");

    logIn("anna");
    ASSERT_EQ(recruitment().getTheComradesInfoArray().size(), 1u);
    game.server.edit("bob", [](practice::PlayerState& bob) { bob.level = 50; });
    hearNews();
    EXPECT_EQ(recruitment().getTheComradesInfoArray().front()->getLevel(), 50);
    ComradeRecruitAwardScene::create()->slideIn();
    settle();
    choose("Levels");
    std::int64_t gems = player().getGemNum();
    choose("Claim");
    hearNews();
    EXPECT_GT(player().getGemNum(), gems);
    expectSameAfterNewLogin();
}

TEST_F(ComradesTest, TwentyMoreAreShownAtATimeAndStayWhereNewsCome)
{
    // Of 45 comrades the page shows 20, then 40, which leaves 5 for another tap.
    read(1, 45, 0);
    auto page = LittleFriendsNode::create({ 606, 2600 }); // high enough to show the list's end
    director.getRunningScene()->addChild(page);
    pass(0.5f);
    EXPECT_EQ(rowsIn(*page), 20);
    tapOn("Show more");
    pass(0.5f);
    EXPECT_EQ(rowsIn(*page), 40);
    // Ten of the 45 ids come again, now an hour away. The open page must neither shrink to these
    // ten rows nor fall back to its first 20.
    read(1, 10, 3600);
    pass(0.5f);
    EXPECT_EQ(rowsIn(*page), 40);
    EXPECT_EQ(recruitment().getTheComradesInfoArray().back()->getId(), 10); // a comrade who is away comes last
}

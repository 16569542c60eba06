/*
 * Checks that what a PlayerPart holds belongs to one player object. Diary is a part that no block
 * mentions, while AchievementScore has a rank that a block does fill. So the tests can tell what
 * is carried over to a new player from what is overwritten.
 */
#include "sample/role/PlayerPart.h"
#include "sample/LoadedPlayer.h"
#include "sample/task/AchievementScore.h"
#include "stage/LogCapture.h"

using namespace engine;
using client::IoBuffer;

namespace {

class PlayerPartTest : public LoadedPlayer { };

// A PlayerPart of which the server's record of the player has nothing
class Diary : public PlayerPart {
public:
    static Diary& instance() { return ofPlayer<Diary>(); }
    std::string text;
};

} // namespace

TEST_F(PlayerPartTest, EachPlayerHasHisOwn)
{
    // Without a player nothing is kept: the next call gives an empty Diary.
    Diary::instance().text = "nobody's";
    EXPECT_EQ(Diary::instance().text, "");
    load();
    Diary::instance().text = "Ada's";
    EXPECT_EQ(Diary::instance().text, "Ada's");
    Ref<Object> copy = Global::player->copy();
    load(); // replaces the player, as a new login does
    EXPECT_EQ(Diary::instance().text, "");
    // The copy of a player doesn't bring the Diary along.
    Global::player = as<Player>(copy);
    EXPECT_EQ(Diary::instance().text, "");
}

TEST_F(PlayerPartTest, AtMidnightTheyKeepWhatTheBlockLacks)
{
    play();
    Diary::instance().text = "Ada's";
    AchievementScore::instance().isReceive = true;
    // The block has to overwrite this rank, while isReceive has to survive it.
    AchievementScore::instance().myAchievementRank = -1;
    push(6, [this](IoBuffer& block) { state.write(block, client::currentTimeSeconds()); });
    EXPECT_EQ(Diary::instance().text, "Ada's");
    EXPECT_TRUE(AchievementScore::instance().isReceive);
    EXPECT_NE(AchievementScore::instance().myAchievementRank, -1);
}

TEST_F(PlayerPartTest, ABlockThatBreaksOffChangesNone)
{
    play();
    IoBuffer block;
    state.write(block, client::currentTimeSeconds());
    const std::string whole(block.unread());
    AchievementScore::instance().myAchievementRank = -1;
    LogCapture log;
    // The block breaks off once in the middle and once near its end, when much has been read
    // already. The rank of -1 shows that none of it was applied.
    for (std::size_t length : { whole.size() / 2, whole.size() * 9 / 10 }) {
        IoBuffer part;
        part.write(whole.data(), static_cast<int>(length));
        Role::bytesReadRole(&part);
        EXPECT_TRUE(part.hasFailed());
        EXPECT_EQ(AchievementScore::instance().myAchievementRank, -1);
    }
    EXPECT_EQ(log.count("notice "), 0); // the old player stays, so the device schedules no new notices
}

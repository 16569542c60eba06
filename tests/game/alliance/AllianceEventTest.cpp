/*
 * Reads alliance events from byte blocks and compares the sentences they give, which are made from
 * a type number, two names and an info text whose parts depend on the type.
 */
#include "game/alliance/AllianceEvent.h"
#include "stage/Assets.h"
#include "stage/Block.h"

#include <gtest/gtest.h>

TEST(AllianceEventTest, TellsWhatHasHappened)
{
    useGameData();
    // Names may contain commas, so the info text can't simply be cut at each one. In
    // "Bay,1205,1,000 ships" the place is the first number between commas, in "Depot
    // 1,500,1205,Depot" it is the second, so a fixed position doesn't find it. The place 1205 is
    // shown as (6,3).
    const struct {
        int type;
        const char* player;
        const char* passive;
        const char* info;
        const char* sentence;
    } cases[] = {
        { 1, "Ada", "Bob", "", "Bob is aboard now. Ada has accepted the request." },
        { 1, "", "Bob", "", "Bob is aboard now." },
        { 32, "Ada", "Bob", "1", "Bob was appointed by Ada. New office: Deputy." },
        { 128, "", "", "12", "The alliance has reached level 12." },
        { 129, "65000", "", "3", " has reached level 3." },
        { 130, "Ada", "205", "7200", "Ada has won a bonus for all: Gold, for 2h0m." },
        { 134, "Ada", "", "Bay, north,1205", "Bay, north(6,3) was bookmarked by Ada." },
        { 135, "Ada", "", "1,Bay,1205", "Ada has removed a bookmark: Bay(6,3)." },
        { 135, "Ada", "", "3,Bay, north,1205,Cove, south", "Ada has renamed a bookmark: Bay, north(6,3) is now Cove, south." },
        { 135, "Ada", "", "3,Bay,1205,1,000 ships", "Ada has renamed a bookmark: Bay(6,3) is now 1,000 ships." },
        { 135, "Ada", "", "3,Depot 1,500,1205,Depot", "Ada has renamed a bookmark: Depot 1,500(6,3) is now Depot." },
        { 134, "Ada", "", "Bay", "Bay was bookmarked by Ada." },
        { 141, "Ada", "Sharks", "3,1", "Ada has beaten Sharks: 3 ships sunk, 1 lost. Points: 0 to 0." },
    };
    for (const auto& event : cases) {
        Block block;
        block.b(event.type).i(0).t(event.player).t(event.passive).t(event.info);
        AllianceEvent read;
        read.bytesRead(&block.buffer);
        EXPECT_EQ(read.getSentence(), event.sentence);
    }
}

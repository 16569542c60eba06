/*
 * Feeds made-up reports of island fights to MessageInfo and checks the sentences that come out.
 * The fixture first gives the player an alliance, because the same report reads differently for
 * the attacker, the defender and a bystander. A table then pairs the values of a record with the
 * texts for the alliance and for everybody.
 */
#include "game/alliancebattle/MessageInfo.h"
#include "game/alliance/AlliancePort.h"
#include "sample/LoadedPlayer.h"
#include "stage/AllianceBlock.h"
#include "stage/Assets.h"

using namespace engine;

namespace {

// The player's alliance is called Gulls.
class MessageInfoTest : public LoadedPlayer {
protected:
    MessageInfoTest()
    {
        // The expected sentences are whole texts, so the game's texts have to be there before a
        // report is read.
        useGameTexts();
        state.id = 77;
        load();
        Block joined;
        writeAlliance(joined.b(12));
        AlliancePort().transmit(*make<ScriptedServer>(), joined.buffer);
    }
};

struct Case {
    int type;
    // Either name may be empty. In type 1, no attacker means that the holder has left the island,
    // and no defender that it was free. In the table, a replay exists exactly where both names are
    // given.
    const char* attacker;
    const char* defender;
    int skill;
    // Chooses between two sentences when the player's own attack has failed: 0 says that the
    // island was held, 10 that the crews are tired. For an attack by others, 10 changes nothing of
    // the kind.
    int cryLost;
    const char* ofOwn; // what members of the player's alliance read
    bool hasReplay;
    const char* ofAll; // what everybody reads; null for news that only the alliance gets
};

} // namespace

TEST_F(MessageInfoTest, SaysWhatHappenedFromThePlayersSide)
{
    const Case cases[] = {
        { 1, "Gulls", "", 0, 0, "Eve has led our ships to Anvil Rock. The island is ours!", false,
            "Eve has led our ships to Anvil Rock. The island is ours!" },
        { 1, "Gulls", "Terns", 0, 0, "Eve has led us to victory over Terns. Their island is ours!", true,
            "Eve has led us to victory over Terns. Their island is ours!" },
        { 1, "Terns", "Gulls", 0, 0, "Terns has beaten us and taken our island.", true, "Terns has beaten us and taken our island." },
        { 1, "", "Gulls", 0, 0, "Eve has called our ships back from Anvil Rock.", false, "Eve has called our ships back from Anvil Rock." },
        { 1, "Terns", "", 0, 0, "Terns has landed on Anvil Rock, which was free.", false,
            "Terns has landed on Anvil Rock, which was free." },
        { 1, "Terns", "Auks", 0, 0, "Terns has taken an island from Auks.", true, "Terns has taken an island from Auks." },
        { 1, "", "Terns", 0, 0, "Terns has given up Anvil Rock.", false, "Terns has given up Anvil Rock." },
        { 2, "Gulls", "Terns", 0, 0, "Eve has led an attack on Terns, but they have held their island.", true, nullptr },
        { 2, "Gulls", "Terns", 0, 10, "Eve has led an attack on Terns in vain. The crews are tired now and fight worse for a while.", true,
            nullptr },
        { 2, "Terns", "Gulls", 0, 10, "Terns has attacked us, and we have driven them off!", true, nullptr },
        { 3, "Gulls", "", 3001, 0, "Our island has brought 60 experience for the skill Gunners' Guild.", false, nullptr },
        { 3, "Gulls", "", 0, 0, "Our island has brought the alliance 60 experience.", false, nullptr },
        { 6, "Terns", "Gulls", 0, 0, "Terns has attacked us until nightfall. Nobody has won, and the island is still ours.", true,
            nullptr },
        { 9, "Terns", "Gulls", 0, 0, "", true, nullptr },
    };
    for (const Case& each : cases) {
        Block block;
        // The 60 is the experience that the sentences of type 3 mention, and Eve the name in those
        // that tell of a leader.
        block.i(5).b(each.type).i(1000).s(15001).b(60).s(each.skill).t(each.attacker).t(each.defender).b(1).t("Eve").b(each.cryLost);
        MessageInfo report;
        report.bytesRead(&block.buffer);
        // The record must be used up to its last byte, or whatever follows it in a longer message
        // would be read from the wrong place.
        EXPECT_EQ(block.buffer.length(), 0);
        // Type 9 has no sentence and must give an empty text, not an error.
        EXPECT_EQ(report.getSentence(), each.ofOwn);
        EXPECT_EQ(report.hasReplay(), each.hasReplay) << each.ofOwn;
        if (each.ofAll) {
            EXPECT_EQ(report.tellNewHolder(), each.ofAll);
        }
    }
}

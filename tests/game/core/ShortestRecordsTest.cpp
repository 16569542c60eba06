/*
 * Feeds hand-built messages to the parsers of several game systems and checks that each one uses
 * up its message to the last byte. A table pairs a name and a chain of fields with a function that
 * calls one parser; the loop then gives each parser a buffer and looks at what is left in it. The
 * cases share no objects: where a parser is a member, its function makes a new object for the
 * call.
 */
#include "game/activity/TreasurIslandManager.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/arena/Arena.h"
#include "game/boss/PersonalBossInfo.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/escort/ChargeDartRecords.h"
#include "game/social/ComradeRecruitment.h"
#include "game/spy/spySystem.h"
#include "stage/Assets.h"
#include "stage/Block.h"

using engine::make;

// A reader that expects too many bytes for each record leaves out the last record of a message. So each list here has
// one record, of the shortest possible length.
TEST(ShortestRecordsTest, OneAloneIsRead)
{
    // The reader is a plain function pointer, so the lambdas in the table can't capture anything
    // and have to make the objects they need themselves.
    struct Case {
        const char* record;
        Block list; // a list with one record, whose texts are empty
        void (*read)(client::IoBuffer& buffer);
    };
    using client::IoBuffer;
    // Each chain has to list the fields in the order in which its parser reads them. Whoever
    // changes the layout of a message in a parser has to change its chain here too.
    const Case cases[] {
        { "comrade", Block().s(1).i(7).s(0).t("").i(0, 0).b(0, 0).i(0, 0).t(""),
            [](IoBuffer& buffer) { make<ComradeRecruitment>()->bytesReadComradesInfo(buffer); } },
        { "comrades' reward", Block().s(1).b(1, 1).i(7).s(0, 0).b(0).t("").b(0),
            [](IoBuffer& buffer) { make<ComradeRecruitment>()->bytesReadRewardGroupsInfo(buffer); } },
        { "opponent on the ladder", Block().b(1).i(7).t("").t("").i(0, 0).b(0).i(0).s(0, 0).b(0),
            [](IoBuffer& buffer) { make<CrossServerChallenge>()->byteReadChallengerAIArray(buffer); } },
        { "challenger", Block().s(1).i(7).t("").t("").t("").t("").i(0, 0),
            [](IoBuffer& buffer) { make<CrossServerTournament>()->readChallengers(buffer); } },
        { "report of the tournament", Block().s(1).i(7, 0).b(0, 0, 0).t("").t("").t("").t("").t("").t("").s(0, 0).i(0, 0),
            [](IoBuffer& buffer) { make<CrossServerTournament>()->readPreliminariesReports(buffer); } },
        { "opponent in the arena", Block().i(0).b(1).i(7).t("").b(0), [](IoBuffer& buffer) { make<Arena>()->bytesReadInfo(buffer); } },
        { "rank on the treasure island", Block().b(0).t("").i(0, 0).b(1).b(7).t("").i(0, 0),
            [](IoBuffer& buffer) { make<TreasurIslandManager>()->bytesRankRead(&buffer); } },
        { "blow at the Leviathan", Block().i(0, 0).b(0).i(0).l(0).s(0).b(0).l(0).i(0, 0).b(0, 0, 1).i(7, 0, 0, 0).l(0).t(""),
            [](IoBuffer& buffer) { PersonalBossInfo::bytesReadBossInfo(buffer); } },
        { "convoy", Block().b(1).t("").i(7).b(0, 0),
            [](IoBuffer& buffer) { make<ChargeDartDataManager>()->bytesReadChargeDartManList(buffer); } },
        { "convoy's loss", Block().b(0, 1).t("").i(7), [](IoBuffer& buffer) { ChargeDartResult::bytesRead(buffer); } },
        { "island to bid for", Block().s(1).i(15001, 7, 0).t("").b(0, 0),
            [](IoBuffer& buffer) { make<BiddingWar>()->bytesReadIslandInfoArray(buffer); } },
        { "competitor and alliance there", Block().s(1).i(15001, 7, 0).t("").b(1).i(8).t("").i(0).b(1).i(9).t("").s(0),
            [](IoBuffer& buffer) { make<BiddingWar>()->bytesReadIslandInfoArray(buffer); } },
        { "spy", Block().b(0).s(0).i(0).b(0, 0).i(0, 0, 0).b(1).s(7).i(0).b(0).i(0).b(0).i(0).b(0).i(0).t("").b(0, 0, 0, 0),
            [](IoBuffer& buffer) { make<spySystem>()->bytesRead(buffer); } },
    };
    useGameData();
    for (const Case& one : cases) {
        // The cases are const, and reading uses a buffer up, so each run reads from a buffer of
        // its own.
        IoBuffer buffer(one.list.buffer);
        one.read(buffer);
        // A parser that leaves out the record would leave its bytes here. The name of the case
        // tells which parser it was.
        EXPECT_EQ(buffer.length(), 0) << one.record;
        // An empty buffer isn't proof enough, since a parser that asks for too much can also end
        // with nothing left. The failure flag tells the two apart.
        EXPECT_FALSE(buffer.hasFailed()) << one.record;
    }
}

/*
 * Checks that an alliance seems alive around a single player: its past, its chat, its red
 * envelopes and what those count for. A ServedPlayer sends requests through ask() as bytes built
 * with Block, and the tests then read the outcome straight from the realm's state, the player's
 * state or the text of a refusal. Where no request fits, they call the server's own functions,
 * such as goOnChatting, join and takeShare, with a time of their choice. Many checks compare a
 * value with one noted earlier, so the order of requests within a test matters.
 */
#include "client/ClientHelpers.h"
#include "client/StandingClock.h"
#include "common/ServerPort.h"
#include "server/activities/GemDays.h"
#include "server/alliance/AllianceActs.h"
#include "server/chat/ChatRoom.h"
#include "stage/Block.h"
#include "stage/ServedPlayer.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace practice;

namespace {

constexpr int latestLines = 16;

// The lines in the chat of Anna's alliance
std::vector<const LineState*> linesOf(ServedPlayer& anna)
{
    // The pointers lead into the realm's chat state. The tests therefore call this anew after
    // whatever may add lines, and keep no more than a size from an earlier call.
    std::vector<const LineState*> lines;
    for (const LineState& line : anna.realm().part<ChatState>().lines)
        if (line.alliance == anna.realm().part<AlliancesState>().of(anna.state().id)->id)
            lines.push_back(&line);
    return lines;
}

} // namespace

TEST(CrewLifeTest, MembersHaveComeOverWeeksAndBeforeTheyWereLastSeen)
{
    ServedPlayer anna("admiral", PlayerState::veteran);
    for (const auto& [id, alliance] : anna.realm().part<AlliancesState>().all) {
        SCOPED_TRACE(alliance.name);
        // The log runs from the newest event to the oldest; equal times are allowed. Front minus
        // back is therefore the span it covers, which has to be more than a week.
        EXPECT_TRUE(std::ranges::is_sorted(alliance.log, std::greater(), &AllianceEventState::at));
        EXPECT_GT(alliance.log.front().at - alliance.log.back().at, 7 * 24 * 3600);
        for (const MemberState& member : alliance.members) {
            const std::string name = nameOf(anna.realm(), member.id);
            // The founding names its founder in player, while for other events the one concerned
            // is looked up in passive. As the newest event comes first, this finds the latest one
            // that names the member.
            auto arrival = std::ranges::find(alliance.log, name,
                [](const AllianceEventState& event) { return event.type == AllianceEventState::Founded ? event.player : event.passive; });
            ASSERT_NE(arrival, alliance.log.end()) << name;
            EXPECT_LT(arrival->at, member.seenAt) << name;
        }
        // Integer division: an alliance of level 14 needs this skill at level 2, one of level 15
        // at level 3.
        EXPECT_EQ(alliance.skills.at(3001).level, alliance.level / 5);
    }
}

TEST(CrewLifeTest, MembersTalkWhereSomebodyPlaysAndGreetWhoeverJoins)
{
    const client::StandingClock clock; // with a running clock, the alliance could have further news between two questions
    ServedPlayer anna("admiral", PlayerState::veteran);
    const int now = client::currentTimeSeconds();
    EXPECT_TRUE(linesOf(anna).empty());
    // Emptied first, so that the check for an empty later further down speaks of the two questions
    // asked here and of nothing older.
    anna.line->later.clear();
    anna.ask(ServerPort::chat, Block().b(latestLines).buffer);
    const std::size_t before = linesOf(anna).size();
    EXPECT_GT(before, 1u) << "whoever comes finds that others have talked";
    // The same question at the same moment must add no lines, or a client that asks often would
    // make the members talk more.
    anna.ask(ServerPort::chat, Block().b(latestLines).buffer);
    EXPECT_EQ(linesOf(anna).size(), before);
    EXPECT_TRUE(anna.line->later.empty()) << "the answer has told them";

    goOnChatting(anna.realm(), now + 3600);
    goOnChatting(anna.realm(), now + 3700);
    EXPECT_GT(linesOf(anna).size(), before);

    const std::vector<const PlayerState*> everybody = anna.realm().everybody();
    // The guest must have no alliance yet, so that join() is his first. The search relies on the
    // realm having such a stranger, as its result is dereferenced at once.
    const PlayerState& guest = **std::ranges::find_if(everybody,
        [&](const PlayerState* player) { return player->past == Past::Stranger && !anna.realm().part<AlliancesState>().of(player->id); });
    join(anna.realm(), *anna.realm().part<AlliancesState>().of(anna.state().id), guest, { .type = AllianceEventState::Accepted },
        now + 3700);
    // Eleven seconds after the guest has joined, some line must contain his name.
    goOnChatting(anna.realm(), now + 3711);
    EXPECT_TRUE(
        std::ranges::any_of(linesOf(anna), [&](const LineState* line) { return line->text.find(guest.name) != std::string::npos; }));
}

TEST(CrewLifeTest, ARedEnvelopeIsAnnouncedAndItsSharesAreAlike)
{
    constexpr int envelope = 3201, shares = 5, send = 31;
    ServedPlayer anna("admiral", PlayerState::veteran);
    AllianceState& home = *anna.realm().part<AlliancesState>().of(anna.state().id);
    for (int round = 0; round < 50; ++round) {
        anna.state().props[envelope] = 1;
        // Without this, front() could still be the envelope of an earlier round.
        home.envelopes.clear();
        anna.ask(ServerPort::alliance, Block().b(send).s(envelope).b(shares).buffer);
        ASSERT_EQ(anna.refusal, "");
        const int gems = home.envelopes.front().gems;
        int left = gems;
        for (int share = shares; share > 0; --share) {
            const int got = takeShare(anna.realm(), home, share, client::currentTimeSeconds());
            // A share lies between half and one and a half times the average of what is left, and
            // is at least 1. With 100 gems left for 5 shares the average is 20, so 10 to 30 are
            // allowed: 2 * 30 * 5 = 300 = 3 * 100. The upper bound is multiplied out to avoid
            // rounding.
            EXPECT_GE(got, std::max(left / share / 2, 1));
            EXPECT_LE(2 * got * share, 3 * left);
            left -= got;
        }
        // The bounds alone would let the last share leave something over; this makes sure that the
        // shares add up to the whole envelope.
        EXPECT_EQ(left, 0);
    }
    EXPECT_EQ(linesOf(anna).back()->speaker, 0) << "by the system";
}

// Rewards for spent gems would otherwise pay an alliance for sending envelopes to and fro.
TEST(CrewLifeTest, WhatARedEnvelopeCostsIsNeverSpent)
{
    constexpr int envelope = 3201, chest = 4001, buy = 2;
    ServedPlayer anna("admiral", PlayerState::veteran);
    PlayerState& state = anna.state();
    for (auto [sid, isSpent] : { std::pair(envelope, false), { chest, true } }) {
        // Both values are noted before the purchase. The price is then read from the drop in gems,
        // so the test holds whatever the shop charges. For the chest, spent must rise by that
        // price; for the envelope it must not move.
        const std::int64_t gems = state.resources[PlayerState::Gems], spent = state.part<GemDaysState>().spent;
        anna.ask(ServerPort::shop, Block().b(buy).s(sid).buffer);
        ASSERT_EQ(anna.refusal, "");
        const std::int64_t price = gems - state.resources[PlayerState::Gems];
        EXPECT_GT(price, 0);
        EXPECT_EQ(state.part<GemDaysState>().spent - spent, isSpent ? price : 0) << sid;
    }
}

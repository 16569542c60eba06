/*
 * Checks which names the server accepts for players and alliances, how it finds somebody by name,
 * and what else changes along with a name. Guests share one World and send their orders through
 * the ports for renaming and for alliances; ask() returns the refusal, which the tests compare.
 * renamed() serves nearly all of them. Results are then read from the realm, the alliance's notes
 * or the mailboxes.
 */
#include "common/ItemSid.h"
#include "common/ServerPort.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceActs.h"
#include "server/mail/MailboxState.h"
#include "stage/Block.h"
#include "stage/ServerGuest.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

std::string renamed(ServerGuest& guest, const std::string& name)
{
    // Puts the papers back before each attempt, so that a refusal is about the name and not about
    // a lack of them.
    guest.player().props[ItemSid::commandersPapers] = 1;
    return guest.ask(ServerPort::rename, Block().b(1).t(name).buffer.unread());
}

} // namespace

TEST(NamesTest, TheyCanBeReadAndToldApart)
{
    constexpr const char *unreadable = "name_unreadable", *taken = "role_name_taken", *forGuests = "name_for_guests", *fine = "";
    World world;
    // The other guests are here to occupy their names. Zoë's is written with one composed letter,
    // while the table tries it with a separate diaeresis.
    ServerGuest anna(world), gull(world, "Gull"), wave(world, "Волна"), zoe(world, "Zoë");
    const std::pair<const char*, const char*> names[] {
        // These names break lines, can't be seen, or turn round the sentence in which they stand.
        { "Bob\nCarl", unreadable },
        { "Bob\\nCarl", unreadable },
        { "Bob\u2028Carl", unreadable },
        { "\x1b[2J", unreadable },
        { "\u009B2J", unreadable },
        { "Bob\x7f", unreadable },
        { "\u200B\u00AD", unreadable },
        { " \u3000\u3164", unreadable },
        { "  ", unreadable },
        { "Bob\u202E", unreadable },
        { "\u2066Bob", unreadable },
        // The game's own texts would take these for a link, a line break, a plural or a player.
        { "http://a.bc/#", unreadable },
        { "Team#ninety", unreadable },
        { "Gull(s)", unreadable },
        { "[@#$]", unreadable },
        // These names look like somebody else's.
        { "gULL", taken },
        { "Gu\u200Bll\u00AD", taken },
        { "Gull\u2800", taken },
        { "Gull\U000E0100", taken },
        { " Gull", taken },
        { "Ｇｕｌｌ", taken },
        { "ВОЛНА", taken },
        { "Zoe\u0308", taken },
        { "HeadQuarters", taken },
        { "Head\u200Dquarters", taken },
        { "All Members", taken },
        { "Harbour Watch", taken },
        // Later guests will have these names.
        { "guest1003", forGuests },
        { "Guest\u200B7", forGuests },
        // These names are too long, empty, or the player's own. He may change its capitals.
        { "Bobby from the cape", "name_too_long" },
        { "", "name cannot empty" },
        { "anna", "name_unchanged" },
        { "ANNA", fine },
        // These names only look strange.
        { "Zoe", fine },
        { "Guest", fine },
        { "Guest 7", fine },
        { "Guest7th", fine },
        { "علی\u200Cرضا", fine },
        { "क्\u200Dष", fine },
        { "👨\u200D👩\u200D👧", fine },
        { "🇩🇪", fine },
        { "❤\uFE0F", fine },
        { "Ærøskøbing", fine },
        { "김철수", fine },
        { "Team #9 (sea)", fine },
    };
    // The order of the table counts, since an accepted name really becomes Anna's. All names
    // before "anna" must be refused, or that line would no longer meet her own name. After "ANNA"
    // each accepted name replaces the one before.
    for (const auto& [name, refusal] : names) {
        EXPECT_EQ(renamed(anna, name), refusal) << name;
        // Compares pointers and not texts. That works because the table's entries copy the pointer
        // `unreadable` itself; an entry with the same text written out might not match.
        if (refusal == unreadable) {
            // An alliance can't be founded under such a name either.
            EXPECT_EQ(anna.ask(ServerPort::alliance, Block().b(1).t(name).s(1, 1, 1).buffer.unread()), unreadable) << name;
        }
    }
    // Finds the player although the case differs, and not just in Latin letters.
    EXPECT_EQ(world.realms[0]->find("волна"), &wave.player());
}

TEST(NamesTest, AnAlliancesNameIsTakenInWhateverLetters)
{
    World world;
    ServerGuest anna(world), bob(world, "bob");
    auto ask = [](ServerGuest& guest, const Block& request) { return guest.ask(ServerPort::alliance, request.buffer.unread()); };
    EXPECT_EQ(ask(anna, Block().b(1).t("Морская волна").s(1, 1, 1)), "");
    EXPECT_EQ(ask(bob, Block().b(1).t("МОРСКАЯ ВОЛНА").s(1, 1, 1)), "alliance_name_taken");
    // A part of the name is enough, and its capitals don't matter: "ВОЛ" stands in "волна".
    EXPECT_EQ(ask(bob, Block().b(3).t("ВОЛ")), "");
    EXPECT_EQ(bob.reply.readByte(), 1);
    EXPECT_EQ(ask(bob, Block().b(4).t("ВОЛ")), "");
    // Once the invisible sign is ignored, nothing is left to look for. An empty text occurs in
    // every name, so without this rule the request would hit some alliance by chance.
    EXPECT_EQ(ask(bob, Block().b(4).t("\u200B")), "alliance_gone");
}

TEST(NamesTest, WhoHasANameNowIsMeantBeforeWhoHadIt)
{
    World world;
    ServerGuest anna(world, "wave"), bob(world, "bob");
    const RealmState& realm = *world.realms[0];
    ASSERT_EQ(renamed(anna, "Breeze"), "");
    // As long as nobody else takes it, the old name still leads to Anna, so whoever knows her by
    // it can reach her.
    EXPECT_EQ(realm.find("wave"), &anna.player());
    // A former name is not reserved. Bob may take it, and from then on it means him.
    ASSERT_EQ(renamed(bob, "Wave"), "");
    EXPECT_EQ(realm.find("wave"), &bob.player());
}

TEST(NamesTest, APortThatAnAllianceHasNotedFollowsItsOwner)
{
    World world;
    ServerGuest anna(world);
    std::vector<BookmarkState>& notes = found(*world.realms[0], { .name = "Gulls" }, anna.player().clock).notes;
    // The first note marks Anna's port under her old name. The second has a text of its own, which
    // a rename must leave alone.
    notes = { { anna.player().cell, "anna" }, { 7, "The quiet bay" } };
    ASSERT_EQ(renamed(anna, "Breeze"), "");
    EXPECT_EQ(notes[0].name, "Breeze");
    EXPECT_EQ(notes[1].name, "The quiet bay");
}

// Some players called themselves "Headquarters" or "all members" before the server refused these names. When
// they take other names, letters from headquarters keep their sender.
TEST(NamesTest, LettersFromHeadquartersNeverBearAPlayersName)
{
    World world;
    ServerGuest anna(world), bob(world, "Headquarters"), carl(world, "all members");
    mailsOf(anna.player()) = { { .sender = "Headquarters" }, { .sender = "Anna", .receiver = "all members" } };
    // Both letters name the same sender, but the first came from headquarters and the second from
    // Bob. Only isSent tells them apart, so the rename has to look at it.
    mailsOf(bob.player()) = { { .sender = "Headquarters" }, { .sender = "Headquarters", .receiver = "Anna", .isSent = true } };
    ASSERT_EQ(renamed(bob, "Bob"), "");
    ASSERT_EQ(renamed(carl, "Carl"), "");
    EXPECT_EQ(mailsOf(anna.player())[0].sender, "Headquarters");
    // Carl was called like this, too, but here the words mean the whole alliance and must stay
    // when he changes his name.
    EXPECT_EQ(mailsOf(anna.player())[1].receiver, "all members");
    EXPECT_EQ(mailsOf(bob.player())[0].sender, "Headquarters");
    EXPECT_EQ(mailsOf(bob.player())[1].sender, "Bob") << "or his game would miss what he has sent";
}

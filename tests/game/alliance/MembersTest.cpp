/*
 * Sends alliance orders from several players to a practice server and checks what the players'
 * games and the server know afterwards. In the long test, a step is an order followed by a
 * comparison: the text that a running game gives of its alliance must equal the text after a fresh
 * load, so a message that leaves a game behind shows up as a difference. Steps build on each
 * other, since members, names and ranks carry over. Shorter tests look at mails, skill bonuses,
 * the price of donations and a declined war, and some change the server's state directly where an
 * order would only be a detour.
 */
#include "common/ServerPort.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/BookMark.h"
#include "server/alliancebattle/Wars.h"
#include "server/mail/MailboxState.h"
#include "stage/CommandersStage.h"

#include <gmock/gmock.h>

#include <sstream>

namespace {

// Writes down all that the game knows of the alliance.
std::string allianceInGame()
{
    std::ostringstream text;
    // A player without an alliance still gets a text, made of his notes and his invitation mark.
    // So the comparison also covers those who have not joined yet or have left.
    if (const auto* alliance = Alliance::own()) {
        text << alliance->getName() << '/' << alliance->getLeaderName() << '/' << alliance->getInfo() << '/' << alliance->getNotice()
             << "\npower " << alliance->getPower() << "\nlevel " << alliance->getLevel() << ' ' << alliance->getExp() << "\nbanner "
             << alliance->getBanner().pictureSid << ' ' << alliance->getFreeCount() << "\nrules " << alliance->getJoinRules().isAutomatic
             << alliance->getJoinRules().level;
        for (const auto& member : alliance->getMemberArray())
            text << "\nmember " << member->getMemberName() << ' ' << member->getLevel() << ' ' << member->getPower() << ' '
                 << member->getMilitaryRank() << ' ' << member->getLoginTime() << ' ' << member->getDailyDonateValue() << ' '
                 << member->getDonateValue();
        for (const auto& request : alliance->getRequestArray())
            text << "\nrequest " << request->getName() << ' ' << request->getLevel() << ' ' << request->getPower();
        for (const auto& skill : alliance->getSkillArray())
            text << "\nskill " << skill->getSid() << ' ' << skill->getLevel() << ' ' << skill->getExp();
        for (int kind = 0; kind < 5; ++kind)
            text << "\ndonated " << alliance->getDonateCount(kind);
        for (const auto& enemy : alliance->getEnemyArray())
            text << "\nenemy " << enemy->getName() << ' ' << enemy->getBanner().pictureSid;
        for (const auto& war : alliance->getBattleListForAlliance())
            text << "\nwar " << war->getAllianceName() << ' ' << war->getBanner().pictureSid << ' ' << war->getType();
        // The constness is cast away to call an accessor that a const alliance does not offer. The
        // envelopes are then merely read, through a const reference.
        const PaychecksManager& envelopes = const_cast<Alliance*>(alliance)->getPaychecksManager();
        text << "\nenvelopes " << envelopes.getRecords().size() << ' ' << envelopes.getNum() << ' ' << envelopes.getCanGet();
        text << "\ndoubled " << const_cast<Alliance*>(alliance)->getDoubleDonation().isOpen();
        text << "\npoints " << Global::player->getDonateUpPoint();
    }
    for (const auto& note : Global::player->getAllianBookMarkArray())
        text << "\nnote " << note->getIndex() << ' ' << note->getName();
    text << "\ninvited " << Global::player->getIsInvitedByAlliance();
    return text.str();
}

// Adds to the stage a default port for alliance orders and the comparison that the long test makes
// after its steps.
class MembersTest : public CommandersStage {
protected:
    bool order(const Who& who, Block& request, int serverPort = ServerPort::alliance)
    {
        return CommandersStage::order(who, request, serverPort);
    }
    // Compares what each player's game knows with what it knows after a new login.
    void compare(const char* step)
    {
        // The old text has to be taken before load, because load puts the newly read game into
        // Global::player. The new game is not stored in commander->game, so the next step goes on
        // with the game that has lived on messages alone, and an error that one step leaves behind
        // is still there to be found later.
        for (const auto& commander : commanders) {
            Global::player = commander->game;
            std::string before = allianceInGame();
            load(commander);
            EXPECT_EQ(before, allianceInGame()) << commander->state->name << " after " << step;
        }
        deliver();
    }
};

} // namespace

// One long story, in which the order of the steps matters: Boris has to be accepted before he is
// promoted, and the alliance is called Gulls until it is renamed Terns.
TEST_F(MembersTest, AllSeeTheSameAsAfterANewLogin)
{
    auto anna = logIn("Anna"), boris = logIn("Boris"), carl = logIn("Carl"), dora = logIn("Dora");
    struct Step {
        const char* name;
        std::shared_ptr<ServedCommander> who;
        // Refers to a temporary Block that lives until the end of the full expression, which here
        // contains the whole call of play. A Step that is kept for longer would be left with a
        // dangling reference.
        Block& request;
        int serverPort = ServerPort::alliance;
    };
    // Uses expectations that do not abort, so a failed step is reported under its name and the
    // story goes on.
    auto play = [this](const Step& step) {
        EXPECT_TRUE(order(step.who, step.request, step.serverPort)) << step.name;
        compare(step.name);
    };
    // The first value of a request picks the order, and the step's name tells which one it is: 1
    // founds, 5 applies, 12 accepts, 17 refuses.
    play({ "founding", anna, Block().b(1).t("Gulls").s(52101, 52201, 52001) });
    play({ "a rival", dora, Block().b(1).t("Sharks").s(52102, 52202, 52002) });
    play({ "applying", boris, Block().b(5).t("Gulls") });
    play({ "applying, too", carl, Block().b(5).t("Gulls") });
    // Carl is not a member yet, but the list of requests shows his level, so Anna's game has to
    // hear of his growth too.
    ++carl->state->level;
    tellAll(carl);
    load(carl);
    // Carl's own game is replaced by the loaded one, since this step is about what the others are
    // told.
    carl->game = Global::player;
    compare("the growth of who has asked");
    play({ "accepting", anna, Block().b(12).t("Boris") });
    play({ "refusing", anna, Block().b(17).t("Carl") });
    // The last value is the new rank: 1 here, and 2 further down, where the alliance is handed
    // over. The invitation, the notice and the rules that Boris sends come after this promotion.
    play({ "promoting", anna, Block().b(16).t("Boris").b(1) });
    play({ "inviting", boris, Block().b(20).t("Carl") });
    play({ "accepting the invitation", carl, Block().b(22).t("Gulls") });
    play({ "a notice", boris, Block().b(10).t("Fly!").t("At eight") });
    ++boris->state->level;
    ++boris->state->buildings[0].level; // raises Boris's power
    tellAll(boris);
    load(boris); // stands for the pushes that tell Boris's game of his own growth
    boris->game = Global::player;
    compare("a member's growth");
    auto fay = logIn("Fay");
    play({ "applying late", fay, Block().b(5).t("Gulls") });
    // An invitation meets Fay's waiting request, and that is enough to make her a member. She
    // sends no order 22, as Carl had to when he was invited without having asked.
    play({ "inviting who has asked", boris, Block().b(20).t("Fay") });
    EXPECT_EQ(world.realms[0]->part<practice::AlliancesState>().nameOf(fay->state->id), "Gulls");
    auto erik = logIn("Erik");
    play({ "waiting", erik, Block().b(5).t("Gulls") });
    // New rules also reach back to requests that are already waiting: Erik gets in without an
    // order 12 from anybody.
    play({ "rules", boris, Block().b(26, 1).s(5).i(0).b(1, 0) });
    EXPECT_EQ(world.realms[0]->part<practice::AlliancesState>().nameOf(erik->state->id), "Gulls") << "nobody has to accept him any more";
    play({ "doubling", boris, Block().b(41) });
    play({ "a donation", carl, Block().b(18).s(0).b(4, 0) });
    play({ "one of each to a skill", anna, Block().b(40).s(3001).b(0) });
    play({ "a banner", anna, Block().b(28).s(52103, 52203, 52003) });
    play({ "an enemy", anna, Block().b(24).t("Sharks") });
    // Anna gets gems just before the declaration, so that what the earlier steps have used up
    // cannot make it fail.
    anna->state->resources[practice::PlayerState::Gems] += 500;
    play({ "a war", anna, Block().b(29).t("Sharks") });
    play({ "the enemy's banner", dora, Block().b(28).s(52104, 52204, 52004) });
    // The request names the prop 3201, so Boris has to own one first.
    boris->state->addProp(3201, 1);
    play({ "red envelopes", boris, Block().b(31).s(3201).b(5) });
    EXPECT_EQ(mailsOf(*carl->state).back().title, "A red envelope");
    play({ "a share", carl, Block().b(32) });
    // Orders at port 1010 have numbers of their own: 26 sets a note here, while the same 26 at the
    // alliance port changes the rules.
    play({ "a note", boris, Block().b(26).i(1234).t("Bay").b(2), 1010 });
    play({ "another note", boris, Block().b(26).i(5678).t("Cape").b(1), 1010 });
    play({ "changed notes", boris, Block().b(27, 1).i(5678).b(1, 0, 3).t("Point"), 1010 });
    std::vector<std::string> noted;
    // The log has its newest entry at the front, so the change comes first and the oldest note
    // last. Its text "3,Cape,5678,Point" holds the new kind 3, the old name, the place and the new
    // name.
    for (const auto& event : world.realms[0]->part<practice::AlliancesState>().of(boris->state->id)->log)
        if (event.type == 134 || event.type == 135)
            noted.push_back(event.info);
    EXPECT_THAT(noted, testing::ElementsAre("3,Cape,5678,Point", "Cape,5678", "Bay,1234"));
    anna->state->addProp(901, 1);
    play({ "a new name", anna, Block().b(2).t("Terns"), 1029 });
    // The war is ended directly on the realm and not by an order. The next step's comparison is
    // the first one that sees the games without it.
    practice::giveUpWars(*world.realms[0], *world.realms[0]->part<practice::AlliancesState>().of(dora->state->id), anna->state->clock);
    carl->state->addProp(900, 1);
    // From here on, requests have to call him Carlo, as the removal below does, though the
    // variable is still carl.
    play({ "a member's new name", carl, Block().b(1).t("Carlo"), 1029 });
    play({ "handing over", anna, Block().b(16).t("Boris").b(2) });
    // Carl holds no office, so his order to remove Anna must be refused. It goes past play, which
    // expects success.
    EXPECT_FALSE(order(carl, Block().b(15).t("Anna")));
    play({ "quitting", anna, Block().b(7) });
    play({ "removing", boris, Block().b(15).t("Carlo") });
    // The automatic rules set above still hold, so Carl is a member at once. The newest log entry
    // then names no player as the one who accepted him.
    play({ "coming back", carl, Block().b(5).t("Terns") });
    EXPECT_EQ(world.realms[0]->part<practice::AlliancesState>().of(carl->state->id)->log.front().player, "") << "nobody had to accept him";
    play({ "dissolving", boris, Block().b(8) });
    for (const auto& commander : { anna, boris, carl })
        EXPECT_EQ(world.realms[0]->part<practice::AlliancesState>().of(commander->state->id), nullptr);
}

// A removed member gets a mail if he has no session, and none if he is online.
TEST_F(MembersTest, WhoIsRemovedWhileHeIsAwayFindsAMail)
{
    auto anna = logIn("Anna");
    auto boris = logIn("Boris");
    auto carl = logIn("Carl");
    ASSERT_TRUE(order(anna, Block().b(1).t("Gulls").s(52101, 52201, 52001)));
    practice::AllianceState* gulls = world.realms[0]->part<practice::AlliancesState>().of(anna->state->id);
    // Both are put straight into the server's list of members, which spares the test the requests
    // and their acceptance.
    for (const auto& member : { boris, carl })
        gulls->members.push_back({ .id = member->state->id });
    // Without a session, Boris counts as away, while Carl stays online for comparison. Carl's
    // mails are counted beforehand, because he may have some from his login.
    boris->account->session.reset();
    std::size_t mails = mailsOf(*carl->state).size();
    ASSERT_TRUE(order(anna, Block().b(15).t("Boris")));
    ASSERT_TRUE(order(anna, Block().b(15).t("Carl")));
    EXPECT_THAT(mailsOf(*boris->state).back().text, testing::HasSubstr("Anna has removed you from the alliance Gulls"));
    EXPECT_EQ(mailsOf(*carl->state).size(), mails) << "he is told at once";
}

// Boris leaves after asking, and the later decisions have to reach him by mail.
TEST_F(MembersTest, WhoAsksAndSailsAwayReadsWhatHasBecomeOfIt)
{
    auto anna = logIn("Anna"), boris = logIn("Boris"), carl = logIn("Carl");
    ASSERT_TRUE(order(anna, Block().b(1).t("Gulls").s(52101, 52201, 52001)));
    for (const auto& applicant : { boris, carl })
        ASSERT_TRUE(order(applicant, Block().b(5).t("Gulls")));
    boris->account->session.reset();
    struct Step {
        // Held by value, because the array outlives the expressions that build its requests.
        Block request;
        const std::shared_ptr<ServedCommander>& reader;
        const char* title;
    };
    // The order counts: Boris must be a member before he gets an office, and dissolving comes last
    // because it ends the alliance that the other orders need.
    Step steps[] = {
        { Block().b(12).t("Boris"), boris, "Welcome to Gulls" },
        { Block().b(16).t("Boris").b(1), boris, "Your office in Gulls" },
        { Block().b(17).t("Carl"), carl, "No place in Gulls" }, // refuses Carl, who is online and gets the mail all the same
        { Block().b(8), boris, "Gulls is no more" },
    };
    for (Step& step : steps) {
        ASSERT_TRUE(order(anna, step.request)) << step.title;
        EXPECT_EQ(mailsOf(*step.reader->state).back().title, step.title);
    }
}

// A skill of the alliance has to raise the percentage that the game shows and the bonus that the
// server counts by the same amount.
TEST_F(MembersTest, SkillsOfTheAllianceHelpOnBothSides)
{
    constexpr int metalOutput = 201, outputSkill = 3006;
    auto anna = logIn("Anna");
    // Gives the game's value first and the server's second. The first call is the baseline, so the
    // test does not depend on what Anna has from elsewhere.
    auto helps = [&] {
        Global::player = anna->game;
        return std::pair(anna->game->getAttrAdjustment()->getPercent(metalOutput), anna->state->bonus(metalOutput));
    };
    auto [shown, counted] = helps();
    ASSERT_TRUE(order(anna, Block().b(1).t("Gulls").s(52101, 52201, 52001)));
    // The level is set behind the game's back and no message tells of it, so Anna's game has to be
    // loaded anew. Level 4 is then worth 4 percent on both sides.
    world.realms[0]->part<practice::AlliancesState>().of(anna->state->id)->skills[outputSkill] = { .level = 4 };
    load(anna);
    anna->game = Global::player;
    EXPECT_EQ(helps(), std::pair(shown + 4, counted + 4));
    ASSERT_TRUE(order(anna, Block().b(8)));
    // No load comes before this check: the game has to drop the bonus by itself when the alliance
    // is dissolved.
    EXPECT_EQ(helps(), std::pair(shown, counted));
}

// The first part compares the price taken with the price shown, without and with doubling. The
// second gives until the server refuses.
TEST_F(MembersTest, DonationsCostWhatIsShownUntilTheDayIsFull)
{
    auto anna = logIn("Anna");
    ASSERT_TRUE(order(anna, Block().b(1).t("Gulls").s(52101, 52201, 52001)));
    for (int doubled = 0; doubled <= 1; ++doubled) {
        if (doubled) {
            ASSERT_TRUE(order(anna, Block().b(41)));
            // Sets the server and the game back to the first step of the day together. If one of
            // them were left out, the price shown and the price taken would belong to different
            // steps.
            anna->state->part<practice::DonorState>().steps = {};
            Alliance::own()->setDonateCount(0, 0);
        }
        const Donate* step = Alliance::getDonateData(0, 0);
        std::int64_t& metal = anna->state->resources[practice::PlayerState::Metal];
        // A known amount makes the price readable as a difference: with 1'000'000 before and
        // 999'000 after, 1'000 has been taken.
        metal = 1'000'000;
        ASSERT_TRUE(order(anna, Block().b(18).s(0).b(0, 0)));
        Global::player = anna->game;
        EXPECT_EQ(1'000'000 - metal, step->amount * Alliance::own()->getDoubleDonation().getFactor());
    }
    for (auto& resource : anna->state->resources)
        resource = 1'000'000;
    // The refusal of an order ends the loop. With a million of each resource, it should be the
    // full day that stops Anna and not poverty, and the null prices below confirm that no kind has
    // a step left.
    while (order(anna, Block().b(40).s(0).b(0)))
        compare("one of each");
    // compare leaves the newly loaded game in Global::player. The checks are meant for the game
    // that has followed all the donations.
    Global::player = anna->game;
    for (int kind = 0; kind < 5; ++kind)
        EXPECT_EQ(Alliance::getDonateData(Alliance::own()->getDonateCount(kind), kind), nullptr);
    EXPECT_GT(Alliance::own()->getLevel(), 1);
}

// Deleting the mail that brings the declaration counts as a refusal: the war disappears and the
// other side gets a mail with rewards.
TEST_F(MembersTest, WhoThrowsADeclarationOfWarAwayDeclines)
{
    auto anna = logIn("Anna"), boris = logIn("Boris");
    EXPECT_TRUE(order(anna, Block().b(1).t("Gulls").s(52101, 52201, 52001)));
    EXPECT_TRUE(order(boris, Block().b(1).t("Terns").s(52101, 52201, 52001)));
    practice::RealmState& realm = *world.realms[0];
    practice::declareWar(realm, *realm.part<practice::AlliancesState>().of(boris->state->id),
        *realm.part<practice::AlliancesState>().of(anna->state->id), anna->state->clock);
    // Has to stop the test if it fails, because back() on an empty list is undefined.
    ASSERT_FALSE(mailsOf(*anna->state).empty());
    EXPECT_TRUE(order(anna, Block().b(1).b(1).i(mailsOf(*anna->state).back().id), 1012));
    EXPECT_TRUE(realm.part<practice::AllianceBattlesState>().wars.empty());
    EXPECT_FALSE(mailsOf(*boris->state).back().rewards.empty()) << "his gems";
}

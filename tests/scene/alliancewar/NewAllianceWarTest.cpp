/*
 * Follows the war between alliances from the enrolment through matching and fighting to the next
 * enrolment, while the tests move the time forward. passSomeTime() advances the client's clock and
 * the server's realm together and fetches the news, and passUntil() repeats this until a stage is
 * reached. The first test sends raw requests and reads the replies byte by byte, the second works
 * through the open screens. Both log in anew after the fight and expect to find the war as it was.
 */
#include "client/ClientHelpers.h"
#include "common/AllianceLimits.h"
#include "common/ServerPort.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/alliancewar/Player_AllianceWar.h"
#include "game/chat/MessagePort.h"
#include "game/core/Openable.h"
#include "game/mail/Email.h"
#include "game/mail/EmailHandler.h"
#include "scene/chat/MessageLinks.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliancewar/Hegemony.h"
#include "server/alliancewar/WarChest.h"
#include "stage/AskAndLeave.h"
#include "stage/PlayerStage.h"

using namespace engine;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

NewAllianceWarManager& war() { return NewAllianceWarManager::getInstance(); }

// What the game knows of the war. A new login must not change it.
std::string shown()
{
    // Puts the stage, the round, the players left on both sides and each fight into one string, so
    // a single comparison covers them all and a failure prints both states.
    std::string fights;
    for (const auto& fight : war().theFightShowDataArray)
        fights += " " + fight->getName_my() + (fight->getIsWin() ? " beats " : " loses to ") + fight->getName_enemy();
    return "stage " + std::to_string(war().getNewAllianceWarStage()) + ", round " + std::to_string(war().getAllianceWarRounds()) + ", "
        + std::to_string(war().getRemainingPlayerNum()) + " against " + std::to_string(war().theEnemyAlliance.getRemainingPlayerNum())
        + (war().isMyAllianceWin ? ", winning" : "") + fights;
}

// Sends requests that only the war's screens send otherwise, and keeps the answer.
class Question : public Object, public DataAccessCallBack_ {
public:
    void ask(int serverPort, client::IoBuffer payload) { access(serverPort, payload, 0); }
    // Without a reply, isAnswered is false and the old buffer stays. A reply is copied, because
    // the tests read it after the event is over.
    void action(client::ActionEvent& event) override
    {
        isAnswered = event.reply() != nullptr;
        if (isAnswered)
            reply = *event.reply();
    }

    bool isAnswered = false;
    client::IoBuffer reply;
};

class NewAllianceWarTest : public PlayerStage {
protected:
    NewAllianceWarTest()
    {
        game.server.addAccount("admiral", "admiral", { "Admiral Practice" }, practice::PlayerState::veteran);
        logIn("admiral");
        // Both tests enrol the alliance, and they start from a chest that holds exactly
        // hegemonyMaterial.
        game.server.edit("admiral", [](practice::PlayerState& state) {
            chestOf(*state.realm, *state.realm->part<practice::AlliancesState>().of(state.id)).material = AllianceLimits::hegemonyMaterial;
        });
        hearNews();
    }
    void passUntil(int stage)
    {
        constexpr int step = 3; // seconds; with longer steps, a short stage of the war would be nearly over
        // Gives up after 300 steps, which is 900 seconds of game time, so a stage that never comes
        // makes the test fail instead of hang. The ASSERT_EQ leaves only this helper, and the
        // calling test goes on.
        for (int i = 0; i < 300 && war().getNewAllianceWarStage() != stage; ++i)
            passSomeTime(step);
        ASSERT_EQ(war().getNewAllianceWarStage(), stage);
    }
    // Each letter of the format gives the width of the number at the same place: b for a byte, s
    // for a short, anything else for an int. The format must be at least as long as the list, and
    // the list must not be empty, since its first number names the request in a failure.
    // EXPECT_TRUE is used because ASSERT_TRUE can't stand in a function that returns a value.
    Ref<Question> ask(const std::string& format, const std::vector<int>& numbers)
    {
        client::IoBuffer payload;
        for (std::size_t i = 0; i < numbers.size(); ++i)
            if (format[i] == 'b')
                payload.writeByte(numbers[i]);
            else if (format[i] == 's')
                payload.writeShort(numbers[i]);
            else
                payload.writeInt(numbers[i]);
        auto question = make<Question>();
        question->ask(ServerPort::newAllianceWar, payload);
        hearNews();
        EXPECT_TRUE(question->isAnswered) << numbers[0];
        return question;
    }
    void passSomeTime(int seconds = 15)
    {
        // The client's clock goes first, because the realm is then advanced to the client's
        // current time. In the other order the server would lag behind by one step.
        client::advanceClock(seconds * 1000LL);
        game.server.edit("admiral", [](practice::PlayerState& state) { state.realm->advance(client::currentTimeSeconds()); });
        for (int i = 0; i < 3; ++i) // pushes come after an answer, and then the game asks for the rest
            hearNews();
    }
};

} // namespace

TEST_F(NewAllianceWarTest, AnOfficerEnrolsAndTheWarIsRightThroughoutAlsoAfterACutLine)
{
    openScreen("NewAllianceWarScene");
    hearNews();
    NewAllianceWarManager::enrollAllianceWar();
    hearNews();
    ASSERT_TRUE(war().getenrollStage());
    constexpr int ships = 40, lastPlace = 5;
    int sid = 0;
    // Takes the first kind of ship that the player owns, so the request names one he has.
    game.server.edit("admiral", [&sid](practice::PlayerState& state) { sid = state.ships.begin()->first; });
    // Enrols the player with 40 ships of that kind in place 5. The team's reply has to show the
    // same number in the same place further down.
    ask("bbssb", { 4, 1, sid, ships, lastPlace });
    hearNews();
    EXPECT_EQ(war().getEnrollPlayerNum(), 1);

    passUntil(NewAllianceWarManager::Fighting);
    while (!war().isDecided())
        passSomeTime();
    ASSERT_EQ(war().theFightShowDataArray.size(), 1u);
    EXPECT_EQ(war().theFightShowDataArray[0]->getName_my(), "Admiral Practice");
    // No more time is passed before this is compared with the state after the login, so the clock
    // can't be the reason for a difference.
    std::string before = shown();

    Ref<Question> team = ask("bi", { 5, war().getMyAllianceId() });
    EXPECT_EQ(team->reply.readInt(), war().getMyAllianceId());
    ASSERT_EQ(team->reply.readUnsignedByte(), 1);
    Player_AllianceWar fighter;
    // Both calls read on in the same buffer, so their order has to match the order of the bytes. A
    // length of 0 afterwards shows that nothing was left over or skipped.
    fighter.bytesRead(&team->reply);
    fighter.bytesReadFleetAndOfficer(&team->reply);
    EXPECT_EQ(team->reply.length(), 0);
    EXPECT_EQ(fighter.getTheFleetDic().at(lastPlace)->getNum(), ships);
    // The player is his alliance's only fighter, so he is dead exactly if the alliance has lost.
    EXPECT_EQ(fighter.getIsDead(), !war().isMyAllianceWin);

    // Refers to an entry of the war's live list and is used only before the new login, which fills
    // in the war's state again.
    const NewAllianceWar_fightShowData& fight = *war().theFightShowDataArray[0];
    // The alliance, the round and the fight's id identify the report. The line shared in the chat
    // has to carry the same three, so that others can open it.
    Ref<Question> details = ask("biii", { 8, war().getMyAllianceId(), 1, fight.getFightEmailId() });
    auto report = make<Email>();
    report->readNewAllianceWarFightDetail(&details->reply);
    EXPECT_EQ(details->reply.length(), 0);
    EXPECT_EQ(report->getFightResult(), fight.getIsWin());
    EXPECT_TRUE(report->getHasBattlePlayData());
    make<EmailHandler>()->shareReport(*report, true);
    hearNews();
    ASSERT_FALSE(MessagePort::getAllianceMessageArray().empty());
    // Holds its own reference, so the message stays alive whatever happens to the chat's list.
    const Ref<Message> line = MessagePort::getAllianceMessageArray().back();
    EXPECT_EQ(
        std::tuple(line->emailId, line->rounds, line->crossAllianceId), std::tuple(fight.getFightEmailId(), 1, war().getMyAllianceId()));
    open("MessageScene");
    // The answer arrives when the player has already left the chat, so no report may open any
    // more. "Officers" is a text of that report.
    askAndLeave(game.server, [&line] { MessageLinks::open(line); });
    settle();
    EXPECT_THAT(texts(), Not(Contains("Officers"))) << "he has left the chat";

    logInAnew();
    hearNews();
    EXPECT_EQ(shown(), before);
    make<NewAllianceWarHandle>()->getRankData();
    hearNews();
    ASSERT_EQ(war().theRankArray1.size(), 1u);
    // One war has been decided, so the ranking counts one win or none.
    EXPECT_EQ(war().theRankArray1[0]->getWinNum(), war().isMyAllianceWin ? 1 : 0);
    passUntil(NewAllianceWarManager::Finished);
    passUntil(NewAllianceWarManager::Enrolment);
    EXPECT_FALSE(war().getenrollStage());
}

TEST_F(NewAllianceWarTest, OpenScreensFollowTheWarFromTheEnrolmentToTheNextOne)
{
    hearNews();
    EXPECT_EQ(war().getNewAllianceWarStage(), NewAllianceWarManager::Unknown) << "nobody looks at it yet";
    openScreen("NewAllianceWarScene");
    hearNews();
    settle();
    choose("Enrol");
    ASSERT_TRUE(waitFor("Join in"));
    choose("Join in");
    choose("Strongest");
    choose("Save");
    choose("Fight");
    ASSERT_TRUE(runUntil([] { return war().getPlayerEnrollStage(); }));
    settle(3);
    EXPECT_THAT(texts(), Contains("ready to fight"));
    EXPECT_THAT(texts(), Not(Contains("Save"))) << "the fleet's popup has closed";

    // No enemy is known during the matching, so the button only gives a message. In the next stage
    // the same button opens the list.
    passUntil(NewAllianceWarManager::Matching);
    tapOn("Fighters"); // the button on the enemy's side
    EXPECT_TRUE(waitFor("Your enemy isn't known yet."));
    passUntil(NewAllianceWarManager::Fighting);
    choose("Fighters");
    ASSERT_TRUE(waitFor("3 fighters"));
    settle();
    pressBack();
    // This view stays open through the fights and the new login, so the checks below also show
    // that it keeps up with the war.
    choose("Rounds");
    EXPECT_THAT(texts(), Contains(HasSubstr("The fleets are on their way")));
    while (!war().isDecided())
        passSomeTime();
    settle();
    // With a single own fighter, one is unbeaten after a victory and none after a defeat. The text
    // is chosen before the login, so the check after it compares with the earlier result.
    const char* sunk = war().isMyAllianceWin ? "Unbeaten: 1" : "Unbeaten: 0";
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "Fight 1", "Report", "Result", sunk }));
    logInAnew();
    hearNews();
    settle(3);
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "Fight 1", "Report", "Result", sunk })) << "after a new login";

    choose("Report");
    ASSERT_TRUE(waitFor("Officers"));
    settle();
    EXPECT_THAT(texts(), Contains(war().isMyAllianceWin ? "Result: won" : "Result: lost"));
    pressBack();
    choose("Rankings");
    ASSERT_TRUE(waitFor("Ships sunk"));
    // The rankings are still open when the next war's enrolment begins, and they have to give way
    // to the button for enrolling.
    passUntil(NewAllianceWarManager::Enrolment);
    settle(2);
    EXPECT_THAT(texts(), Not(Contains("Rankings")));
    EXPECT_THAT(texts(), Contains("Enrol"));
}

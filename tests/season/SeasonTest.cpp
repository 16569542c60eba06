#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "engine/base/Format.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "sample/role/Player.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/boss/LeviathanState.h"
#include "server/officers/OfficersState.h"
#include "stage/Belongings.h"
#include "stage/SayingsOfWar.h"
#include "stage/SecondGame.h"
#include "stage/WholeGame.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>

using War = NewAllianceWarManager;

namespace {

// A newcomer who is strong enough for all that alliances do
practice::PlayerState recruit(int now)
{
    practice::PlayerState player = practice::PlayerState::captain(now);
    player.past = practice::Past::Newcomer;
    return player;
}

// The belongings that only their owner changes, so that it doesn't matter which news his game has heard
Belongings goodsOf(Belongings all)
{
    constexpr const char* goods[] { "level", "gems", "honour coins", "prop ", "equipment ", "ship ", "officer ", "friend " };
    std::erase_if(all,
        [&](const auto& entry) { return std::ranges::none_of(goods, [&](const char* kind) { return entry.first.starts_with(kind); }); });
    return all;
}

// The folder where the server finds its players, with an old record of Olga's
struct Archive {
    Archive()
    {
        // Olga as the first server wrote her, before there were alliances, officers, friends and all the rest
        constexpr const char* olga = R"({ "lastRoleId": 1001, "accounts": { "olga": { "name": "olga", "secret": "%s",
            "isUnlocked": false, "chosen": [ 1001 ], "roles": [ { "realm": 0, "id": 1001, "name": "Olga", "isCreated": true,
            "level": 12, "exp": 40, "rank": 2, "reputationLevel": 3, "taskMark": 100, "head": 50001, "frame": 51001, "cell": 0,
            "fightScore": 2400, "prosperity": 400, "mostProsperity": 600, "reinforcementsAt": -1, "energy": 20, "buildQueues": 2,
            "resources": [ 9000, 9000, 9000, 9000, 9000, 1000, 0, 0, 0, 0, 0 ], "ships": { "10001": 40, "10002": 12 },
            "buildings": { "0": { "sid": 7, "level": 5 }, "1": { "sid": 5, "level": 4 }, "10": { "sid": 6, "level": 4 } },
            "props": { "2021": 5, "2041": 3 }, "tasks": [ { "sid": 40703, "isFinished": false, "have": 0, "want": 3 } ],
            "friends": [ { "id": 7, "name": "Sam", "head": 50001, "frame": 51001 } ], "clock": %d } ] } } })";
        constexpr int month = 30 * 24 * 3600;
        std::ofstream(players.path + "players.json")
            << engine::formatText(olga, client::md5("olga").c_str(), client::currentTimeSeconds() - month);
    }
    TemporaryFolder players;
};

int secondsToMidnight() { return practice::secondsToMidnight(client::currentTimeSeconds()); }

// Two days in the life of two players: Anna is new to it, and Ada leads an alliance at another device. What one does, the
// other sees; what they are promised, they get once. It breaks when two features no longer fit together.
class SeasonTest : Archive, public WholeGame {
protected:
    static constexpr engine::Point membersTab { 320, 866 };

    SeasonTest()
        : WholeGame(false, { .players = players.path })
    {
        constexpr int longEnough = 3600; // seconds that must be left before midnight when the test begins
        if (int left = secondsToMidnight(); left < longEnough)
            client::advanceClock(1000LL * left);
        game.server.addAccount("anna", "anna", { "Anna" }, recruit);
        game.server.addAccount("admiral", "admiral", { "Ada" }, practice::PlayerState::veteran);
        keepPlanesAway();
        logIn("anna");
        m_ada = std::make_unique<SecondGame>(game.server, "admiral");
    }

    // Planes that fly over the port would catch the test's taps.
    void keepPlanesAway()
    {
        for (const char* account : { "anna", "admiral" })
            game.server.edit(account, [](practice::PlayerState& state) { state.planes = 0; });
    }

    // Moves the clocks forward, without drawing the screens for all that time.
    void letTimePass()
    {
        constexpr int step = 5; // seconds; no request waits so long that the game gives it up
        for (int i = 0; i < 3; ++i) { // three times, since pushes that follow an answer make the game ask for more
            client::advanceClock(1000 * step);
            game.server.edit("anna", [](practice::PlayerState& anna) { anna.realm->advance(client::currentTimeSeconds()); });
            hearNews();
        }
    }

    void loseTheAnswer(const std::function<void()>& order, int serverPort)
    {
        LoginStage::loseTheAnswer(order, serverPort);
        choose("Confirm"); // closes the notice that no answer has come
        logInAnew(); // the clock may have leapt while the notice was shown
    }

    void bothKnowTheSame()
    {
        hearNews();
        ada().live(0.5f);
        EXPECT_EQ(differences(sharedOf(belongingsOf(*Global::player)), sharedOf(ada().belongings())), "");
    }

public:
    void annaJoinsTheAlliance();
    void theyDonate();
    void theyTalk();
    void theFirstSpyGoesOnPatrol();
    void annaGoesShopping();
    void annaTakesTheDaysGift();
    void theyBecomeFriends();
    void theFirstOfficerComesAboard();
    void theFirstLotIsDrawn();
    void theyBeatTheLeviathan();
    void theyFightAWarToItsEnd();
    void annaTakesHerPrize();
    void theNextDayComes();
    void annaPlaysOnHerPhone();
    void olgaComesBack();
    void adaLogsInAnew();

private:
    SecondGame& ada() { return *m_ada; }

    std::unique_ptr<SecondGame> m_ada;
};

void SeasonTest::annaJoinsTheAlliance()
{
    choose("Alliance");
    choose("Details");
    choose("Ask to join");
    choose("#close");

    ada().choose("Alliance");
    ada().press(membersTab);
    ada().choose("Requests");
    ada().choose("Accept");
    ada().expectText("Nobody asks to join right now.");
    ada().choose("#close");

    choose("Alliance");
    expectText("2/40"); // the alliance has two of 40 members
    choose("#close");
    bothKnowTheSame();
}

void SeasonTest::theyDonate()
{
    constexpr engine::Point firstDonation { 534, 640 };
    choose("Alliance");
    choose("Donations");
    press(firstDonation);
    choose("3K"); // Anna donates 3000 gold
    expectText("1/8900");
    pressBack();
    choose("#close");
    choose("#close");

    ada().choose("Alliance");
    ada().expectText("1/8900");
    ada().choose("#close");
    bothKnowTheSame();
}

// The main screen tells what was said last.
void SeasonTest::theyTalk()
{
    constexpr engine::Point textBox { 330, 42 }, sendButton { 598, 42 };
    choose("#chat");
    choose("Alliance");
    writeInto(textBox, "Where are the officers?");
    press(sendButton);
    choose("#close");
    ada().expectText("Where are the officers?");

    ada().choose("#chat");
    ada().choose("Alliance");
    ada().writeInto(textBox, "In the school.");
    ada().press(sendButton);
    ada().choose("#close");
    expectText("In the school.");
}

void SeasonTest::theFirstOfficerComesAboard()
{
    visit("#OfficerCollegeScene");
    followLessons();
    closeScreens();
    EXPECT_EQ(OfficerSystem::instance().getTheOfficersArray().size(), 1u);
}

// The answer to Anna's draw gets lost. She finds her prize after a new login, and only one.
void SeasonTest::theFirstLotIsDrawn()
{
    choose("@DailyLottoNode");
    choose("Draw");
    const Belongings before = belongingsOf(*Global::player);
    loseTheAnswer([this] { tapOn("#lotto_box"); }, ServerPort::player);
    const Belongings after = belongingsOf(*Global::player);
    EXPECT_NE(differences(before, after), "");
    choose("#close");
    compareWithServer();
}

void SeasonTest::theFirstSpyGoesOnPatrol()
{
    visit("#spyMainScene");
    followLessons();
    expectText("On patrol");
    closeScreens();
    compareWithServer();
}

// Anna pays the price that she was asked for, and pays it only once, although the server's answer gets lost.
void SeasonTest::annaGoesShopping()
{
    constexpr engine::Point firstPrice { 533, 657 };
    const std::string question = "Spend ";
    auto countItems = [] {
        std::int64_t items = 0;
        for (const auto& [name, count] : belongingsOf(*Global::player))
            items += name.starts_with("prop ") ? count : 0;
        return items;
    };
    choose("Items");
    choose("Market");
    choose("Materials");
    press(firstPrice);
    int price = 0;
    for (const std::string& text : texts())
        if (text.starts_with(question))
            price = std::stoi(text.substr(question.size()));
    EXPECT_GT(price, 0);
    const std::int64_t gems = Global::player->getGemNum(), items = countItems();
    loseTheAnswer([this] { tapOn("Buy"); }, ServerPort::shop);
    closeScreens();
    EXPECT_EQ(gems - Global::player->getGemNum(), price);
    EXPECT_EQ(countItems(), items + 1);
}

void SeasonTest::annaTakesTheDaysGift()
{
    const int taken = Global::player->getDailyReawrdCount();
    choose("@DailyAwardNode");
    choose("Claim");
    hearNews();
    closeScreens();
    EXPECT_EQ(Global::player->getDailyReawrdCount(), taken + 1);
    compareWithServer();
}

void SeasonTest::theyBecomeFriends()
{
    choose("Alliance");
    press(membersTab);
    choose("Ada");
    choose("Add friend");
    choose("Confirm");
    pressBack();
    choose("#close");

    ada().choose("@FriendEventNode");
    ada().choose("Gladly");
    ada().choose("#close");
    choose("@FriendEventNode");
    expectText("Is your friend now.");
    choose("#close");
}

void SeasonTest::theyBeatTheLeviathan()
{
    ada().choose("@PersonalBossNode");
    ada().choose("Attack"); // with Ada's strongest fleet, since she hasn't chosen any
    ada().choose("Skip");
    ada().choose("Continue");
    ada().choose("Ask friends");

    choose("@FriendEventNode");
    choose("Requests");
    choose("Fight");
    EXPECT_FALSE(isShown("100.00%")) << "Ada has struck it";
    game.server.edit("admiral", [](practice::PlayerState& state) {
        state.realm->part<practice::LeviathansState>().all.at(state.part<practice::HauntedState>().leviathan).life = 1;
    });
    choose("Attack");
    choose("Skip");
    choose("Continue");
    expectText("It has sunk.");
    choose("#close");
    choose("#close");

    ada().expectText("It has sunk.");
    ada().choose("Claim");
    ada().choose("Tap anywhere to close");
    const Belongings all = goodsOf(ada().belongings());
    ada().choose("Claimed");
    EXPECT_EQ(differences(all, goodsOf(ada().belongings())), "");
    ada().choose("#close");
}

// Anna donates the material that the alliance still needs for the war. In the middle of the war the server starts anew.
void SeasonTest::theyFightAWarToItsEnd()
{
    auto stage = [] { return War::getInstance().getNewAllianceWarStage(); };
    auto await = [&](int wanted) {
        for (int moment = 0; moment < 100 && stage() != wanted && !HasFailure(); ++moment)
            letTimePass();
        EXPECT_EQ(stage(), wanted);
    };
    choose("Alliance");
    choose("War material");
    choose("Donate");
    choose("#close");
    choose("Server war");
    await(War::Finished); // the end of a war without Anna and Ada
    await(War::Enrolment);

    ada().choose("Alliance");
    for (const char* button : { "Server war", "Enrol", "Join in", "Strongest", "Save", "Fight" })
        ada().choose(button);
    ada().expectText("ready to fight");
    for (const char* button : { "Join in", "Strongest", "Save", "Fight" })
        choose(button);
    expectText("ready to fight");

    await(War::Fighting);
    while (War::getInstance().getAllianceWarRounds() == 0 && !HasFailure())
        letTimePass();
    logInAnew([this] {
        game.server.stop();
        game.server.start();
    });
    for (int moment = 0; moment < 100 && !War::getInstance().isDecided(); ++moment)
        letTimePass();
    settle();
    ada().live(2);
    ada().expectText("Result");
    EXPECT_EQ(sayingsOfWar(texts()), sayingsOfWar(ada().texts()));
    await(War::Finished);
    closeScreens();
    ada().choose("#close");
    ada().choose("#close");
    bothKnowTheSame();
}

// The prize came with a notice, which Anna reads on the board in her port.
void SeasonTest::annaTakesHerPrize()
{
    visit("#BulletinScene");
    const std::vector<std::string> titles = texts();
    auto title = std::ranges::find_if(titles, [](const std::string& text) { return text.starts_with("The server war is"); });
    ASSERT_NE(title, titles.end()) << testing::PrintToString(titles);
    choose(*title);
    const Belongings before = belongingsOf(*Global::player);
    loseTheAnswer([this] { tapOn("Claim"); }, ServerPort::mail);
    const Belongings after = belongingsOf(*Global::player);
    EXPECT_NE(differences(before, after), "");
    closeScreens();
    compareWithServer();
}

void SeasonTest::theNextDayComes()
{
    constexpr int evening = 25; // seconds before midnight
    const char* const daily[] { "donation points", "donations 4", "war donations", "alliance fights of the day", "activity points" };
    hearNews();
    logInAnew([this] {
        client::advanceClock(1000LL * (secondsToMidnight() - evening));
        hearNews(); // the server lives through the day before it answers, and a login waits for ten seconds only
        game.server.dropConnections();
    });
    EXPECT_GT(belongingsOf(*Global::player)["donation points"], 0);
    letTimePass();
    letTimePass();
    ada().live(1);
    for (const char* count : daily) {
        EXPECT_EQ(belongingsOf(*Global::player)[count], 0) << count;
        EXPECT_EQ(ada().belongings()[count], 0) << count;
    }
    keepPlanesAway();
    logInAnew();
    ada().logInAnew();
    compareWithServer();
    choose("@DailyLottoNode");
    expectText("Free");
    choose("#close");
}

void SeasonTest::annaPlaysOnHerPhone()
{
    compareWithServer();
    const Belongings known = goodsOf(belongingsOf(*Global::player)); // without gold, which Anna's port earns while the phone starts
    SecondGame phone(game.server, "anna");
    EXPECT_EQ(differences(known, goodsOf(phone.belongings())), "");
    choose("Confirm"); // closes the notice that somebody else has logged in with her account
    logIn("anna");
    EXPECT_EQ(differences(known, goodsOf(belongingsOf(*Global::player))), "");
}

void SeasonTest::olgaComesBack()
{
    SecondGame olga(game.server, "olga");
    olga.expectText("Olga");
    for (const char* door : { "Alliance", "Items", "Mail", "Fleet", "@DailyLottoNode", "@OfficerBoxNode", "@EfficientNode" }) {
        olga.choose(door);
        olga.choose("#close");
    }
    const Belongings known = goodsOf(olga.belongings());
    EXPECT_EQ(known.at("ship at home 10001"), 40);
    olga.logInAnew();
    EXPECT_EQ(differences(known, goodsOf(olga.belongings())), "");
}

void SeasonTest::adaLogsInAnew()
{
    ada().live(1);
    const Belongings known = goodsOf(ada().belongings());
    ada().logInAnew();
    EXPECT_EQ(differences(known, goodsOf(ada().belongings())), "");
    bothKnowTheSame();
}

} // namespace

TEST_F(SeasonTest, TwoPlayersLiveInOneWorld)
{
    const std::pair<const char*, void (SeasonTest::*)()> chapters[] {
        { "Anna joins the alliance", &SeasonTest::annaJoinsTheAlliance },
        { "They donate", &SeasonTest::theyDonate },
        { "They talk", &SeasonTest::theyTalk },
        { "The first officer comes aboard", &SeasonTest::theFirstOfficerComesAboard },
        { "The first lot is drawn", &SeasonTest::theFirstLotIsDrawn },
        { "The first spy goes on patrol", &SeasonTest::theFirstSpyGoesOnPatrol },
        { "Anna goes shopping", &SeasonTest::annaGoesShopping },
        { "Anna takes the day's gift", &SeasonTest::annaTakesTheDaysGift },
        { "They become friends", &SeasonTest::theyBecomeFriends },
        { "They beat the Leviathan", &SeasonTest::theyBeatTheLeviathan },
        { "They fight a war to its end", &SeasonTest::theyFightAWarToItsEnd },
        { "Anna takes her prize", &SeasonTest::annaTakesHerPrize },
        { "Olga comes back", &SeasonTest::olgaComesBack },
        { "Anna plays on her phone", &SeasonTest::annaPlaysOnHerPhone },
        { "The next day comes", &SeasonTest::theNextDayComes },
        { "Anna takes the next gift", &SeasonTest::annaTakesTheDaysGift },
        { "Ada logs in anew", &SeasonTest::adaLogsInAnew },
    };
    for (const auto& [name, chapter] : chapters) {
        auto begin = std::chrono::steady_clock::now();
        SCOPED_TRACE(name);
        (this->*chapter)();
        std::printf("%s: %.1f s\n", name, std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
        if (HasFailure())
            return;
    }
}

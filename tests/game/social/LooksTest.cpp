/*
 * Checks that what players are shown of one another keeps up with changes. The tests log players
 * in to one shared world, change a player by an order or directly in his state, and call tellAll.
 * Then they compare what the clients hold with what the server would write now, or with what a new
 * login loads. Maps files each island record under the id of whoever is Global::player when it
 * arrives, so the right player has to be current at that moment. Other tests follow a name through
 * battle lists, mails and chat, and check that strength counts ships at sea or in the yard.
 */
#include "client/ChangeListener.h"
#include "client/ClientHelpers.h"
#include "game/chat/MessagePort.h"
#include "game/core/Global.h"
#include "game/mail/EmailPort.h"
#include "game/port/IslandPushes.h"
#include "game/social/ComradeRecruitment.h"
#include "game/social/NewName.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "server/Strangers.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliancewar/HegemonyState.h"
#include "server/channel/ChannelState.h"
#include "server/comrades/ComradesState.h"
#include "server/crossserver/CrownState.h"
#include "server/friends/FriendsState.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Sea.h"
#include "server/sea/Voyages.h"
#include "server/titles/TitlesState.h"
#include "server/tournament/TournamentState.h"
#include "stage/CommandersStage.h"

#include <gmock/gmock.h>

#include <functional>
#include <map>
#include <set>

using practice::PlayerState;

namespace {

// All that a player's lists tell of other players
std::multiset<std::string> listsOf(Player& player)
{
    // In a multiset the order of the lists doesn't matter, but an entry that is there twice still
    // differs from one that is there once.
    std::multiset<std::string> lists;
    auto note = [&lists](const char* list, const auto& one) {
        lists.insert(
            std::string(list) + one->getName() + " " + std::to_string(one->getHeadSid()) + " " + std::to_string(one->getFrameSid()));
    };
    for (const auto& one : player.getFriendList())
        note("friend ", one);
    for (const auto& event : player.getFriendEventList())
        note("event ", event);
    for (const auto& fleet : player.getIsland()->getActionFleet())
        lists.insert("fleet of " + fleet->getOwnerName());
    // The recruits come from the one ComradeRecruitment instance and not from the player passed
    // in.
    for (const auto& one : ComradeRecruitment::instance().getTheComradesInfoArray()) {
        note("comrade ", one);
        lists.insert("whose level and power are " + std::to_string(one->getLevel()) + " " + std::to_string(one->getBattlePower()));
    }
    const KingOfServerDataStruct& king = *player.getKingOfServerData();
    lists.insert("king " + king.getKingName() + " " + std::to_string(king.getHeadIcon()) + " " + std::to_string(king.getTitleName()) + " "
        + std::to_string(king.getFightPower()));
    return lists;
}

// Hears what the server tells of islands, and keeps the last record that each player has got.
struct Maps : engine::Object, client::ChangeListener {
    // Other events, and objects that aren't buffers, are ignored. The unread bytes go into a
    // string of their own, and a later record for the same player replaces the earlier one.
    void changeO(engine::Object*, int code, engine::Object* object) override
    {
        auto* island = engine::as<client::IoBuffer>(object);
        if (code == IslandPushes::eventIsland && island)
            home[Global::player->getId()] = std::string(island->unread());
    }
    std::map<int, std::string> home; // the record of the last island that came, by the id of the player who got it
};

class LooksTest : public CommandersStage {
protected:
    LooksTest() { Global::globalListenerList->addListener(maps.get()); }
    // The listener list is global and outlives the test, so the listener has to leave it again.
    ~LooksTest() override { Global::globalListenerList->removeListener(maps.get()); }

    // Writes the island of player as the server would send it to viewer at this moment. The result
    // is raw bytes like those that Maps keeps, so a test can compare the two directly.
    std::string homeOf(const PlayerState& player, const PlayerState& viewer)
    {
        client::IoBuffer home;
        practice::Sea(world, 0).writeIsland(home, player.cell, viewer);
        return std::string(home.unread());
    }

    engine::Ref<Maps> maps = engine::make<Maps>();
};

} // namespace

TEST_F(LooksTest, OthersSeeAPlayerAsHeIsNow)
{
    auto anna = logIn("Anna"), bob = logIn("Bob"), carl = logIn("Carl"), dora = logIn("Dora");
    PlayerState& state = *bob->state;
    // Bob gets into a different list of each viewer: Anna has him as a friend, in a request for
    // help and as the owner of a fleet bound for her, Carl as a recruit, Dora in an invitation. He
    // is also the king of the realm that all share.
    practice::befriend(*anna->state, state);
    anna->state->part<practice::FriendsState>().requests.push_back(
        { state.id, practice::HelpState::helpWithBuilding, 7, 0, client::currentTimeSeconds() + 3600 });
    carl->state->part<practice::ComradesState>().recruits = { state.id };
    world.realms[0]->part<practice::CrownState>().king = state.id;
    dora->state->part<practice::FriendsState>().events.push_back(
        { 1, practice::FriendEventState::Invitation, state.id, client::currentTimeSeconds() });
    practice::VoyageState fleet { .target = anna->state->cell, .mission = 2, .targetName = "Anna", .fleets = { { 10001, 5, 0 } } };
    practice::Voyages(world, 0).send(state, fleet, client::currentTimeSeconds());
    // The step "a title" below asks for number 2, so it is entered as won beforehand.
    state.part<practice::TitlesState>().won[2] = 0;
    tellAll(bob);
    for (const Who& one : { anna, carl, dora }) {
        load(one);
        one->game = Global::player;
        // Gives each viewer a record to start from. If a later step should bring him no push, the
        // comparison is then made with the last record he had and not with an empty string.
        maps->home[one->state->id] = homeOf(state, *one->state);
    }

    // The steps run in this order on the same Bob and build on one another: each "its end" takes
    // back what the step before it brought. Some go through an order, others change the server's
    // state directly, and for both it is tellAll that follows.
    const struct {
        const char* what;
        std::function<void()> change;
    } steps[] {
        { "a new name", [&] { EXPECT_TRUE(order(bob, Block().b(1).t("Bert"), 1029)); } },
        { "another head", [&] { EXPECT_TRUE(order(bob, Block().b(71).i(50005), 1010)); } },
        { "a title", [&] { EXPECT_TRUE(order(bob, Block().b(78).s(2), 1010)); } },
        { "a level", [&] { ++state.level; } },
        { "a stronger fleet", [&] { state.ships[10001] += 5000; } },
        { "protection", [&] { state.services[9] = client::currentTimeSeconds() + 3600; } },
        { "its end", [&] { state.services.erase(9); } },
        { "an alliance", [&] { EXPECT_TRUE(order(bob, Block().b(1).t("Gulls").s(52101, 52201, 52001), 1016)); } },
        { "its end", [&] { EXPECT_TRUE(order(bob, Block().b(8), 1016)); } },
    };
    for (const auto& step : steps) {
        step.change();
        tellAll(bob);
        for (const Who& one : { anna, carl, dora }) {
            Global::player = one->game;
            // The lists have to be taken before load(one), because they are to show what the
            // pushes alone have made of them. The login then fills the lists anew from the server,
            // and both must hold the same entries.
            const auto seen = listsOf(*one->game);
            EXPECT_EQ(maps->home[one->state->id], homeOf(state, *one->state)) << one->state->name << " on the map after " << step.what;
            load(one);
            EXPECT_EQ(seen, listsOf(*Global::player)) << one->state->name << " after " << step.what;
        }
    }
}

TEST_F(LooksTest, MapsShowWhichStrangersHaveComeToTheAlliance)
{
    auto anna = logIn("Anna");
    practice::RealmState& realm = *world.realms[0];
    const int now = client::currentTimeSeconds();
    PlayerState stranger = PlayerState::stranger(5, now);
    stranger.id = practice::strangerId(0, 5);
    stranger.realm = world.realms[0];
    // The cell is kept in a constant of its own, as the stranger is moved into the world's map on
    // the next line. From there on he is looked up through the realm by his id.
    const int cell = stranger.cell = anna->state->cell + 2;
    world.strangers[0][cell] = { 0, std::move(stranger) };
    EXPECT_TRUE(order(anna, Block().b(1).t("Gulls").s(52101, 52201, 52001), 1016));
    // Forgets the records that came with the founding of the alliance. Only a record sent after
    // the stranger has joined can now match; without one the entry would be empty and the test
    // would fail.
    maps->home.clear();
    const PlayerState& guest = *realm.find(practice::strangerId(0, 5));
    practice::join(
        realm, *realm.part<practice::AlliancesState>().of(anna->state->id), guest, { .type = practice::AllianceEventState::Accepted }, now);
    tellAll(anna);
    EXPECT_EQ(maps->home[anna->state->id], homeOf(guest, *anna->state)) << "in the colour and with the banner of allies";
}

// Each of these lists holds the name as a text of its own, so a new name has to be written into
// every one of them.
TEST_F(LooksTest, ListsOfFightsFollowANewName)
{
    auto bob = logIn("Bob");
    practice::RealmState& realm = *world.realms[0];
    practice::AllianceState& alliance = realm.part<practice::AlliancesState>().all[1];
    alliance.battle.stages[12001].fights = { { .player = "Bob" } };
    alliance.battle.warReports = { { .player = "Bob", .enemy = "Ann (Terns)" }, { .player = "Ann", .enemy = "Bob (Gulls)" } };
    realm.part<practice::ChannelPeriodState>().records = { { .name = "Bob" } };
    realm.part<practice::CupState>().finalists = { { .id = bob->state->id, .name = "Bob", .won = 2 } };
    // The reference is still used after the order, so it shows the fighters as the new name has
    // left them.
    std::vector<practice::HegemonyFighterState>& fighters = realm.part<practice::HegemonyState>().wars[1].teams[0].fighters;
    fighters = { { .id = bob->state->id, .name = "Bob" } };
    tellAll(bob);

    EXPECT_TRUE(order(bob, Block().b(1).t("Bert"), 1029));
    tellAll(bob);
    EXPECT_EQ(alliance.battle.stages[12001].fights[0].player, "Bert");
    EXPECT_EQ(alliance.battle.warReports[0].player, "Bert");
    // Here the alliance stands behind the name in the same text. Only the part before it changes:
    // "Bob (Gulls)" becomes "Bert (Gulls)".
    EXPECT_EQ(alliance.battle.warReports[1].enemy, "Bert (Gulls)");
    EXPECT_EQ(realm.part<practice::ChannelPeriodState>().records[0].name, "Bert");
    EXPECT_EQ(realm.part<practice::CupState>().finalists[0].name, "Bert");
    EXPECT_EQ(realm.part<practice::CupState>().finalists[0].won, 2);
    EXPECT_EQ(fighters[0].name, "Bert") << "or his own place is lost";
}

TEST_F(LooksTest, AGuestWhoTakesANameKeepsHisFleetAtSea)
{
    auto guest = logIn("guest1");
    PlayerState& state = *guest->state;
    state.isCreated = false;
    practice::VoyageState fleet { .target = state.cell + 1, .islandSid = 1, .fleets = { { 10001, 50, 0 } } };
    practice::Voyages(world, 0).send(state, fleet, client::currentTimeSeconds());
    // Measured once the fleet has left, so the 50 ships at sea have to count both before and after
    // the guest takes his name.
    const int power = state.strength();
    EXPECT_TRUE(order(guest, Block().t("").t("").t("Anna").s(1), 1003));
    EXPECT_EQ(state.voyages.at(0).owner, "Anna");
    EXPECT_EQ(state.strength(), power);
}

TEST_F(LooksTest, ShipsInTheRefitYardStillCount)
{
    constexpr int bulwark = 10002, ironside = 10003, site = 11, refitYard = 14;
    practice::PlayerState state = practice::PlayerState::settled(0);
    state.buildings[site] = { .sid = refitYard, .level = 5 };
    state.ships[bulwark] = 5000;
    const int power = state.strength();
    // 2000 of the 5000 bulwarks stay and 3000 go into the yard as an order for 3000 ironsides. The
    // strength has to remain that of 5000 bulwarks: the ships in the yard neither drop out nor
    // count as ironsides yet.
    state.ships[bulwark] -= 3000;
    state.buildings[site].orders = { { .sid = ironside, .count = 3000 } };
    EXPECT_EQ(state.strength(), power);
}

TEST_F(LooksTest, WhoHasANewNameIsFoundByTheOldOneAndHasItInNoMailOrChat)
{
    auto anna = logIn("Anna"), bob = logIn("Bob");
    practice::befriend(*anna->state, *bob->state);
    EXPECT_TRUE(order(bob, Block().b(0).t("Ahoy").t("Anna").t("Are you there?"), 1012));
    load(anna);
    anna->game = Global::player;
    // The mail and the chat line are put straight into the lists of the running game, while the
    // letter ordered above lies in Anna's mailbox on the server. The new name has to reach all
    // three.
    auto mail = engine::make<Email>();
    mail->setSender("Bob");
    EmailPort::receiveEmailArray = { mail };
    auto line = engine::make<Message>();
    line->type = 1;
    line->source = "Bob";
    MessagePort::addMessage(line, false);

    EXPECT_TRUE(order(bob, Block().b(1).t("Bert"), 1029));
    EXPECT_EQ(mail->getSender(), "Bert");
    EXPECT_EQ(MessagePort::getWorldMessageArray().front()->source, "Bert");
    EXPECT_EQ(mailsOf(*anna->state).back().sender, "Bert") << "after a new login";
    EXPECT_TRUE(order(anna, Block().b(0).t("Re: Ahoy").t("Bob").t("I am!"), 1012)) << "from a screen that was open before";
    EXPECT_EQ(mailsOf(*bob->state).back().title, "Re: Ahoy");
    // Both lists are static and would carry their entries into the next test.
    EmailPort::clear();
    MessagePort::clear();
}

TEST_F(LooksTest, LettersFromHeadquartersStayFromThereWhoeverWasCalledSo)
{
    auto mail = engine::make<Email>();
    mail->setSender("Headquarters");
    EmailPort::receiveEmailArray = { mail };
    // Called directly, as if a player named Headquarters had become Bob. A sender of that name
    // stands for the game itself, so the mail must not follow.
    followNewName("Headquarters", "Bob");
    EXPECT_EQ(mail->getSender(), "Headquarters");
    EmailPort::clear();
}

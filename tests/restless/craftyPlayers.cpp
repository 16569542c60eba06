// Two players attack a third one, Anna, who only lies in port. They send right requests in which one field is wrong:
// somebody else's id or name, a number that is negative, huge or told twice, a text without an end. Anna must lose
// nothing that the rules don't allow, and all three must still be able to log in.
//
//   crafty-players [--minutes 0.1] [--seed 1]
//
// The same seed sends the same requests.

#include "common/GemProducts.h"
#include "common/ServerPort.h"
#include "game/login/LoadReply.h"
#include "kit/str_kit.h"
#include "server/RealmState.h"
#include "server/Strangers.h"
#include "server/alliance/AllianceActs.h"
#include "server/boss/LeviathanState.h"
#include "server/campaign/CampaignState.h"
#include "server/equipment/ArmouryState.h"
#include "server/friends/FriendsState.h"
#include "server/mail/MailboxState.h"
#include "server/officers/OfficersState.h"
#include "server/sea/Sea.h"
#include "server/spies/SpiesState.h"
#include "stage/Block.h"
#include "stage/LogCapture.h"
#include "stage/PlayerStage.h"
#include "stage/ServerGuest.h"

#include <chrono>
#include <cstring>
#include <random>
#include <set>
#include <tuple>

using namespace practice;

namespace {

struct Wish {
    double minutes = 0.1;
    unsigned seed = 1;
} wish;

// Each request of the server, by its port and number, with what it reads behind its own bytes. Behind a slash stands the next byte,
// where two requests share the number.
//   digits: that byte   b s i l: a number with 1, 2, 4 or 8 bytes   t: any text
//   m: somebody's or something's id   o: a player's number   n: his name   u: by which he logs in   c: his place at sea
//   a: an alliance   g: the site of a building   p q: a thing of the static data, and so many   k: a point of the campaign
//   w: a stage of the alliance   j: a skill   f F: fleets, as two kinds of requests write them   d: leaders and a fleet
//   r: ships to repair   $: an order of the store
const std::map<int, std::string> requestsByPort {
    { 9, "" }, // ports 9 and 10 are only for tests, and take one request each
    { 10, "" },
    { 301, "1 2" }, // ports 301 and 302 are about updates of the game's files
    { 302, "" },
    { ServerPort::seed, "" },
    { ServerPort::credential, "" },
    { ServerPort::login, "" },
    { ServerPort::load, "" },
    { ServerPort::building, "1bs 2g 3g 4gpq 5gb 6g 12gp 13gb 14gpq 15gpq 16gpq 19bb 21g 22gb 23gbm 24b 25gb" },
    { ServerPort::chat,
        "1t 2t 4tn 5tnm 9m 10m 11nm 12nnt 13m 14m 15mn 16 18pm 19pm 20pmn 22t 23t 24tn 28tm 29tm 30tnm 34tmii 35tmii 36tnmii "
        "64tm 128tm" },
    { ServerPort::role, "ttns" },
    { ServerPort::account, "2tt 3tt 10utu 11ut" },
    { ServerPort::task, "1s 2sb 4ss 6s 7s 8s 9s 10s" },
    { ServerPort::fleet,
        "1d 2kd 3cdbb 4cit 5c 6br 9m 10cd 11m 12m 13m 14kd 15b 16b 17_3fffk 18k 19 20k 21kd 22k 23kb 24kb 25bf 26 27kb 28kd "
        "29kb 30s 32kb 33kb 34s 35s 36_3fffk 37k 38r 39mb 40mF 41m 42mi 43m 44m 45mi 46m 47c" },
    { ServerPort::shop, "1pq 2p 3p 4st 5p 6sb 8p 9s 10pb 11pss" },
    { ServerPort::ranking, "1b 2b 3b 4b 5bb 6bb" },
    { ServerPort::skill, "j" },
    { ServerPort::player,
        "1 2 3s 4 5 6 7 8ctb 9_1c_03t 10bs 14b 15 16t 17n 18 19 20b 20/9b 21b 21/9b 22n 23n 24n 25n 26ctb 27_1c_03t 28b 29 33o "
        "36b 37 38bs 39 48 49 50 51 53 54 55t 56 57 58i 59t 60 61 62 63b 64i 68 69s 70i 71i 72 73o 74o 75mtb 78s 79k 80 82 83 "
        "85 86t 88 89inp 90i 91 92" },
    { ServerPort::mail, "0tnt 1_1m 2 3 4 5b 6b 7b 8m 9 10m 11 12m 13tt 20m 21 30 31b 32 33" },
    { ServerPort::option, "bb" },
    { ServerPort::map, "1 2" },
    { ServerPort::move, "1 2c 3c" },
    { ServerPort::alliance,
        "1tsss 2b 3t 4a 5a 6a 7 8 9 10tt 11b 12n 13 15n 16nb 17n 18sbb 19b 20n 21i 22a 23a 24a 25i 26bsibb 27b 28sss 29a 30mb "
        "31pb 32 33i 34b 35b 36b 37i 38 39i 40sbb 41" },
    { ServerPort::stage, "1w_0d 2w 3w 4_1w" },
    { ServerPort::arena, "1 2b 3 4n 5f 6 14b 15 16m 17 18_1m 19 30nbd 31 32b" },
    { ServerPort::seaBoss, "1c 2" },
    { ServerPort::activity,
        "1 2m 3 4 5c 6 7 8 9 10s 11 12 13 14 15s 16s 17s 18 19b 20 21b 22/0b 22/1b 22/2b 23/0 23/1 24bit 26s 27 28s 29 30s 31s "
        "32 33 34 35b 36s 38s 39 40_0000 41l_0000iiii 42i 43 44i 45 46 47i 48 49 50 51 52b 53b 54i 55" },
    { ServerPort::redemption, "t" },
    { ServerPort::lab, "1j 2js 3" },
    { ServerPort::allianceBattle, "1pq 2b 3b 4sf 5s 6b 7n 8b 9b 11bpq 12b 13m 14s 15" },
    { ServerPort::achievement, "1s 2" },
    { ServerPort::forgottenPassword, "1u 2utt" },
    { ServerPort::bulletin, "1i 2i 3 4" },
    { ServerPort::equipment, "40pi 41_1m 42m 43i 44m_1m 45m 46bb 47m" },
    { ServerPort::rename, "bn" },
    { ServerPort::verification, "1bt" },
    { ServerPort::officer, "1 2b 3i 4_0001mis 5mis 6mi 7b 8mi 9_1mi 10bs 11t 12b 13 15s 16s 17s 18sm 19m 20s 21s_1ms 22b" },
    { ServerPort::race, "0 1 2 3 4" },
    { ServerPort::recruit, "0b 1b 2bb 3b" },
    { ServerPort::allianceWar, "1 2 7si 8s 9" },
    { ServerPort::comrade, "2s" },
    { ServerPort::ladder, "1s 2s 3b 4f 5m 6m 7 8s 9" },
    { ServerPort::escort, "1b 2i 3o 4o 5obf 6bbf 7 8" },
    { ServerPort::channel, "1b 2 3" },
    { ServerPort::spy, "2s 3ms 4m 5ms 6msn 7m 9c_1m 10m 11m 12mb 13m 14 15m 16m 17 18b 19ms 20m 21b" },
    { ServerPort::horn, "1bt 2b" },
    { ServerPort::newAllianceWar, "1 2 3 4F 5m 6i 7 8mim 9" },
    { ServerPort::tournament, "2FF 3ib 4ii 5 6i 7b 8b" },
    { ServerPort::payment, "1t 2$" },
    { ServerPort::otherPayment, "1" },
};

// The fields of each request, such as "gpq". A port without numbers takes a single request.
const std::map<CommandKey, std::string>& requests()
{
    static const std::map<CommandKey, std::string> all = [] {
        std::map<CommandKey, std::string> all;
        for (const auto& [port, list] : requestsByPort) {
            if (list.empty() || !std::isdigit(static_cast<unsigned char>(list.front()))) {
                all[{ port }] = list;
                continue;
            }
            for (const std::string& entry : str_kit::split(list, " ")) {
                char* fields = nullptr;
                CommandKey key { port, static_cast<int>(std::strtol(entry.c_str(), &fields, 10)) };
                if (*fields == '/')
                    key.next = static_cast<int>(std::strtol(fields + 1, &fields, 10));
                all[key] = fields;
            }
        }
        return all;
    }();
    return all;
}

// What a player owns, and can't lose while he lies in port under protection
struct Goods {
    explicit Goods(const PlayerState& player)
        : resources(player.resources)
        , props(player.props)
        , equipment(player.part<ArmouryState>().pieces.size())
        , officers(player.part<OfficersState>().hired.size())
        , ships(player.ships)
        , level(player.level)
    {
        for (const auto* damaged : { &player.damagedShips, &player.torpedoedShips })
            for (auto [sid, count] : *damaged)
                ships[sid] += count;
        for (const FleetState& squadron : player.defence)
            ships[squadron.sid] += squadron.count;
        for (const auto& [site, building] : player.buildings)
            buildings[site] = building.level;
    }

    std::array<std::int64_t, 11> resources;
    std::map<int, int> props;
    std::size_t equipment;
    std::size_t officers;
    std::map<int, int> ships;
    std::map<int, int> buildings;
    int level;
};

std::string lossBetween(const Goods& before, Goods after)
{
    for (std::size_t kind = 0; kind < before.resources.size(); ++kind)
        if (after.resources[kind] < before.resources[kind])
            return "resource " + std::to_string(kind);
    for (auto [name, had, has] : { std::tuple("prop ", &before.props, &after.props), { "ship ", &before.ships, &after.ships },
             { "building ", &before.buildings, &after.buildings } })
        for (auto [sid, count] : *had)
            if ((*has)[sid] < count)
                return name + std::to_string(sid);
    return after.equipment < before.equipment ? "equipment"
        : after.officers < before.officers    ? "officers"
        : after.level < before.level          ? "levels"
                                              : "";
}

class CraftyPlayers : public PlayerStage {
protected:
    CraftyPlayers()
    {
        addStrangers(world);
        const int now = client::currentTimeSeconds();
        PlayerState& third = anna.player();
        third.services[protection] = client::timeIn(400 * 24 * 3600);
        third.name = "Anna";
        secret = world.accounts.at("anna").secret = client::md5("secret");
        found(*third.realm, { .name = "Anna's", .leader = third.id }, now);
    }

    std::int64_t oddNumber()
    {
        constexpr std::int64_t odd[] { 0, -1, 1, 127, 128, 255, 256, 32767, 32768, 65535, 1000, 100'000, 2'147'483'647, -2'147'483'648,
            std::numeric_limits<std::int64_t>::max(), std::numeric_limits<std::int64_t>::min() };
        return odd[below(std::size(odd))];
    }
    std::string oddText()
    {
        const std::string odd[] { "", std::string(300'000, 'x'), std::string(1000, '\x80'), "\xff\xfe", std::string("\0null", 5), "%s%n",
            "-1" };
        return odd[below(std::size(odd))];
    }

    std::size_t below(std::size_t limit) { return std::uniform_int_distribution<std::size_t>(0, limit - 1)(random); }
    template <class List> auto any(const List& list)
    {
        return *std::next(std::begin(list), static_cast<std::ptrdiff_t>(below(std::size(list))));
    }
    int sidIn(const char* factory) { return any(Catalog::shipped().all(factory)).first; }
    ServerGuest& anybody() { return *std::array { &anna, &bob, &carl }[below(3)]; }

    // The id of something that one of the three players has
    int anyId()
    {
        const PlayerState& owner = anybody().player();
        std::vector<int> ids { owner.id };
        auto add = [&ids](const auto& list, auto id) {
            if (!list.empty())
                ids.push_back(std::invoke(id, list[list.size() / 2])), ids.push_back(std::invoke(id, list.back()));
        };
        add(mailsOf(owner), &MailState::id);
        add(owner.voyages, &VoyageState::id);
        add(owner.part<ArmouryState>().pieces, &EquipmentState::uid);
        add(owner.part<OfficersState>().hired, &OfficerState::id);
        add(owner.part<SpiesState>().hired, &SpyState::id);
        add(owner.part<FriendsState>().events, &FriendEventState::id);
        if (!owner.realm->part<LeviathansState>().all.empty())
            ids.push_back(any(owner.realm->part<LeviathansState>().all).first);
        return any(ids);
    }

    std::vector<FleetState> fleetOf(const PlayerState& player, bool isOdd)
    {
        std::vector<FleetState> fleet;
        for (auto [sid, count] : player.ships)
            if (fleet.size() < 6)
                fleet.push_back({ sid, std::min(count, 50), static_cast<int>(fleet.size()) });
        if (isOdd && !fleet.empty())
            for (FleetState& squadron : fleet)
                squadron = below(2) ? FleetState { fleet[0].sid, 32767, squadron.slot } : FleetState { squadron.sid, squadron.count, 0 };
        return fleet;
    }

    void writeField(char field, const PlayerState& own, bool isOdd, Block& request)
    {
        auto number = [&](std::int64_t usual) { return isOdd ? oddNumber() : usual; };
        auto text = [&](const std::string& usual) { request.t(isOdd && below(2) ? oddText() : usual); };
        const PlayerState& other = anybody().player();
        const auto few = static_cast<std::int64_t>(below(12));
        switch (field) {
        case 'b':
            return void(request.b(static_cast<int>(number(few))));
        case 's':
            return void(request.s(static_cast<int>(number(few))));
        case 'i':
            return void(request.i(static_cast<int>(number(few))));
        case 'l':
            return void(request.l(number(few)));
        case 't':
            return text("Ahoy " + std::to_string(few));
        case 'm':
            return void(request.i(static_cast<int>(number(anyId()))));
        case 'o':
            return void(request.i(static_cast<int>(number(other.id))));
        case 'n':
            return text(other.name);
        case 'u':
            return text(any(world.accounts).first);
        case 'c':
            return void(request.i(static_cast<int>(number(other.cell + (below(2) ? 1 - Sea::columns : 0)))));
        case 'a':
            return text(any(own.realm->part<AlliancesState>().all).second.name);
        case 'g':
            return void(request.b(static_cast<int>(number(any(own.buildings).first))));
        case 'p':
            return void(request.s(static_cast<int>(number(below(2) && !own.props.empty() ? any(own.props).first : sidIn("propFactory")))));
        case 'q':
            return void(request.s(static_cast<int>(number(few))));
        case 'k':
            return void(
                request.s(static_cast<int>(number(below(2) ? own.part<CampaignState>().currentPoint : sidIn("checkPointFactory")))));
        case 'w':
            return void(request.s(static_cast<int>(number(sidIn("challengeFactory")))));
        case 'j':
            return void(request.s(static_cast<int>(number(sidIn("skillFactory")))));
        case 'd':
            request.b(isOdd && below(2) ? 255 : 0);
            [[fallthrough]];
        case 'f':
        case 'F': {
            const std::vector<FleetState> fleet = fleetOf(own, isOdd);
            request.b(static_cast<int>(fleet.size()));
            for (const FleetState& squadron : fleet)
                field == 'F' ? request.s(squadron.sid, squadron.count).b(squadron.slot)
                             : request.b(squadron.slot).s(squadron.sid, squadron.count);
            return;
        }
        case 'r': {
            const int times = isOdd ? 20 : 1;
            request.s(times);
            for (int i = 0; i < times; ++i)
                request.s(own.damagedShips.empty() ? 10001 : any(own.damagedShips).first).i(1 + static_cast<int>(few)).b(1);
            return;
        }
        case '$': {
            const std::string product = isOdd ? "com.dravonix.marivo.gem.-2000000" : any(GemProducts::PRODUCT_LIST);
            return void(request.t(
                std::to_string(below(1000)) + "," + product + ",2.99,0,?gameid=1&server=1&role=" + std::to_string(other.id) + ",x,en,1"));
        }
        default:
            return void(request.b(field - '0'));
        }
    }

    // Writes a request in which at most one field is wrong
    std::string write(const CommandKey& key, const PlayerState& own)
    {
        Block request;
        for (int byte : { key.command, key.next })
            if (byte != CommandKey::none)
                request.b(byte);
        std::string fields = requests().at(key);
        std::erase(fields, '_'); // "_" only separates a command's number from a byte that it reads
        const std::size_t odd = below(fields.size() + 1); // now and then no field is wrong
        for (std::size_t i = 0; i < fields.size(); ++i)
            writeField(fields[i], own, i == odd, request);
        return std::string(request.buffer.unread());
    }

    void expectThatAllCanLogIn()
    {
        constexpr int longest = 1 << 20;
        for (ServerGuest* guest : { &anna, &bob, &carl }) {
            SCOPED_TRACE(guest->player().name.substr(0, 20));
            EXPECT_EQ(guest->ask(ServerPort::load, ""), "");
            EXPECT_LT(guest->reply.length(), longest);
            EXPECT_TRUE(LoadReply::read(guest->reply));
            EXPECT_EQ(guest->reply.length(), 0);
        }
    }

    static constexpr int protection = 9; // sid of the service that protects a port
    World world;
    std::mt19937 random { wish.seed };
    ServerGuest anna { world };
    ServerGuest bob { world, "bob", PlayerState::veteran };
    ServerGuest carl { world, "carl", PlayerState::captain };
    std::string secret;
};

} // namespace

// The game and the server take their numbers from one list. If that list is wrong, only this test tells.
TEST(Requests, HaveTheNumbersThatAreListedHere)
{
    auto keysOf = [](const auto& requests) {
        std::set<std::tuple<int, int, int>> keys; // port, number and next byte
        for (const auto& [key, value] : requests)
            keys.emplace(key.serverPort, key.command, key.next);
        return keys;
    };
    ASSERT_EQ(keysOf(everyCommand()), keysOf(requests()));
}

TEST_F(CraftyPlayers, TakeNothingFromAThird)
{
    constexpr int between = 200; // requests between two checks of the logins
    const std::chrono::duration<double> wanted(60 * wish.minutes);
    const auto start = std::chrono::steady_clock::now();
    LogCapture log;
    int sent = 0, done = 0;
    while (std::chrono::steady_clock::now() - start < wanted && !HasFailure()) {
        const Goods before(anna.player());
        std::vector<std::string> last;
        for (int i = 0; i < between && !HasFailure(); ++i) {
            ServerGuest& guest = below(2) ? bob : carl;
            const CommandKey key = any(everyCommand()).first;
            const std::string request = write(key, guest.player());
            last.push_back(std::to_string(key.serverPort) + " " + std::to_string(key.command));
            SCOPED_TRACE(last.back());
            done += guest.ask(key.serverPort, request).empty();
            guest.hearNews();
            ++sent;
            EXPECT_EQ(lossBetween(before, Goods(anna.player())), "");
            EXPECT_EQ(world.accounts.at("anna").secret, secret);
            EXPECT_TRUE(anna.player().services.contains(protection));
            client::advanceClock(1000);
        }
        expectThatAllCanLogIn();
        log.lines.clear();
    }
    std::printf("%d requests, %d of them carried out\n", sent, done);
}

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    for (int i = 1; i + 1 < argc; i += 2) {
        if (!std::strcmp(argv[i], "--minutes"))
            wish.minutes = std::atof(argv[i + 1]);
        if (!std::strcmp(argv[i], "--seed"))
            wish.seed = static_cast<unsigned>(std::atoi(argv[i + 1]));
    }
    return RUN_ALL_TESTS();
}

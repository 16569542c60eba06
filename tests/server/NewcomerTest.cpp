#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "server/Command.h"
#include "server/LocalTime.h"
#include "server/campaign/CampaignState.h"
#include "server/login/Accounts.h"
#include "server/sea/Battle.h"
#include "server/tasks/TasksState.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <limits>
#include <numeric>
#include <ranges>

using namespace practice;

namespace {

constexpr int firstPoint = 1101;
constexpr int shipyard = 10;
constexpr int researchCentre = 2;
constexpr int firstShip = 10001;

// A player who has just come, and knows only what the tutorial has shown him. He sends the orders of a real client, and
// pays and waits for everything.
class Newcomer {
public:
    Newcomer()
    {
        Account& account = m_world.accounts["anna"];
        addRole(m_world, account, 0, "Anna", PlayerState::newcomer(now()));
        m_session->account = &account;
        followTutorial();
    }
    ~Newcomer() { client::advanceClock(-1000 * std::int64_t(m_waited)); }

    // Plays on: the newcomer raises his lowest building, researches, claims his rewards, makes the best ships that his yard can
    // build, and sends them all to the next point of the campaign. After a defeat he waits until he has more ships.
    void playUntil(int minute)
    {
        while (minutes() < minute) {
            wait(secondsAMove);
            claim();
            build();
            research();
            makeShips(20);
            if (ships() > m_beatenWith * 5 / 4)
                fight();
        }
    }
    // At the end of the tutorial, the player's ships anchor at an island.
    void sendShipsAway() { player().ships.clear(); }
    // Takes the gifts of the player's first day.
    void takeGifts()
    {
        constexpr int welcomeChest = 9010, crateOfGold = 6501; // the bags in these gifts
        constexpr int free = 0, task = 2;
        auto take = [this](int kind) {
            return order({ ServerPort::recruit, kind }, [](client::IoBuffer& request) {
                request.writeByte(0); // the first day
                request.writeByte(0); // the first task of the day
            }).has_value();
        };
        EXPECT_TRUE(take(free));
        EXPECT_TRUE(take(task));
        player().openBag(welcomeChest);
        player().openBag(crateOfGold);
    }

    // Waits for all reinforcements and claims them. Returns how often they have come.
    int claimAllReinforcements()
    {
        constexpr int hoursBetween = 8;
        for (int claims = 1;; ++claims) {
            wait(hoursBetween * 3600);
            auto answer = order({ ServerPort::player, 56 }, [](client::IoBuffer&) {});
            if (!answer || answer->readInt() < 0)
                return claims;
        }
    }

    // Follows the main quest, and does something else only while a quest takes its time. In the yard he leaves the
    // slider where it stands: at all ships that he can pay for.
    void followQuestsUntil(int minute)
    {
        int idleSince = now();
        while (minutes() < minute) {
            wait(secondsAMove);
            bool hasClaimed = claim();
            bool hasFollowed = followQuest();
            bool hasBuilt = build();
            if (research() || hasClaimed || hasFollowed || hasBuilt)
                idleSince = now();
            m_longestPause = std::max(m_longestPause, now() - idleSince);
        }
    }
    int longestPause() const { return m_longestPause; } // the longest time with nothing to do, in seconds
    int fullestOfGold() const { return m_fullestOfGold; } // how full the player's stores of gold have been at most, in percent
    std::int64_t leastMetal() const { return m_leastMetal; }
    int minutes() const { return (now() - m_start) / 60; }
    int defeats() const { return m_defeats; }
    int beatenAt() const { return m_beatenAt; } // the minute of the player's last defeat
    // The minute in which the player won the point; the end of the day if he hasn't won it
    int wonAt(int point) const { return m_wonAt.contains(point) ? m_wonAt.at(point) : 24 * 60; }

private:
    static constexpr int secondsAMove = 20;

    struct Silent : Session {
        void push(int, const client::IoBuffer&) override { }
    };

    static int now() { return client::currentTimeSeconds(); }
    PlayerState& player() { return *roleOn(*m_session->account, 0); }
    void wait(int seconds)
    {
        client::advanceClock(1000 * std::int64_t(seconds));
        m_waited += seconds;
        player().advance(now());
        const std::int64_t share = 100 * player().resources[PlayerState::Money] / player().capacity(PlayerState::Money);
        m_fullestOfGold = std::max(m_fullestOfGold, static_cast<int>(share));
        m_leastMetal = std::min(m_leastMetal, player().resources[PlayerState::Metal]);
    }

    // Returns the server's answer; nothing where the server refuses the order.
    std::optional<client::IoBuffer> order(CommandKey key, const std::function<void(client::IoBuffer&)>& write)
    {
        client::IoBuffer request;
        client::IoBuffer reply;
        write(request);
        CommandRequest command { m_world, m_session, request, reply };
        try {
            everyCommand().at(key)(command);
        } catch (const Refusal&) {
            return {};
        }
        return reply;
    }

    void followTutorial()
    {
        raise(shipyard, 6);
        wait(5);
        make(firstShip, 3);
        for (int mine : { 1, 2, 3 }) {
            raise(16 + mine, mine);
            wait(5);
        }
        fight();
        for (const RewardState& reward : player().reinforcements)
            player().give(reward);
    }

    bool claim()
    {
        std::vector<int> finished;
        for (const TaskState& task : player().part<TasksState>().tasks)
            if (task.isFinished)
                finished.push_back(task.sid);
        for (int task : finished)
            finishTask(player(), task);
        return !finished.empty();
    }

    // Does what the quest asks for. Its sid tells that; see the head of the data file.
    bool followQuest()
    {
        constexpr int mainQuests = 40000;
        const int mostShips = Catalog::shipped().rules("roleFactory").number("productMaxLimit_1");
        const std::vector<TaskState>& tasks = player().part<TasksState>().tasks;
        auto quest = std::ranges::find_if(tasks, [](const TaskState& task) { return task.sid / 10000 == mainQuests / 10000; });
        if (quest == tasks.end() || quest->isFinished)
            return false;
        int goal = quest->sid - mainQuests;
        if (goal < 2000) {
            auto place = std::ranges::find(sites, goal / 100, &std::pair<int, int>::second);
            return raise(place->first, place->second) || (player().commandLevel() < goal % 100 && raise(0, 7));
        }
        if (goal < 3000)
            return makeShips(mostShips);
        if (goal < 4000)
            return research();
        return goal > 5000 && (ships() > m_beatenWith ? fight() : makeShips(mostShips));
    }

    bool raise(int site, int building)
    {
        bool isNew = !player().buildings.contains(site);
        auto answer = order({ ServerPort::building, isNew ? 1 : 2 }, [&](client::IoBuffer& request) {
            request.writeByte(site);
            if (isNew)
                request.writeShort(building);
        });
        return answer.has_value();
    }

    bool build()
    {
        auto plan = sites;
        auto level
            = [this](const auto& entry) { return player().buildings.contains(entry.first) ? player().buildings[entry.first].level : 0; };
        std::ranges::stable_sort(plan, {}, level);
        for (auto [site, building] : plan)
            if (raise(site, building))
                return true;
        return false;
    }

    bool research()
    {
        if (player().buildings.contains(researchCentre) && player().buildings[researchCentre].orders.empty())
            for (int technology : { 1100, 1101, 1108, 201, 202, 203, 205, 212, 214, 215, 4100, 2100 })
                if (order({ ServerPort::building, 12 }, [&](client::IoBuffer& request) {
                        request.writeByte(researchCentre);
                        request.writeShort(technology);
                    }))
                    return true;
        return false;
    }

    bool make(int ship, int count)
    {
        return order({ ServerPort::building, 4 }, [&](client::IoBuffer& request) {
            request.writeByte(shipyard);
            request.writeShort(ship);
            request.writeShort(count);
        }).has_value();
    }

    // Orders up to `most` of the best ships that the yard can build, as far as the player can pay for them.
    bool makeShips(int most)
    {
        constexpr int least = 5;
        const BuildingState& yard = player().buildings[shipyard];
        if (!yard.orders.empty() || yard.endsAt)
            return false;
        std::vector<int> kinds = yard.data().list("buildPropSids"); // pairs: the level that the yard needs, and the sid of the ship
        for (std::size_t i = kinds.size(); i >= 2; i -= 2)
            for (int count = most; kinds[i - 2] <= yard.level && count >= least; count /= 2)
                if (make(kinds[i - 1], count))
                    return true;
        return false;
    }

    int ships()
    {
        auto numbers = player().ships | std::views::values;
        return std::accumulate(numbers.begin(), numbers.end(), 0);
    }

    // The player's best ships, as many as he can lead
    std::vector<FleetState> fleet()
    {
        int most = Catalog::shipped().rules("roleFactory").at("troops", player().level - 1);
        std::vector<FleetState> stacks;
        for (auto [sid, count] : player().ships | std::views::reverse)
            for (; count > 0 && stacks.size() < 6; count -= most)
                stacks.push_back({ sid, std::min(count, most), static_cast<int>(stacks.size()) });
        return stacks;
    }

    bool fight()
    {
        int point = player().part<CampaignState>().currentPoint;
        int sent = ships();
        auto answer = order({ ServerPort::fleet, 2 }, [&](client::IoBuffer& request) {
            std::vector<FleetState> stacks = fleet();
            request.writeShort(point);
            request.writeByte(0);
            request.writeByte(static_cast<int>(stacks.size()));
            for (const FleetState& stack : stacks) {
                request.writeByte(stack.slot);
                request.writeShort(stack.sid);
                request.writeShort(stack.count);
            }
        });
        if (!answer)
            return false;
        answer->readShort();
        if (answer->readByte() > 0) {
            m_wonAt[point] = minutes();
            m_beatenWith = 0;
        } else {
            ++m_defeats;
            m_beatenAt = minutes();
            m_beatenWith = sent;
        }
        constexpr int watching = 45;
        wait(watching);
        return true;
    }

    // Sites and the types of their buildings, in the order in which the player builds them
    const std::vector<std::pair<int, int>> sites { { 17, 1 }, { 18, 2 }, { shipyard, 6 }, { researchCentre, 8 }, { 0, 7 }, { 19, 3 },
        { 1, 5 }, { 3, 10 }, { 5, 9 }, { 12, 14 } };

    World m_world;
    std::shared_ptr<Session> m_session = std::make_shared<Silent>();
    int m_start = now();
    int m_waited = 0;
    std::map<int, int> m_wonAt;
    int m_defeats = 0;
    int m_beatenAt = 0;
    int m_longestPause = 0;
    int m_fullestOfGold = 0;
    std::int64_t m_leastMetal = std::numeric_limits<std::int64_t>::max();
    int m_beatenWith = 0; // how many ships the player had at his last defeat; 0 after a victory
};

} // namespace

// This player is faster than people, who also look around. Luck decides some of his battles, so the median of several
// players counts.
TEST(NewcomerTest, WinsTheFirstChapterInHisFirstHour)
{
    constexpr std::size_t players = 5;
    // Points, and the minutes in which they should be won.
    constexpr std::pair<int, int> latest[] { { 1104, 15 }, { 1108, 30 }, { 1116, 59 } };
    std::map<int, std::vector<int>> minutes;
    int defeats = 0;
    for (std::size_t i = 0; i < players; ++i) {
        Newcomer anna;
        anna.playUntil(60);
        for (auto [point, minute] : latest)
            minutes[point].push_back(anna.wonAt(point));
        defeats += anna.defeats();
    }
    for (auto [point, minute] : latest) {
        std::ranges::sort(minutes[point]);
        EXPECT_LE(minutes[point][players / 2], minute) << point;
    }
    EXPECT_GE(defeats, static_cast<int>(players)); // defeats teach players to build more ships
}

TEST(NewcomerTest, AlwaysHasSomethingToDoAndWinsWhileHeFollowsTheQuests)
{
    constexpr int fourth = 1104, last = 1116;
    Newcomer anna;
    anna.sendShipsAway();
    anna.followQuestsUntil(10);
    EXPECT_LE(anna.longestPause(), 60);
    EXPECT_LE(anna.wonAt(fourth), 10);
    EXPECT_LT(anna.leastMetal(), 1000) << "he has to choose between ships and buildings";
    EXPECT_EQ(anna.defeats(), 0);
    anna.followQuestsUntil(60);
    EXPECT_LE(anna.longestPause(), 4 * 60);
    EXPECT_LE(anna.wonAt(last), 59);
    EXPECT_LE(anna.defeats(), 2) << "the last at minute " << anna.beatenAt();
}

TEST(NewcomerTest, HasRoomForHisGoldInTheFirstHourWhateverHeIsGiven)
{
    Newcomer anna;
    anna.playUntil(5);
    anna.takeGifts();
    anna.playUntil(60);
    EXPECT_LT(anna.fullestOfGold(), 100);
}

// The tutorial sends its three ships to the first point, and that must not end with a defeat. A player who goes on with
// these ships learns that he needs more.
TEST(NewcomerTest, WinsOnlyTheFirstBattlesWithTheShipsOfTheTutorial)
{
    constexpr unsigned battles = 200;
    auto victories = [](int point) {
        std::vector<int> troops = Catalog::shipped().find("checkPointFactory", point)->list("troopArray");
        unsigned won = 0;
        for (unsigned seed = 0; seed < battles; ++seed)
            won += Battle({ "Anna", 1, { { { 0, firstShip, 3 } } } }, { "Corsairs", 1, { BattleSide::troops(troops) } }, seed).stars() == 3;
        return won;
    };
    EXPECT_EQ(victories(firstPoint), battles);
    EXPECT_EQ(victories(firstPoint + 2), 0);
}

TEST(NewcomerTest, GetsReinforcementsForAWeek)
{
    constexpr int days = 7, aDay = 3;
    EXPECT_NEAR(Newcomer().claimAllReinforcements(), days * aDay, aDay);
}

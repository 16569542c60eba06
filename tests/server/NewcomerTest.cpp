#include "client/ClientHelpers.h"
#include "server/Accounts.h"
#include "server/Battle.h"
#include "server/Command.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <numeric>
#include <ranges>

using namespace practice;

namespace {

constexpr int firstPoint = 1101;
constexpr int shipyard = 10; // sites
constexpr int researchCentre = 2;
constexpr int firstShip = 10001;

// Someone who has just come and knows only what the tutorial has shown him: he raises what is lowest, researches, claims his
// rewards, makes the best ships that his yard can and sends all of them to the campaign's next point. After a defeat he
// waits for a bigger fleet. He gives the orders of a real client, and pays and waits for everything.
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

    void playUntil(int minute)
    {
        constexpr int secondsAMove = 20;
        while (minutes() < minute) {
            wait(secondsAMove);
            claim();
            build();
            research();
            makeShips();
            if (ships() > m_beatenWith * 5 / 4)
                fight();
        }
    }
    // He does what the main quest says, takes what it brings, and does other things only while it runs. The yard's slider
    // stands at all ships that he can pay for, and he leaves it there.
    void sendShipsAway() { player().ships.clear(); }
    void followQuests(int minute)
    {
        constexpr int secondsAMove = 20;
        while (minutes() < minute) {
            wait(secondsAMove);
            bool acts = claim();
            acts |= followQuest();
            acts |= build();
            acts |= research();
            if (acts) { m_longestPause = std::max(m_longestPause, now() - m_lastAct); m_lastAct = now(); }
            else if (now() - m_lastAct > 60) say("nothing to do");
        }
    }
    int minutes() const { return (now() - m_start) / 60; }
    void say(const std::string& text)
    {
        PlayerState& p = player();
        printf("%2d:%02d L%d cc%d ships %d metal %ld oil %ld sil %ld money %ld  %s\n", (now() - m_start) / 60, (now() - m_start) % 60, p.level, p.buildings[0].level, ships(),
            long(p.resources[0]), long(p.resources[1]), long(p.resources[2]), long(p.resources[4]), text.c_str());
    }
    int defeats() const { return m_defeats; }
    // When he won it; a day where he hasn't
    int wonAt(int point) const { return m_wonAt.contains(point) ? m_wonAt.at(point) : 24 * 60; }

private:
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
    }

    // The answer; nothing where the server refuses
    std::optional<client::IoBuffer> order(const Commands& commands, CommandKey key, const std::function<void(client::IoBuffer&)>& write)
    {
        client::IoBuffer request;
        client::IoBuffer reply;
        write(request);
        Visit visit { m_world, m_session, request, reply };
        try {
            commands.at(key)(visit);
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

    bool followQuest()
    {
        constexpr int mainLine = 40000;
        auto quest = std::ranges::find_if(player().tasks, [](const TaskState& task) { return task.sid > mainLine && task.sid < 50000; });
        if (quest == player().tasks.end() || quest->isFinished)
            return false;
        int goal = quest->sid % 10000;
        bool did = false;
        if (goal < 2000) {
            static const std::map<int, int> sites { { 1, 17 }, { 2, 18 }, { 3, 19 }, { 5, 1 }, { 6, 10 }, { 7, 0 }, { 8, 2 }, { 9, 5 }, { 10, 3 }, { 14, 12 } };
            did = raise(sites.at(goal / 100), goal / 100);
            if (!did && player().commandLevel() <= player().buildings[sites.at(goal / 100)].level) did = raise(0, 7);
        } else if (goal < 3000)
            did = makeAll();
        else if (goal < 4000)
            did = research();
        else if (goal > 5000)
            did = fightOn();
        if (did) say("quest " + std::to_string(quest->sid));
        return did;
    }
    bool fightOn()
    {
        if (ships() <= m_beatenWith) return makeAll();
        int before = m_defeats;
        int point = player().currentPoint;
        fight();
        say((m_defeats > before ? "LOST " : "won ") + std::to_string(point));
        return true;
    }
    bool makeAll()
    {
        const BuildingState& yard = player().buildings[shipyard];
        if (!yard.orders.empty() || yard.endsAt)
            return false;
        std::vector<int> kinds = yard.data().list("buildPropSids");
        int best = firstShip;
        for (std::size_t i = 0; i + 1 < kinds.size(); i += 2)
            if (kinds[i] <= yard.level) best = kinds[i + 1];
        for (int ship : { best, firstShip })
            for (int n = Catalog::shipped().rules("roleFactory").number("productMaxLimit_1"); n > 0; --n)
                if (make(ship, n)) { say("yard: " + std::to_string(n) + " of " + std::to_string(ship) + " in " + std::to_string(player().buildings[shipyard].orders.back().seconds) + " s"); return true; }
        return false;
    }

    bool claim()
    {
        std::vector<int> finished;
        for (const TaskState& task : player().tasks)
            if (task.isFinished)
                finished.push_back(task.sid);
        for (int task : finished) {
            player().finishTask(task);
            if (task > 40000) say("claimed " + std::to_string(task));
        }
        return !finished.empty();
    }

    bool raise(int site, int building)
    {
        bool isNew = !player().buildings.contains(site);
        auto answer = order(buildingCommands, { 1000, isNew ? 1 : 2 }, [&](client::IoBuffer& request) {
            request.writeByte(site);
            if (isNew)
                request.writeShort(building);
        });
        return answer.has_value();
    }

    bool build()
    {
        // Buildings by their sites
        std::vector<std::pair<int, int>> plan { { 17, 1 }, { 18, 2 }, { shipyard, 6 }, { researchCentre, 8 }, { 0, 7 }, { 19, 3 }, { 1, 5 },
            { 3, 10 }, { 5, 9 }, { 12, 14 } };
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
            for (int technology : { 1100, 1108, 1101, 201, 202, 203, 205, 212, 215 })
                if (order(buildingCommands, { 1000, 12 }, [&](client::IoBuffer& request) {
                        request.writeByte(researchCentre);
                        request.writeShort(technology);
                    }))
                    return true;
        return false;
    }

    bool make(int ship, int count)
    {
        return order(buildingCommands, { 1000, 4 }, [&](client::IoBuffer& request) {
            request.writeByte(shipyard);
            request.writeShort(ship);
            request.writeShort(count);
        }).has_value();
    }

    void makeShips()
    {
        const BuildingState& yard = player().buildings[shipyard];
        if (!yard.orders.empty() || yard.endsAt)
            return;
        std::vector<int> kinds = yard.data().list("buildPropSids"); // a level of the yard, and the ship
        for (std::size_t i = kinds.size(); i >= 2; i -= 2)
            if (kinds[i - 2] <= yard.level && (make(kinds[i - 1], 20) || make(kinds[i - 1], 5)))
                return;
    }

    int ships()
    {
        auto numbers = player().ships | std::views::values;
        return std::accumulate(numbers.begin(), numbers.end(), 0);
    }

    // His best ships, as many as he may take
    std::vector<FleetState> fleet()
    {
        int most = Catalog::shipped().rules("roleFactory").at("troops", player().level - 1);
        std::vector<FleetState> stacks;
        for (auto [sid, count] : player().ships | std::views::reverse)
            for (; count > 0 && stacks.size() < 6; count -= most)
                stacks.push_back({ sid, std::min(count, most), static_cast<int>(stacks.size()) });
        return stacks;
    }

    void fight()
    {
        int point = player().currentPoint;
        int sent = ships();
        auto answer = order(campaignCommands, { 1006, 2 }, [&](client::IoBuffer& request) {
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
            return;
        answer->readShort();
        if (answer->readByte() > 0) {
            m_wonAt[point] = minutes();
            m_beatenWith = 0;
        } else {
            ++m_defeats;
            m_beatenWith = sent;
        }
        constexpr int watching = 45;
        wait(watching);
    }

    World m_world;
    std::shared_ptr<Session> m_session = std::make_shared<Silent>();
    int m_start = now();
    int m_waited = 0;
    std::map<int, int> m_wonAt;
    int m_defeats = 0;
    int m_lastAct = now();
    int m_longestPause = 0;
    int m_beatenWith = 0; // ships, since his last victory
};

} // namespace

TEST(NewcomerTest, Story)
{
    Newcomer anna;
    anna.sendShipsAway();
    anna.followQuests(60);
    printf("defeats %d\n", anna.defeats());
}

// Faster than people do, who also look around. Luck decides some of his battles, so the middle one of several counts.
TEST(NewcomerTest, WinsTheFirstChapterInHisFirstHour)
{
    constexpr std::size_t players = 5;
    constexpr std::pair<int, int> latest[] { { 1104, 15 }, { 1108, 30 }, { 1116, 59 } }; // points and minutes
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
    EXPECT_GE(defeats, static_cast<int>(players)); // they teach him to build more
}

// The tutorial sends him there, and must not end with a defeat.
TEST(NewcomerTest, BeatsTheFirstPointWithHisOnlyShip)
{
    std::vector<int> troops = Catalog::shipped().find("checkPointFactory", firstPoint)->list("troopArray");
    for (unsigned seed = 0; seed < 200; ++seed) {
        Battle battle({ "Anna", 1, { { { 0, firstShip, 1 } } } }, { "Corsairs", 1, { BattleSide::troops(troops) } }, seed);
        EXPECT_EQ(battle.stars(), 3) << seed;
    }
}

#pragma once

#include "common/SpyTerms.h"
#include "server/Records.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace practice {

class PlayerState;
class RealmState;
class Template;
struct MailState;

// A skill of a spy, and until when it works. Skills that work through a service of the player have no end here.
struct SpySkillState {
    int sid = 0;
    int endsAt = 0;
};

// A spy's search for islands, of which he finds one every three minutes
struct AssaultState {
    static constexpr int interval = 3 * 60;

    int left = 0;
    int nextAt = 0;
    std::vector<int> islands; // cells of the islands that the last search has found
};

struct SpyState {
    using enum SpyWork::State;
    using enum SpySkillSid::Sid;

    const Template& data() const;
    SpySkillState* skill(int kind);
    const SpySkillState* skill(int kind) const { return const_cast<SpyState*>(this)->skill(kind); }
    int value(SpyStat stat) const; // the stat with all that equipment, skills and trainings add
    int mostHp() const { return value(SpyStat::Hp); }
    int levelLimit() const;
    int expGain() const; // experience that the spy gains a minute, whatever he does
    int neededExp() const;
    // Whether the spy counts as healed. The last hundredth of his HP may be missing, since the game's clock can be ahead.
    bool isWhole() const;
    bool isUnderWay() const { return work == SPY_STATE_ARRIVING || work == SPY_STATE_RETURNING; }

    void live(int now); // adds the experience and HP that have come until `now`
    void gain(int exp); // adds experience, but no level beyond the spy's rank
    void goHome(int now);
    void write(client::IoBuffer& buffer, int now) const;

    int id = 0;
    int sid = 0;
    int level = 1;
    int exp = 0;
    int rank = 1;
    int hp = 0;
    int grownAt = 0; // until when `live` has added experience
    int healedAt = 0;
    int work = SPY_STATE_IDLE;
    int tripTime = 0; // seconds to the target, and as many back
    int endsAt = 0; // when the spy's present trip ends
    int target = 0; // id of the player whom the spy visits
    std::string targetName;
    bool hasNewReport = false;
    std::map<int, int> equipment; // levels of the pieces, by sid
    std::vector<SpySkillState> skills;
    std::set<int> trained;
    AssaultState assault;

private:
    void rise();
    int equipmentValue(SpyStat stat) const;
};

// A coming visit by another player's spy. The server makes it up: the other player knows nothing of it.
struct VisitState {
    int at = 0;
    int from = 0; // id of the player who sends the spy
    int sid = 0;
    int level = 1;
    int rank = 1;
    int damage = 0; // sid of the damage that the spy does if no guard stops him; 0 for none
};

// The report of a duel, as one of its two players reads it
struct SpyReportState {
    using enum SpyReportKind::Kind;
    MailState asMail() const; // the report as a mail, which can be shared in the chat

    int id = 0;
    int spy = 0; // id of the spy of the report's reader
    int kind = 0;
    std::string name; // name of the player who owns the other spy
    int at = 0;
    int otherSid = 0; // sid of the other player's spy
    std::string details;
};

struct SpiesState {
    using Owner = PlayerState;
    static constexpr int changePrices[] { 30, 60, 120 }; // gems to exchange a violet, an orange and a red skill

    // News of a search for islands. Without a cell, the search has only begun.
    struct Find {
        int spy = 0;
        int left = 0;
        int nextAt = 0;
        std::optional<int> cell;
    };
    struct News {
        bool energy = false;
        std::set<int> growth; // ids of the spies whose level, experience or HP has changed
        std::set<int> work;
        std::set<int> reports;
        std::vector<Find> finds;
        std::vector<std::pair<int, int>> endedSkills;
    };

    SpyState* find(int id);
    SpyState& hire(int sid, int playerId, int now);
    int unlockable() const; // sid of the spy who can be hired next; 0 if there is none
    bool takeDoubledBattle(PlayerState& player);
    const SpyState* guard() const; // the patrolling spy with the most HP; null if nobody patrols
    void addReport(SpyReportState report, int playerId);
    const SpyReportState* findReport(int id) const;
    void addEnergy(int amount);

    std::vector<SpyState> hired;
    std::vector<VisitState> visits;
    std::vector<SpyReportState> reports; // the oldest first
    int lastReport = 0;
    int energy = 0;
    int energyAt = 0; // until when energy has been added
    int day = 0; // the day on which `purchases` were made
    int purchases = 0; // how often the player has bought experience on `day`
    bool hasTrained = false; // whether the player has confirmed a training before, so that the game asks no more
    int guideStep = 0;
    std::map<int, int> doubledBattles; // by service: how many more victories in the campaign bring double rewards
    News news;
};

void writeSpies(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeFoundIsland(client::IoBuffer& buffer, int cell); // an island that a spy's search has found

// When the next spy arrives or the next torpedo goes off, which can change several players at once.
int nextSpyAction(const RealmState& realm);
void moveSpies(RealmState& realm, int now);
// Lets spies go home from the port of a player who gives up his account. Nobody could call them back from there.
void leavePortOf(RealmState& realm, const PlayerState& owner, int now);

// Writes the target's port as the owner's spies see it.
void writeInvestigation(client::IoBuffer& buffer, const PlayerState& owner, const PlayerState& target, int now);

} // namespace practice

#pragma once

#include "server/Records.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace practice {

struct Area;
class PlayerState;
class RealmState;
class Template;
struct MailState;
extern const Area spiesArea;

enum class SpyStat { Hp, Attack, Speed };

// What a spy does for a while by himself, not through a service of a player's
struct SpySkillState {
    int sid = 0;
    int endsAt = 0;
};

// A search for islands
struct AssaultState {
    static constexpr int most = 5;
    static constexpr int interval = 3 * 60;

    int left = 0;
    int nextAt = 0;
    std::vector<int> islands; // cells; they stay until the next assault
};

struct SpyState {
    enum Work { Arriving = 1, AtTarget, Returning, Patrolling, Idle };
    enum Skill {
        Patrol = 300,
        HomingSignal = 500,
        Sabotage = 501,
        Treatment = 506,
        Torpedo = 507,
        GreatSabotage = 603,
        Suitcase = 607,
        Assault = 608,
        Pinpoint = 609
    };

    const Template& data() const;
    SpySkillState* skill(int kind);
    const SpySkillState* skill(int kind) const { return const_cast<SpyState*>(this)->skill(kind); }
    int value(SpyStat stat) const; // with all that raises it
    int mostHp() const { return value(SpyStat::Hp); }
    int levelLimit() const; // of his rank
    int expGain() const; // a minute
    int neededExp() const;
    bool isWhole() const; // as far as the game could know, whose clock isn't ours
    bool isUnderWay() const { return work == Arriving || work == Returning; }

    void live(int now); // experience and HP
    void gain(int exp); // as much as his rank allows
    void goHome(int now);
    void write(client::IoBuffer& buffer, int now) const;

    int id = 0;
    int sid = 0;
    int level = 1;
    int exp = 0;
    int rank = 1;
    int hp = 0;
    int grownAt = 0; // up to when experience and HP have been worked out
    int healedAt = 0;
    int work = Idle;
    int tripTime = 0; // one way
    int endsAt = 0; // of the way that he is on
    int target = 0; // a player's id
    std::string targetName;
    bool hasNewReport = false;
    std::map<int, int> equipment; // levels by sid
    std::vector<SpySkillState> skills;
    std::set<int> trained;
    AssaultState assault;

private:
    void rise();
    int equipmentValue(SpyStat stat) const;
};

// Somebody else's spy, of whom no more is known, on the way to this player
struct VisitState {
    int at = 0;
    int from = 0; // a player's id
    int sid = 0;
    int level = 1;
    int rank = 1;
    int damage = 0; // the service that he brings unless he is stopped
};

// A duel, as one of the two players reads it
struct SpyReportState {
    enum Kind { Attack = 1, Defence };
    MailState asMail() const; // as it is shown in the chats

    int id = 0;
    int spy = 0; // the player's own
    int kind = 0;
    std::string name; // of the other player
    int at = 0;
    int otherSid = 0; // of the other spy
    std::string details;
};

struct SpiesState {
    static constexpr int changePrices[] { 30, 60, 120 }; // of another violet, orange or red skill

    // What an assault tells: another island, or that it goes on
    struct Find {
        int spy = 0;
        int left = 0;
        int nextAt = 0;
        std::optional<int> cell;
    };
    struct News {
        bool energy = false;
        std::set<int> growth; // ids of spies
        std::set<int> work;
        std::set<int> reports;
        std::vector<Find> finds;
        std::vector<std::pair<int, int>> endedSkills;
    };

    SpyState* find(int id);
    SpyState& hire(int sid, int playerId, int now);
    int unlockable() const; // a sid; 0 while nobody is
    bool takeDoubledBattle(PlayerState& player);
    const SpyState* guard() const; // the strongest of those who patrol
    void addReport(SpyReportState report, int playerId);
    const SpyReportState* findReport(int id) const;
    void addEnergy(int amount);

    std::vector<SpyState> hired;
    std::vector<VisitState> visits;
    std::vector<SpyReportState> reports; // the oldest first
    int lastReport = 0;
    int energy = 0;
    int energyAt = 0; // up to when it has been counted
    int day = 0; // that the purchases belong to
    int purchases = 0; // of experience
    bool hasTrained = false; // and confirmed it
    int guideStep = 0;
    std::map<int, int> doubledBattles; // how many are left, by service
    News news;
};

// As the game reads them all
void writeSpies(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeFoundIsland(client::IoBuffer& buffer, int cell); // by an assault

// Travels, duels and torpedoes, in which others have a part
int nextSpyAction(const RealmState& realm);
void moveSpies(RealmState& realm, int now);

// Where a port lies that a player's spies look at, as the game reads it
void writeInvestigation(client::IoBuffer& buffer, const PlayerState& owner, const PlayerState& target, int now);

} // namespace practice

#pragma once

#include "game/alliance/AllianceBanner.h"
#include "game/alliance/AllianceInBattle.h"
#include "game/alliance/AllianceInfo.h"
#include "game/alliance/AllianceRules.h"
#include "game/alliance/DoubleDonation.h"
#include "game/alliance/JoinRules.h"
#include "game/alliance/MemberInfo.h"
#include "game/alliance/MemberRequestInfo.h"
#include "game/alliance/PaychecksManager.h"
#include "game/alliancebattle/AllianceFight.h"
#include "sample/campaign/Challenge.h"
#include "sample/skill/AllianceSkill.h"

#include <array>
#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// The player's own alliance. The whole of it comes with each login, and when the player joins or founds an alliance.
// After that the pushes of AlliancePort keep it up to date, and each change is told on the global event bus.
class Alliance : public engine::Object, public AllianceRules {
public:
    static constexpr int eventJoined = 1157; // fired when the player has joined or founded an alliance
    static constexpr int eventLeft = 1144; // fired when the player has left his alliance, was removed from it, or it was dissolved
    static constexpr int eventDismissed = 1145;
    static constexpr int eventRank = 1142; // fired when the alliance's rank or its power has changed
    static constexpr int eventTexts = 1143;
    static constexpr int eventBanner = 2074;
    static constexpr int eventJoinRules = 1949;
    static constexpr int eventRequests = 1151;
    static constexpr int eventMemberRenamed = 1332;
    static constexpr int eventExp = 1155;
    static constexpr int eventLevel = 1156;
    static constexpr int eventGrowth = 1158; // fired when donations, experience, skills, or what donations bring have changed
    static constexpr int eventDoubleDonation = 3069; // fired when the time when double donation ends, or can begin again, has changed
    static constexpr int eventDonationLook = 3071; // fired when double donation has begun or ended
    static constexpr int eventDonationPrice = 3072; // fired when donations no longer cost what the player was told
    static constexpr int eventChallenges = 1162;
    static constexpr int eventWars = 2386;
    static constexpr int eventPaychecks = 2390;
    // The events listed from here to eventEnemyRemoved have a name as their source.
    static constexpr int eventMemberAdded = 1149;
    static constexpr int eventMemberRemoved = 1152;
    static constexpr int eventMemberOnline = 1160;
    static constexpr int eventMemberDonated = 1164;
    static constexpr int eventEnemyAdded = 1324; // the new enemy's name; also fired by changeI, with the cell of the player's home
    static constexpr int eventEnemyRemoved = 1325; // the former enemy's name; also fired by changeI, with the cell of the player's home
    static constexpr int eventOffice = 1153; // fired by changeO with a member's new office as an Integer, and his name
    static constexpr int eventWarState = 1328; // fired with an Integer: 1 while a war is near or under way, else 0

    static Alliance* own(); // null while the player has no alliance
    static int ownId(); // 0 while the player has no alliance
    static bool isOwn(std::string_view name);

    void bytesRead(client::IoBuffer* buffer);
    // Copies from the state before a new login what the server doesn't send again.
    void takeOver(const Alliance& before);
    void run(int now); // called each second
    void beginDay(); // starts to count the day's donations from 0

    int getId() const { return m_id; }
    const std::string& getName() const { return m_name; }
    void setName(const std::string& name);
    int getPower() const { return m_power; }
    const std::string& getInfo() const { return m_info; } // what the alliance tells everybody
    const std::string& getNotice() const { return m_notice; } // what the alliance tells its members
    void setTexts(const std::string& info, const std::string& notice);
    const AllianceBanner& getBanner() const { return m_banner; }
    void setBanner(const AllianceBanner& banner);
    int getFreeCount() const { return m_freeCount; } // how many changes of the banner still cost nothing
    const JoinRules& getJoinRules() const { return m_joinRules; }
    void setJoinRules(const JoinRules& rules);
    int getRank() const { return m_rank; } // the place among all alliances; 0 until the server has told it
    void setRank(int rank);
    // Takes rank and power from a row of a ranking, which is newer than what the game knew of this alliance or of an
    // enemy.
    void follow(const AllianceInfo& listed);

    int getLevel() const { return m_level; }
    void setLevel(int level);
    int getExp() const { return m_exp; } // experience towards the next level
    void setExp(int exp);
    int getExpRequire() const;
    const std::vector<engine::Ref<AllianceSkill>>& getSkillArray() const { return m_skills; }
    void addSkill(const engine::Ref<AllianceSkill>& skill); // replaces a skill with the same sid
    engine::Ref<AllianceSkill> getAllianceSkill(int sid) const; // a skill as it begins, if the alliance hasn't improved it yet
    std::vector<engine::Ref<AllianceSkill>> getSkillList() const; // all skills that an alliance can have, in the order of the screen
    int getDonateCount(int kind) const; // how often the player has donated this kind today
    void setDonateCount(int kind, int count);
    // The price of a donation after `count` others on the same day; null if no more are allowed.
    static const Donate* getDonateData(int count, int kind);
    DoubleDonation& getDoubleDonation() { return m_doubleDonation; }

    using Members = std::vector<engine::Ref<MemberInfo>>;
    enum CompareType { ByPower, ByDay, ByWeek, ByMonth, ByAllDonations };
    const Members& getMemberArray() const { return m_members; }
    Members getSortedMembers(CompareType compareType) const; // the player first, then the others by office and power, or by donations
    MemberInfo* getMember(std::string_view name) const;
    MemberInfo* getMember(int id) const;
    int getOwnMilitaryRank() const; // the player's office
    const std::string& getLeaderName() const { return m_leaderName; }
    int getMemberCount() const; // how many members the alliance can have
    void addMember(const engine::Ref<MemberInfo>& member); // a member whom the list already has gets his new level and power
    // Sets the player's own level and power in the list of members, since not every server tells them between two logins.
    void keepOwnStrength();
    void setStrength(const std::string& name, int level, int power);
    void removeMember(std::string_view name);
    void renameMember(int id, const std::string& name);
    void setMemberMilitaryRank(std::string_view name, int rank);
    const std::vector<engine::Ref<MemberRequestInfo>>& getRequestArray() const { return m_requests; }
    void addRequest(const engine::Ref<MemberRequestInfo>& request);
    void removeRequest(std::string_view name);
    void renameRequest(int id, const std::string& name);
    void clearRequests();

    using Challenges = std::vector<engine::Ref<Challenge>>;
    const Challenges& getChallengeArray() const { return m_challenges; }
    const Challenges& getAdvanceChallengeArray() const { return m_advanceChallenges; }
    Challenge* getChallenge(int sid) const; // an ordinary or an advanced challenge
    const std::vector<engine::Ref<AllianceInfo>>& getEnemyArray() const { return m_enemies; }
    void addEnemyAlliance(client::IoBuffer* buffer);
    void removeEnemyAlliance(int id);
    const std::vector<engine::Ref<AllianceInBattle>>& getBattleListForAlliance() const { return m_wars; }
    void readWars(client::IoBuffer* buffer);
    bool isAtWar() const; // whether a war is near or under way
    bool isInWarWith(std::string_view name) const; // also while the declaration of war isn't answered
    bool allianceWarnState() const; // fires eventWarState and returns isAtWar
    // Whether a declared war, with this alliance or with any, forbids what the player wants to do. A toast tells him
    // so.
    bool checkDeclareWarLimit(std::string_view name = {}) const;
    AllianceFight& getFight() { return m_fight; }

    PaychecksManager& getPaychecksManager() { return m_paychecks; }

private:
    static constexpr int donationKinds = 6; // kinds of donations; the last one isn't used

    void readChallenges(client::IoBuffer* buffer);
    bool readEnemy(client::IoBuffer* buffer);
    MemberInfo* ownRow() const; // the player's entry among the members
    void addPower(std::int64_t power);

    int m_id = 0;
    std::string m_name;
    std::string m_leaderName;
    int m_power = 0; // the power that the server has told, with the members' changes since
    std::set<int> m_countedAnew; // ids of members whose latest growth m_power may include already, though the game hasn't been told of it
    std::string m_info;
    std::string m_notice;
    AllianceBanner m_banner;
    int m_freeCount = 0;
    JoinRules m_joinRules;
    int m_rank = 0;
    int m_level = 0;
    int m_exp = 0;
    std::vector<engine::Ref<AllianceSkill>> m_skills;
    std::array<int, donationKinds> m_donateCounts {};
    DoubleDonation m_doubleDonation;
    bool m_wasDoubled = false;
    Members m_members;
    std::vector<engine::Ref<MemberRequestInfo>> m_requests;
    Challenges m_challenges;
    Challenges m_advanceChallenges;
    std::vector<engine::Ref<AllianceInfo>> m_enemies;
    std::vector<engine::Ref<AllianceInBattle>> m_wars;
    AllianceFight m_fight { *this };
    PaychecksManager m_paychecks;
};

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

// The player's own alliance. It comes whole with a login, and when he joins or founds one. After that the pushes of
// AlliancePort keep it right, and each change is told on the global event bus.
class Alliance : public engine::Object, public AllianceRules {
public:
    // Without a source:
    static constexpr int eventJoined = 1157; // or founded one. It is there.
    static constexpr int eventLeft = 1144; // or was removed, or it is no more. The player has none.
    static constexpr int eventDismissed = 1145; // the same, where he has dissolved it himself
    static constexpr int eventRank = 1142; // or the power, as a ranking tells it
    static constexpr int eventTexts = 1143;
    static constexpr int eventBanner = 2074;
    static constexpr int eventJoinRules = 1949;
    static constexpr int eventRequests = 1151;
    static constexpr int eventMemberRenamed = 1332;
    static constexpr int eventExp = 1155;
    static constexpr int eventLevel = 1156;
    static constexpr int eventGrowth = 1158; // donations, experience, skills, or what donations bring
    static constexpr int eventDoubleDonation = 3069; // its times
    static constexpr int eventDonationLook = 3071; // it has begun or ended, or a promotion like it
    static constexpr int eventDonationPrice = 3072; // is no longer what the player was told
    static constexpr int eventChallenges = 1162;
    static constexpr int eventWars = 2386;
    static constexpr int eventPaychecks = 2390;
    // With a name as the source:
    static constexpr int eventMemberAdded = 1149;
    static constexpr int eventMemberRemoved = 1152;
    static constexpr int eventMemberOnline = 1160;
    static constexpr int eventMemberDonated = 1164;
    static constexpr int eventEnemyAdded = 1324; // an alliance; by changeI with the cell of the player's home, for the map
    static constexpr int eventEnemyRemoved = 1325; // in both forms, too
    // With an Integer as the source:
    static constexpr int eventOffice = 1153; // by changeO, with the member's name
    static constexpr int eventWarState = 1328; // 1 while a war is near or under way

    static constexpr int highestLevel = 100;

    static Alliance* own(); // null where the player has none
    static int ownId(); // 0 without one
    static bool isOwn(std::string_view name);

    void bytesRead(client::IoBuffer* buffer);
    // What no message of the server repeats, from the same alliance before
    void takeOver(const Alliance& before);
    void run(int now); // each second
    void beginDay(); // donations are counted anew

    int getId() const { return m_id; }
    const std::string& getName() const { return m_name; }
    void setName(const std::string& name);
    int getPower() const { return m_power; }
    const std::string& getInfo() const { return m_info; } // for everybody
    const std::string& getNotice() const { return m_notice; } // for members
    void setTexts(const std::string& info, const std::string& notice);
    const AllianceBanner& getBanner() const { return m_banner; }
    void setBanner(const AllianceBanner& banner);
    int getFreeCount() const { return m_freeCount; } // changes of the banner that cost nothing
    const JoinRules& getJoinRules() const { return m_joinRules; }
    void setJoinRules(const JoinRules& rules);
    int getRank() const { return m_rank; } // among all alliances; 0 until the server has told it
    void setRank(int rank);
    void follow(const AllianceInfo& listed); // a row of a ranking, which is newer than what is known of it or of an enemy

    // Growth
    int getLevel() const { return m_level; } // from 1
    void setLevel(int level);
    int getExp() const { return m_exp; } // towards the next level
    void setExp(int exp);
    int getExpRequire() const;
    const std::vector<engine::Ref<AllianceSkill>>& getSkillArray() const { return m_skills; }
    void addSkill(const engine::Ref<AllianceSkill>& skill); // in place of one with its sid
    engine::Ref<AllianceSkill> getAllianceSkill(int sid) const; // one that it hasn't got is as it begins
    std::vector<engine::Ref<AllianceSkill>> getSkillList() const; // all that there are, as they are shown
    int getDonateCount(int kind) const; // of the player, today
    void setDonateCount(int kind, int count);
    static const Donate* getDonateData(int count, int kind); // the next step; null after the last one
    DoubleDonation& getDoubleDonation() { return m_doubleDonation; }

    // Members, and who wants to be one
    using Members = std::vector<engine::Ref<MemberInfo>>;
    enum CompareType { ByPower, ByDay, ByWeek, ByMonth, ByAllDonations };
    const Members& getMemberArray() const { return m_members; }
    Members getSortedMembers(CompareType compareType) const; // the player, then by office, and within it by this
    MemberInfo* getMember(std::string_view name) const;
    MemberInfo* getMember(int id) const;
    int getOwnMilitaryRank() const; // the player's office
    const std::string& getLeaderName() const { return m_leaderName; }
    int getMemberCount() const; // most members
    void addMember(const engine::Ref<MemberInfo>& member); // or what has become of one
    // Not every server tells it between two logins; these are for what is known since.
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

    // What it fights
    using Challenges = std::vector<engine::Ref<Challenge>>;
    const Challenges& getChallengeArray() const { return m_challenges; }
    const Challenges& getAdvanceChallengeArray() const { return m_advanceChallenges; }
    Challenge* getChallenge(int sid) const; // of both
    const std::vector<engine::Ref<AllianceInfo>>& getEnemyArray() const { return m_enemies; }
    void addEnemyAlliance(client::IoBuffer* buffer);
    void removeEnemyAlliance(int id);
    const std::vector<engine::Ref<AllianceInBattle>>& getBattleListForAlliance() const { return m_wars; }
    void readWars(client::IoBuffer* buffer);
    bool isAtWar() const; // or soon is
    bool isInWarWith(std::string_view name) const; // also while it isn't answered
    bool allianceWarnState() const; // the same, and tells it
    // Whether a war, with this alliance or with any, forbids what the player wants; he is told so.
    bool checkDeclareWarLimit(std::string_view name = {}) const;
    AllianceFight& getFight() { return m_fight; }

    PaychecksManager& getPaychecksManager() { return m_paychecks; }

private:
    static constexpr int donationKinds = 6; // the last one isn't used

    void readChallenges(client::IoBuffer* buffer);
    bool readEnemy(client::IoBuffer* buffer);
    MemberInfo* ownRow() const; // the player's among the members
    void addPower(std::int64_t power);

    int m_id = 0;
    std::string m_name;
    std::string m_leaderName;
    int m_power = 0; // as the server has told it, with what has changed since
    std::set<int> m_countedAnew; // members whose growth up to then may be in it, though nobody has told it here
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

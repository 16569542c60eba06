#pragma once

#include "common/EnergyRules.h"
#include "engine/base/Geometry.h"
#include "sample/island/ChoiceFleet.h"
#include "sample/role/PlayerParts.h"
#include "sample/role/Role.h"

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Node;
}
class Accumulation;
class Achievement;
class ActivationTask;
class AttrAdjustment;
class AwardObj;
class BookMark;
class Challenge;
class ChapterService;
class CheckPointInfo;
class Consumer;
class EQChallengePoint;
class Equipment;
class EquipmentMaterial;
class Fleet;
class FriendEvent;
class FriendInfo;
class GrowUpActivity;
class Island;
class KingOfServerDataStruct;
class LimitAward;
class LimiteProp;
class NormalProp;
class Prop;
class RuinsPointInfo;
class Service;
class Skill;
class Task;
class TearPointInfo;
class VipRestrictedToBuy;

// The player who is logged in, as far as this client knows him. The server decides about his state; between two of its
// messages, this class works out by the same rules what changes. Each subject has a source file of its own, such as
// PlayerBag.cpp.
class Player : public Role {
public:
    // Tables of the static data. Where a comment says nothing else, they begin with level 1 or VIP level 0.
    static inline std::vector<int> playerReputationArray;
    static inline std::vector<int> troopTakeArray; // how many ships each place of a fleet takes, by level
    static inline std::vector<int> rankUpLevelArray;
    static inline std::vector<int> rankUpMoneyArray;
    static inline std::vector<int> dailyHonorArray;
    static inline std::vector<int> commanderTroopsArray;
    static inline std::vector<int> commanderSuccessArray; // the chance of the commander's next promotion, in percent, by his level from 0
    static inline std::vector<int> ACTION_FLEETS; // how many fleets can be under way at once, by VIP level
    static inline std::vector<int> GEM_FOR_VIP; // how many bought gems it takes to reach each VIP level, from 1
    static inline std::vector<int> VIP4BUILD_QUEUE;
    static inline std::vector<int> BUILD_QUEUE_PRICE; // pairs: the number of a building crew, and its price
    static inline std::vector<int> VIP4TASK_REST_QUEUE;
    static inline std::vector<int> boomConfigerArray; // the prosperity that it takes to reach each level of prosperity, from 1
    static inline std::vector<int> boomProductBuffConfigerArray;
    static inline std::vector<int> boomFightBuffConfigerArray;
    static inline int boomProductBuffSid = 0;
    static inline std::vector<int> boomFightBuffSidArray;
    static inline int boomGemCostOnePoint = 0;
    static inline int boomGemCostLimit = 0;
    static inline int changeAllianceBannerPrice = 0;
    static inline int allianceDeclareWarPrice = 0;
    static inline std::map<int, engine::Color3> allianceBannerColor;
    static inline std::map<int, std::string> allianceBannerModel;
    static inline std::map<int, std::string> allianceBannerMinModel;
    static inline std::map<int, std::string> allianceBannerPicture;
    static inline std::map<int, std::string> allianceBannerMinPicture;
    static constexpr engine::Color3 boomColorGreen { 66, 255, 28 };
    static constexpr engine::Color3 boomColorYellow { 234, 237, 5 };
    static constexpr engine::Color3 boomColorRed { 203, 33, 5 };

    static constexpr int eventChanged = 1014; // much of the player may have changed, or another object has replaced him
    static constexpr int eventEnergy = 1015;
    static constexpr int eventServices = 1021;
    static constexpr int eventRankUp = 1023;
    static constexpr int eventReputation = 1026;
    static constexpr int eventReputationLevel = 1027;
    static constexpr int eventLevelUp = 1029;
    static constexpr int eventGems = 1030;
    static constexpr int eventMoney = 1031;
    static constexpr int eventBag = 1032;
    static constexpr int eventScores = 1094;
    static constexpr int eventVipLevel = 1277;
    static constexpr int eventQuartermaster = 2949; // fired when the quartermaster's shops have been read anew, with the whole player

    Player();
    explicit Player(engine::Ref<Island> island);
    Player(const Player& other); // the copy gets an island of its own
    ~Player() override;
    engine::Ref<engine::Object> copyWithZone(engine::Object* target) const override;
    std::string toString() const override { return Role::toString(); }

    // Reads the player's whole state from the server's message. Meanwhile, this object already is Global::player; where
    // the message breaks off, the player before comes back.
    void bytesRead(client::IoBuffer* buffer) override;
    void readActive(client::IoBuffer* buffer);
    void readResource(client::IoBuffer* buffer);
    void readTask(client::IoBuffer* buffer);
    void readProp(client::IoBuffer* buffer);
    void readLimiteProp(client::IoBuffer* buffer);
    void readDiscountProp(client::IoBuffer* buffer);
    void readDailyDiscountProp(client::IoBuffer* buffer);
    void readService(client::IoBuffer* buffer);
    void readScores(client::IoBuffer* buffer);
    void readLimitAward(client::IoBuffer* buffer);
    void readAccumulationRecharge(client::IoBuffer* buffer);
    void readAccumulationConsumption(client::IoBuffer* buffer);
    void byteReadMaterialArray(client::IoBuffer* buffer);
    void byteReadEquipArray(client::IoBuffer* buffer);
    void byteReadExperienceProps(client::IoBuffer* buffer);
    void readHeadFrameSid(client::IoBuffer* buffer);
    void readReinforcementsArray(client::IoBuffer* buffer);
    void readGreatMultFleetIso(client::IoBuffer* buffer);
    void readFriends(client::IoBuffer* buffer); // also reads how many greetings the player has sent and taken today
    void byteReadGMSetting(client::IoBuffer* buffer);
    // Copies from the player before what the server doesn't send with a whole player.
    void takeOverLoginData(const Player& before);

    void addExp(int amount);
    std::int64_t getExpRequire() const;
    void addReputation(int amount);
    int getReputationRequire() const;
    void setPlayerRank(int rank);
    int getRankUpLevelRequire() const;
    int getRankUpMoneyRequire() const;
    int getDailyHonor() const;
    bool checkPromoteRank() const;
    int getCommanderTroops() const;
    int getCommanderSuccess() const;
    int getActionFleetNum() const;
    int getTroopTakeNum() const;

    // The first resources are metal, oil, silicon, uranium and money. An index counts them from 0, a kind from 1.
    std::int64_t getResourceByType(int index) const;
    std::int64_t getResource(int kind) const { return getResourceByType(kind - 1); }
    void setResource(int kind, std::int64_t amount);
    std::int64_t getMetal() const { return getResourceByType(0); }
    std::int64_t getOil() const { return getResourceByType(1); }
    std::int64_t getSilicon() const { return getResourceByType(2); }
    std::int64_t getUranium() const { return getResourceByType(3); }
    std::int64_t getMoney() const { return getResourceByType(4); }
    std::int64_t getGemNum() const { return getResourceByType(5); }
    std::int64_t getMaxGemNum() const { return getResourceByType(6); } // all gems ever bought, and the VIP points from rewards
    std::int64_t getHonourCoinNum() const { return getResourceByType(9); }
    void setMetal(std::int64_t amount) { m_resources[0] = amount; }
    void setOil(std::int64_t amount) { m_resources[1] = amount; }
    void setSilicon(std::int64_t amount) { m_resources[2] = amount; }
    void setUranium(std::int64_t amount) { m_resources[3] = amount; }
    void setMoney(std::int64_t amount); // counts a negative amount as 0
    void setGemNum(std::int64_t amount) { m_resources[5] = amount; }
    void setMaxGemNum(std::int64_t amount); // also sets the VIP level, which depends on them
    void setHonourCoinNum(std::int64_t amount) { m_resources[9] = amount; }
    void addGem(int amount);
    void decreaseGem(int amount);
    static int getVipCost(int index);
    std::int64_t getResourceLimit(int kind) const;
    // Takes the price of a thing, in resources and gems, so many times; a negative number gives it back.
    void pay(const Consumer& consumer, int times);
    // How many times the player's resources suffice for the price of a thing. Gems don't count.
    std::int64_t affordable(const Consumer& consumer) const;

    int getPropNum(int sid) const;
    bool checkOwnProp(int sid, int count) const { return getPropNum(sid) >= count; }
    Prop* getPropBySid(int sid) const;
    bool setBundleLength(int length); // the bag only grows: false unless the length is greater
    bool addProp(const engine::Ref<Prop>& prop);
    bool addProp(int sid, int count);
    bool removeProp(int sid, int count);
    bool removeProp(const Prop* prop);

    static int getMaxEnergy() { return EnergyRules::mostPoints; }
    int getEnergy() const { return m_energy[0]; }
    int getEnergyTime() const { return m_energy[1]; } // when the next point of energy comes
    int getEnergyCount() const { return m_energy[2]; } // how often the player has bought energy today
    void setEnergyCount(int count) { m_energy[2] = count; }
    void activeRecover(int now);
    int addEnergy(int amount);
    int decrEnergy(int amount);

    Service* getService(int sid) const;
    Service* getServiceByType(int type) const; // only a service that an item has granted
    Service* getTheServiceByType(int type) const;
    int getServiceTimeByType(int type) const;
    void removeService(int sid);
    void flushService(int now);
    bool getHasDebuffShow() const;
    bool activeLimitAward() const;
    int activationAward() const; // how many boxes for daily activity can be opened
    bool hasMonthCard() const;

    void resetAdjustment();
    void resetChapterBuff(AttrAdjustment* table) const;
    engine::Ref<ChapterService> getChapterBuff(int sid) const;
    static int getBoomLevel(int value);
    static int getBoomProductBuffLevel(int value);
    static int getBoomFightBuffLevel(int value);
    static int getBoomProductBuffValue(int value);
    static int getBoomFightBuffValue(int value);
    engine::Ref<AttrAdjustment> getEquipAttrAdjustment() const;
    void resetEquipment(AttrAdjustment* table) const;

    using EquipmentSlots = std::map<int, engine::Ref<Equipment>>; // the worn pieces by type
    void equip(const engine::Ref<Equipment>& piece);
    Equipment* getEquip(int style, int type) const;
    const EquipmentSlots& getEquipList(int style) const;
    void clearEquipmentList();
    std::vector<engine::Ref<Equipment>> getEquip(int sid) const;
    // Returns all pieces of one style. On the way, it marks every piece that the player has as for sale, or not, and
    // prices it.
    std::vector<engine::Ref<Equipment>> getEquipArray(int style, bool sell) const;
    std::vector<engine::Ref<Equipment>> getEquipArray(int style, int type) const;
    Equipment* getEquipMentByUid(int uid) const;
    // The least experienced piece with this sid that isn't chosen yet, or a made-up one if there is none
    engine::Ref<Equipment> getEquipSortExp(int sid) const;
    std::vector<engine::Ref<EquipmentMaterial>>& getExpPropArray(bool sell);
    int getExpPropCountBySid(int sid) const;
    std::vector<engine::Ref<EquipmentMaterial>> getExpPropAndCountArray() const;
    EquipmentMaterial* getMaterialFromArray(int sid) const;
    int getEquipmentMaterialNumBySid(int sid) const;
    void addEquipmentBySid(int sid, int exp, int uid);
    void addExpPropBySid(int sid, int uid);
    void removeEquipmentBySid(int sid, int uid);
    void removeExpPropBySid(int sid, int uid);
    void setEquipmentMaterialBySid(int sid, int count);

    using AchievementsBySid = std::map<int, engine::Ref<Achievement>>;
    void addTask(const engine::Ref<Task>& task);
    void addSoleTask(const engine::Ref<Task>& task); // replaces the task with the same sid
    Task* getTaskBySid(int sid) const;
    std::vector<engine::Ref<Task>> getTaskByType(int type) const; // the newest first
    const AchievementsBySid* getAchievementByType(int category) const;
    Achievement* getAchievementBySid(int sid) const;
    int getCombTaskMark(int key) const;
    void setDayTaskCount(int key, int count) { m_combTaskMarks[key] = count; }

    Skill* getSkill(int sid) const;
    void addSkill(const engine::Ref<Skill>& skill);
    void removeSkill(const Skill* skill);
    void removeSkill(int sid);
    Skill* getLabSkill(int sid) const;
    int getLabSkillLevelBySid(int sid) const;
    void setLabSkillLevelBySid(int sid, int level);
    float getLabSkillLifeBySid(int sid) const;
    float getLabSkillAttackBySid(int sid) const;
    float getNextLabSkillLifeBySid(int sid) const;
    float getNextLabSkillAttackBySid(int sid) const;
    int getUpgradeLabSkillConsumeBySid(int sid) const;

    // The player's stars in a chapter of the campaign, two bits for each point
    int getChapterMark(int chapter) const;
    void setChapterMark(int chapter, int mark);
    int getTearMark(int chapter) const;
    void setTearMark(int chapter, int mark);
    int getRuinsChapterMark(int chapter) const;
    void setRuinsChapterMark(int chapter, int mark);
    EQChallengePoint* getEQChapterPoint(int sid);

    std::vector<engine::Ref<FriendInfo>> getIntimacyArray() const;
    int getUntreatedFriendEventNum() const;
    bool checkFriendList(std::string_view name) const;
    bool checkBlackList(std::string_view name) const;
    std::vector<engine::Ref<FriendEvent>> getFriendEventList(int type) const;
    std::vector<engine::Ref<FriendEvent>> getFriendChange() const;

    // Each of these also sends the lucky rate to the server, which stores it.
    void addLuckyRate();
    void clearLuckyRate();
    void saveLuckyRate();

    bool getBuildIsRequest(int site) const;
    bool getPropIsRequest(int site) const;
    int getChallengeTime() const; // seconds until the player may fight in the arena again
    void setChallengeTime(int seconds);
    int getWorldBossChallengeTime() const;
    void setWorldBossChallengeTime(int seconds);

    // Whether a button gets a mark, since something waits for the player there. The area is a part of the game, the code a
    // button in it: see Bubble.h.
    bool isShowBubble(int area, int code, const std::vector<engine::Ref<Challenge>>* challenges = nullptr) const;
    // Draws a portrait in its frame; without the portrait where headSid is -1.
    static engine::Ref<engine::Node> createRoleHeadNode(int headSid, int frameSid, engine::Size size);

    int getId() const { return m_id; }
    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }
    std::int64_t getExp() const { return m_exp; }
    void setExp(std::int64_t exp) { m_exp = exp; }
    int getPlayerRank() const { return m_playerRank; }
    int getCommanderLevel() const { return m_commanderLevel; }
    void setCommanderLevel(int commanderLevel) { m_commanderLevel = commanderLevel; }
    int getUser_state() const { return m_user_state; }
    int getReputationLevel() const { return m_reputationLevel; }
    int getReputation() const { return m_reputation; }
    int getTaskMark() const { return m_taskMark; }
    void setTaskMark(int taskMark) { m_taskMark = taskMark; }
    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    int getCurrHeadSid() const { return m_currHeadSid; }
    void setCurrHeadSid(int currHeadSid) { m_currHeadSid = currHeadSid; }
    int getCurrFrameSid() const { return m_currFrameSid; }
    void setCurrFrameSid(int currFrameSid) { m_currFrameSid = currFrameSid; }
    int getIsLandIndex() const { return m_isLandIndex; }
    void setIsLandIndex(int isLandIndex) { m_isLandIndex = isLandIndex; }
    int getWeatherType() const { return m_weatherType; }
    bool getIsAutoBuild() const { return m_isAutoBuild; }
    void setIsAutoBuild(bool isAutoBuild) { m_isAutoBuild = isAutoBuild; }
    bool getIsRoleCreated() const { return m_isRoleCreated; }
    void setIsRoleCreated(bool isRoleCreated) { m_isRoleCreated = isRoleCreated; }
    bool getIsUnlockAccount() const { return m_isUnlockAccount; }
    void setIsUnlockAccount(bool isUnlockAccount) { m_isUnlockAccount = isUnlockAccount; }
    int getGmState() const { return m_gmState; }
    int getFightScore() const { return m_fightScore; }
    void setFightScore(int fightScore) { m_fightScore = fightScore; }
    int getHonorScore() const { return m_honorScore; }
    void setHonorScore(int honorScore) { m_honorScore = honorScore; }
    int getLuckyRate() const { return m_luckyRate; }
    int getDonateUpPoint() const { return m_donateUpPoint; }
    void setDonateUpPoint(int donateUpPoint) { m_donateUpPoint = donateUpPoint; }

    // The prosperity of the player's port
    int getBoomValue() const { return m_boomValue; }
    void setBoomValue(int boomValue) { m_boomValue = boomValue; }
    int getBoomLimitValue() const { return m_boomLimitValue; }
    void setBoomLimitValue(int boomLimitValue) { m_boomLimitValue = boomLimitValue; }

    int getDailyReawrdCount() const { return m_dailyReawrdCount; }
    void setDailyReawrdCount(int dailyReawrdCount) { m_dailyReawrdCount = dailyReawrdCount; }
    int getDailyAwardDate() const { return m_dailyAwardDate; }
    int getLuckDrawCount() const { return m_luckDrawCount; }
    void setLuckDrawCount(int luckDrawCount) { m_luckDrawCount = luckDrawCount; }
    int getLuckyLottoCount() const { return m_luckyLottoCount; }
    void setLuckyLottoCount(int luckyLottoCount) { m_luckyLottoCount = luckyLottoCount; }
    int getFreeLottoCount() const { return m_freeLottoCount; }
    void setFreeLottoCount(int freeLottoCount) { m_freeLottoCount = freeLottoCount; }
    // This and all other times of the player are those of the device's clock.
    int getFreeLottoTime() const { return m_freeLottoTime; }
    void setFreeLottoTime(int freeLottoTime) { m_freeLottoTime = freeLottoTime; }
    int getFreeLottoLimitCount() const { return m_freeLottoLimitCount; }
    bool getLowLottoFlag() const { return m_lowLottoFlag; }
    void setLowLottoFlag(bool lowLottoFlag) { m_lowLottoFlag = lowLottoFlag; }
    bool getHighLottoFlag() const { return m_highLottoFlag; }
    void setHighLottoFlag(bool highLottoFlag) { m_highLottoFlag = highLottoFlag; }
    int getPlayerLottoMark() const { return m_playerLottoMark; }
    void setPlayerLottoMark(int playerLottoMark) { m_playerLottoMark = playerLottoMark; }
    int getResetTaskCount() const { return m_resetTaskCount; }
    void setResetTaskCount(int resetTaskCount) { m_resetTaskCount = resetTaskCount; }
    int getChallengeCount() const { return m_challengeCount; }
    void setChallengeCount(int challengeCount) { m_challengeCount = challengeCount; }
    int getFirstChargeCount() const { return m_firstChargeCount; }
    void setFirstChargeCount(int firstChargeCount) { m_firstChargeCount = firstChargeCount; }
    bool getIsFirstRecharge() const { return m_isFirstRecharge; }
    void setIsFirstRecharge(bool isFirstRecharge) { m_isFirstRecharge = isFirstRecharge; }
    bool getIsNeedProcess() const { return m_isNeedProcess; }
    void setIsNeedProcess(bool isNeedProcess) { m_isNeedProcess = isNeedProcess; }
    int getEnergyValue() const { return m_energyValue; }
    void setEnergyValue(int energyValue) { m_energyValue = energyValue; }
    bool getIsCanGetEnergy() const { return m_isCanGetEnergy; }
    void setIsCanGetEnergy(bool isCanGetEnergy) { m_isCanGetEnergy = isCanGetEnergy; }
    int getReinforcementsTime() const { return m_reinforcementsTime; }
    void setReinforcementsTime(int reinforcementsTime) { m_reinforcementsTime = reinforcementsTime; }
    bool getIsReinforcements() const { return m_isReinforcements; }
    void setIsReinforcements(bool isReinforcements) { m_isReinforcements = isReinforcements; }
    int getCoverFleet() const { return m_coverFleet; }
    void setCoverFleet(int coverFleet) { m_coverFleet = coverFleet; }
    int getFlyPlaneCount() const { return m_flyPlaneCount; }
    void setFlyPlaneCount(int flyPlaneCount) { m_flyPlaneCount = flyPlaneCount; }
    int getPlayerGetRewardsTime() const { return m_playerGetRewardsTime; }
    void setPlayerGetRewardsTime(int playerGetRewardsTime) { m_playerGetRewardsTime = playerGetRewardsTime; }
    int getDailyDiscountTime() const { return m_dailyDiscountTime; }
    bool getVipRestrictedToBuyWarn() const { return m_vipRestrictedToBuyWarn; }
    void setVipRestrictedToBuyWarn(bool vipRestrictedToBuyWarn) { m_vipRestrictedToBuyWarn = vipRestrictedToBuyWarn; }
    // Whether an order has just been delivered, so that the next one moves up. The next second or a new order ends this.
    bool getProductionStatus() const { return m_productionStatus; }
    void setProductionStatus(bool productionStatus) { m_productionStatus = productionStatus; }

    // When the player's month card ends
    int getTime() const { return m_time; }
    void setTime(int time) { m_time = time; }
    int getDays() const { return m_days; }
    void setDays(int days) { m_days = days; }
    int getReceive() const { return m_receive; }
    void setReceive(int receive) { m_receive = receive; }
    bool getShowPay() const { return m_showPay; }
    void setShowPay(bool showPay) { m_showPay = showPay; }

    // The player's rank in the arena yesterday
    int getChallengeRankYesterday() const { return m_challengeRankYesterday; }
    void setChallengeRankYesterday(int challengeRankYesterday) { m_challengeRankYesterday = challengeRankYesterday; }
    bool getIsGetChallengeAward() const { return m_isGetChallengeAward; }
    void setIsGetChallengeAward(bool isGetChallengeAward) { m_isGetChallengeAward = isGetChallengeAward; }
    bool getCLG_StartAction() const { return m_cLG_StartAction; }
    void setCLG_StartAction(bool cLG_StartAction) { m_cLG_StartAction = cLG_StartAction; }
    int getPlayerChallengeCount() const { return m_playerChallengeCount; }
    void setPlayerChallengeCount(int playerChallengeCount) { m_playerChallengeCount = playerChallengeCount; }
    const std::string& getChallenge_noname() const { return m_challenge_noname; }
    void setChallenge_noname(std::string challenge_noname) { m_challenge_noname = std::move(challenge_noname); }
    bool getCrossServerTournamentIsVisible() const { return m_crossServerTournamentIsVisible; }
    void setCrossServerTournamentIsVisible(bool crossServerTournamentIsVisible)
    {
        m_crossServerTournamentIsVisible = crossServerTournamentIsVisible;
    }

    // The player's points for daily activity
    int getPlayerActivationValue() const { return m_playerActivationValue; }
    void setPlayerActivationValue(int playerActivationValue) { m_playerActivationValue = playerActivationValue; }
    int getPlayerActivationTime() const { return m_playerActivationTime; }
    void setPlayerActivationTime(int playerActivationTime) { m_playerActivationTime = playerActivationTime; }
    int getPlayerActivationCount() const { return m_playerActivationCount; }
    void setPlayerActivationCount(int playerActivationCount) { m_playerActivationCount = playerActivationCount; }

    // How many greetings the player has sent to friends today
    int getInterActionCount() const { return m_interActionCount; }
    void setInterActionCount(int interActionCount) { m_interActionCount = interActionCount; }
    int getRecieveCount() const { return m_recieveCount; }
    void setRecieveCount(int recieveCount) { m_recieveCount = recieveCount; }
    int getInterActionLimitCount() const { return m_interActionLimitCount; }
    void setInterActionLimitCount(int interActionLimitCount) { m_interActionLimitCount = interActionLimitCount; }
    int getRecieveLimitCount() const { return m_recieveLimitCount; }
    void setRecieveLimitCount(int recieveLimitCount) { m_recieveLimitCount = recieveLimitCount; }
    int getIntimacy() const { return m_intimacy; }
    void setIntimacy(int intimacy) { m_intimacy = intimacy; }
    int getWorldChatNum() const { return m_worldChatNum; }
    void setWorldChatNum(int worldChatNum) { m_worldChatNum = worldChatNum; }
    int getAllianceChatNum() const { return m_allianceChatNum; }
    void setAllianceChatNum(int allianceChatNum) { m_allianceChatNum = allianceChatNum; }
    int getChatSelfNum() const { return m_chatSelfNum; }
    void setChatSelfNum(int chatSelfNum) { m_chatSelfNum = chatSelfNum; }
    bool getGiftBagButtonFlag() const { return m_giftBagButtonFlag; }
    void setGiftBagButtonFlag(bool giftBagButtonFlag) { m_giftBagButtonFlag = giftBagButtonFlag; }
    bool getHadLabStarActivity() const { return m_hadLabStarActivity; }
    bool getIsDailyLottoShown() const { return m_isDailyLottoShown; }
    bool getShowUnBind() const { return m_showUnBind; }
    bool getShowBulletinBubble() const { return m_showBulletinBubble; }
    bool getHasNewBulletin() const { return m_hasNewBulletin; }
    void setHasNewBulletin(bool hasNewBulletin) { m_hasNewBulletin = hasNewBulletin; }
    bool getHasNewSystemNews() const { return m_hasNewSystemNews; }
    void setHasNewSystemNews(bool hasNewSystemNews) { m_hasNewSystemNews = hasNewSystemNews; }
    bool getIsInvitedByAlliance() const { return m_isInvitedByAlliance; }
    void setIsInvitedByAlliance(bool isInvitedByAlliance) { m_isInvitedByAlliance = isInvitedByAlliance; }
    void setNewAllianceWar_BubbleShow(bool newAllianceWar_BubbleShow) { m_newAllianceWar_BubbleShow = newAllianceWar_BubbleShow; }
    static bool getMineFullState(); // whether an officers' mine is dug out and waits for the player
    int getPlayerEquipmentMark() const { return m_playerEquipmentMark; }

    std::vector<engine::Ref<Task>>& getTask() { return m_task; }
    std::array<std::vector<engine::Ref<ActivationTask>>, 2>& getActivationTask() { return m_activationTask; }
    std::map<int, AchievementsBySid>& getAchievement() { return m_achievement; }
    std::vector<engine::Ref<Service>>& getServiceArray() { return m_serviceArray; }
    std::vector<engine::Ref<Prop>>& getPropArray() { return m_propArray; }
    int getBundleLength() const { return m_bundleLength; }
    std::vector<engine::Ref<Skill>>& getSkillArray() { return m_skillArray; }
    std::map<int, engine::Ref<ChapterService>>& getChapterBuffs() { return m_chapterBuff; }
    std::vector<engine::Ref<LimitAward>>& getLimitAward() { return m_limitAward; }
    std::vector<int>& getRequestBuildingArray() { return m_requestBuildingArray; }
    std::vector<int>& getRequestPropingArray() { return m_requestPropingArray; }
    std::vector<int>& getShopList() { return m_shopList; }
    std::vector<engine::Ref<LimiteProp>>& getLimitePropList() { return m_limitePropList; }
    std::vector<engine::Ref<NormalProp>>& getDiscountPropList() { return m_discountPropList; }
    std::vector<engine::Ref<Prop>>& getDailyDiscountPropList() { return m_dailyDiscountPropList; }
    std::vector<engine::Ref<BookMark>>& getBookMarkArray() { return m_bookMarkArray; }
    std::vector<engine::Ref<BookMark>>& getAllianBookMarkArray() { return m_allianBookMarkArray; }
    std::vector<engine::Ref<Fleet>>& getChallengeFleetArray() { return m_challengeFleetArray; }
    std::vector<engine::Ref<FriendInfo>>& getFriendList() { return m_friendList; }
    std::vector<engine::Ref<FriendInfo>>& getBlackList() { return m_blackList; }
    std::vector<engine::Ref<FriendInfo>>& getFrdCommendList() { return m_frdCommendList; }
    std::vector<engine::Ref<FriendEvent>>& getFriendEventList() { return m_friendEventList; }
    std::map<int, FleetPreset>& getMultFleetIso() { return m_multFleetIso; }
    std::map<int, FleetPreset>& getGreatMultFleetIso() { return m_greatMultFleetIso; }
    std::vector<engine::Ref<Equipment>>& getAllEquipArray() { return m_allEquipArray; }
    std::vector<engine::Ref<EquipmentMaterial>>& getExpPropArray() { return m_expPropArray; }
    std::vector<engine::Ref<EquipmentMaterial>>& getMaterialArray() { return m_materialArray; }
    std::vector<int>& getNumArray() { return m_numArray; }
    std::vector<engine::Ref<VipRestrictedToBuy>>& getVipRestrictedToBuy() { return m_vipRestrictedToBuy; }
    std::vector<int>& getRechargeRebatePromotion() { return m_rechargeRebatePromotion; }
    std::vector<engine::Ref<Accumulation>>& getAccumulationRechargeArray() { return m_accumulationRechargeArray; }
    std::vector<engine::Ref<Accumulation>>& getAccumulationConsumptionArray() { return m_accumulationConsumptionArray; }
    std::vector<engine::Ref<EQChallengePoint>>& getEQChapterArray() { return m_eQChapterArray; }
    std::vector<AwardObj>& getReinforcementsArray() { return m_reinforcementsArray; }
    std::map<int, bool>& getHeadSidDic() { return m_headSidDic; }
    std::vector<int>& getHeadFrameSid() { return m_headFrameSid; }
    PlayerParts& getParts() { return m_parts; } // what each feature keeps of this player
    Island* getIsland() const { return m_island.get(); }
    AttrAdjustment* getAttrAdjustment() const { return m_attrAdjustment.get(); }
    CheckPointInfo* getCheckPointInfo() const { return m_checkPointInfo.get(); }
    TearPointInfo* getTearPointInfo() const { return m_tearPointInfo.get(); }
    RuinsPointInfo* getRuinsPointInfo() const { return m_ruinsPointInfo.get(); }
    GrowUpActivity* getGrowUpPlan() const { return m_growUpPlan.get(); }
    KingOfServerDataStruct* getKingOfServerData() const { return m_kingOfServerData.get(); }

private:
    struct Step;
    static const Step steps[];

    void readFriendHelp(client::IoBuffer* buffer);
    void readEnergy(client::IoBuffer* buffer);
    void readActivationTask(client::IoBuffer* buffer);
    void readAchievement(client::IoBuffer* buffer);
    void readHeadInfo(client::IoBuffer* buffer);
    void readVipOffers(client::IoBuffer* buffer);
    static void readMultFleetIso(std::map<int, FleetPreset>& presets, client::IoBuffer* buffer);

    std::vector<std::int64_t> m_resources = std::vector<std::int64_t>(11);
    std::array<int, 3> m_energy {};
    std::map<int, int> m_combTaskMarks;
    std::map<int, engine::Ref<Skill>> m_labSkills;
    std::map<int, EquipmentSlots> m_equipped; // the worn pieces, by the ship type that wears them
    int m_challengeEnd = 0;
    int m_worldBossChallengeEnd = 0;

    int m_id = 0;
    int m_level = 0;
    std::int64_t m_exp = 0; // gathered since the last level
    int m_playerRank = 0; // the military rank
    int m_commanderLevel = 0;
    int m_user_state = 0; // the VIP level
    int m_reputationLevel = 0;
    int m_reputation = 0; // gathered since the last reputation level
    int m_taskMark = 0; // how far the player is in the tutorial
    std::string m_style; // the picture of the role in the static data
    int m_currHeadSid = 0;
    int m_currFrameSid = 0;
    int m_isLandIndex = 0; // the home's cell on the world map
    int m_weatherType = 0; // 0 sunshine, 1 rain, 2 snow
    bool m_isAutoBuild = true;
    bool m_isRoleCreated = true; // the player has chosen a name
    bool m_isUnlockAccount = false;
    int m_gmState = 0;
    int m_fightScore = 0;
    int m_honorScore = 0;
    int m_luckyRate = 0;
    int m_donateUpPoint = 0;
    int m_boomValue = 0;
    int m_boomLimitValue = 0;
    int m_dailyReawrdCount = 0; // how many daily rewards the player has taken today
    int m_dailyAwardDate = 0;
    int m_luckDrawCount = 0;
    int m_luckyLottoCount = 0;
    int m_freeLottoCount = 0; // how many free draws the player has used today
    int m_freeLottoTime = 0; // when the next free draw is possible, by the device's clock
    int m_freeLottoLimitCount = 0;
    bool m_lowLottoFlag = false; // after a low draw, the player still has to open one of the boxes
    bool m_highLottoFlag = false;
    int m_playerLottoMark = 0;
    int m_resetTaskCount = 0;
    int m_challengeCount = 0; // how often the player has fought the alliance's stages today
    int m_firstChargeCount = 0;
    bool m_isFirstRecharge = false;
    bool m_isNeedProcess = false;
    int m_energyValue = 0; // how much energy the support centre gives
    bool m_isCanGetEnergy = false;
    int m_reinforcementsTime = 0;
    bool m_isReinforcements = false; // a gift for new players can be taken, now or later
    int m_coverFleet = 0;
    int m_flyPlaneCount = 0;
    int m_playerGetRewardsTime = 0;
    int m_dailyDiscountTime = 0;
    bool m_vipRestrictedToBuyWarn = false;
    bool m_productionStatus = false;
    int m_time = 0;
    int m_days = 0;
    int m_receive = 2;
    bool m_showPay = false;
    int m_challengeRankYesterday = 0;
    bool m_isGetChallengeAward = false;
    bool m_cLG_StartAction = false;
    int m_playerChallengeCount = 0;
    std::string m_challenge_noname; // text of the notice about the arena's champion, which the port shows
    bool m_crossServerTournamentIsVisible = false;
    int m_playerActivationValue = 0;
    int m_playerActivationTime = 0;
    int m_playerActivationCount = 0; // a bit for each opened box for daily activity
    int m_interActionCount = 0;
    int m_recieveCount = 0;
    int m_interActionLimitCount = 0;
    int m_recieveLimitCount = 0;
    int m_intimacy = 0;
    int m_worldChatNum = 0;
    int m_allianceChatNum = 0;
    int m_chatSelfNum = 0;
    bool m_giftBagButtonFlag = true;
    bool m_hadLabStarActivity = false; // the player can make star shards
    bool m_isDailyLottoShown = false;
    bool m_showUnBind = false; // the player may change his account's mail address
    bool m_showBulletinBubble = false;
    bool m_hasNewBulletin = false;
    bool m_hasNewSystemNews = false;
    bool m_isInvitedByAlliance = false;
    bool m_newAllianceWar_BubbleShow = false;
    int m_playerEquipmentMark = 0;
    std::vector<engine::Ref<Task>> m_task;
    std::array<std::vector<engine::Ref<ActivationTask>>, 2> m_activationTask; // first the unfinished tasks, then the finished ones
    std::map<int, AchievementsBySid> m_achievement; // achievements by category
    std::vector<engine::Ref<Service>> m_serviceArray;
    std::vector<engine::Ref<Prop>> m_propArray; // the bag
    int m_bundleLength = 0; // how many entries the bag has room for
    std::vector<engine::Ref<Skill>> m_skillArray;
    std::map<int, engine::Ref<ChapterService>> m_chapterBuff;
    std::vector<engine::Ref<LimitAward>> m_limitAward;
    std::vector<int> m_requestBuildingArray; // sites of the buildings with whose jobs friends were asked to help
    std::vector<int> m_requestPropingArray;
    std::vector<int> m_shopList;
    std::vector<engine::Ref<LimiteProp>> m_limitePropList;
    std::vector<engine::Ref<NormalProp>> m_discountPropList;
    std::vector<engine::Ref<Prop>> m_dailyDiscountPropList;
    std::vector<engine::Ref<BookMark>> m_bookMarkArray;
    std::vector<engine::Ref<BookMark>> m_allianBookMarkArray;
    std::vector<engine::Ref<Fleet>> m_challengeFleetArray;
    std::vector<engine::Ref<FriendInfo>> m_friendList;
    std::vector<engine::Ref<FriendInfo>> m_blackList;
    std::vector<engine::Ref<FriendInfo>> m_frdCommendList;
    std::vector<engine::Ref<FriendEvent>> m_friendEventList;
    std::map<int, FleetPreset> m_multFleetIso; // the fleets saved for the ruins, by number
    std::map<int, FleetPreset> m_greatMultFleetIso;
    std::vector<engine::Ref<Equipment>> m_allEquipArray;
    std::vector<engine::Ref<EquipmentMaterial>> m_expPropArray;
    std::vector<engine::Ref<EquipmentMaterial>> m_materialArray;
    std::vector<int> m_numArray; // how many pieces the store of each ship type has room for; the last room is for experience props
    std::vector<engine::Ref<VipRestrictedToBuy>> m_vipRestrictedToBuy;
    std::vector<int> m_rechargeRebatePromotion;
    std::vector<engine::Ref<Accumulation>> m_accumulationRechargeArray;
    std::vector<engine::Ref<Accumulation>> m_accumulationConsumptionArray;
    std::vector<engine::Ref<EQChallengePoint>> m_eQChapterArray;
    std::vector<AwardObj> m_reinforcementsArray;
    std::map<int, bool> m_headSidDic;
    std::vector<int> m_headFrameSid;
    PlayerParts m_parts;
    engine::Ref<Island> m_island;
    engine::Ref<AttrAdjustment> m_attrAdjustment;
    engine::Ref<CheckPointInfo> m_checkPointInfo;
    engine::Ref<TearPointInfo> m_tearPointInfo;
    engine::Ref<RuinsPointInfo> m_ruinsPointInfo;
    engine::Ref<GrowUpActivity> m_growUpPlan;
    engine::Ref<KingOfServerDataStruct> m_kingOfServerData;
};

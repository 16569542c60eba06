#pragma once

#include "client/Timer.h"
#include "parser/sample/Sample.h"
#include "sample/building/Building.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/DamageShip.h"

#include <string>
#include <vector>

// The player's home: his buildings, his ships and the fleets under way. Between two messages of the server, its timer
// moves jobs, mines and fleets on.
class Island : public engine::Copying<Island, Sample>, public client::TimerListener {
public:
    static inline std::vector<std::vector<int>> m_pIndexForBuildType; // the types of buildings that may stand on each site
    // Each entry has a level of the command centre, then the sites that open with it.
    static inline std::vector<std::vector<int>> m_pIndexArrayByLevel;
    static inline std::vector<std::vector<int>> m_pIndexArrayForPosition; // x and y of each site
    static inline std::vector<int> m_pScoutMoneyConsume;
    // How many percent of the damaged ships can be repaired, by the command centre's level.
    static inline std::vector<int> m_fRepairRateArray;
    static inline std::vector<int> m_iTroopLimitArray; // how many ships the island can hold, by its level
    static std::vector<std::vector<int>>& getIndexForBuildType() { return m_pIndexForBuildType; }
    static std::vector<std::vector<int>>& getIndexArrayByLevel() { return m_pIndexArrayByLevel; }
    static std::vector<std::vector<int>>& getIndexArrayForPosition() { return m_pIndexArrayForPosition; }
    static std::vector<int>& getScoutMoneyConsume() { return m_pScoutMoneyConsume; }
    static int getScoutMoneyConsume(int level);
    static std::vector<int>& getRepairRateArray() { return m_fRepairRateArray; }
    static std::vector<int>& getTroopLimitArray() { return m_iTroopLimitArray; }

    static constexpr int eventResources = 1016;
    static constexpr int eventProcessNum = 1036;
    static constexpr int eventNewDay = 1084;
    static constexpr int eventQueueFull = 1169; // fired with the key of the text that tells the player why
    static constexpr int eventMinute = 1268;
    static constexpr int eventTroops = 1007;
    static constexpr int eventDamagedShips = 1073;

    static engine::Ref<Island> bytesReadIsland(client::IoBuffer* buffer);
    void bytesRead(client::IoBuffer* buffer) override;
    // Lists the buildings in work anew, for instance after a push that changed a building.
    void initNowBilding();
    std::string toString() const override;

    Building* getBuildingByIndex(int site) const;
    // Returns the building on the site. The player can change yards and refit yards for each other, so the sites 10 and
    // 50 count as one, as do 11 and 51, and 12 and 52.
    Building* getBuildingByIndexOfChuanwuOrGaizhuang(int site) const;
    std::vector<engine::Ref<Building>> getBuildingByType(int type) const; // the newest building first
    int getBuildingCountByType(int type) const { return static_cast<int>(getBuildingByType(type).size()); }
    int getCommandLevel() const; // 0 without a command centre
    int levelRequireIndex(int site) const; // the command centre's level that opens the site; -1 where none does
    // The command centre's level that it takes to build one more of this type; 0 where no site is left.
    int levelRequireType(int type) const;
    bool canGrow() const; // whether some building has a next level
    bool isComplete() const; // whether no building has a next level, and no site is left but for a stealth yard
    float getRepairRate() const;
    int getProduceRateByType(int kind, Player* player) const; // how much the mines and the command centre make in an hour

    bool checkBuildQueue(Player* player, std::string* prompt = nullptr) const;
    bool checkIndex(int site, int extraLevels) const;
    bool checkIndexByType(int site, int type) const;
    bool checkConstruct(int site, int type);

    // Carries out an order that the server has accepted, as upgradeBuildingByIndex does.
    bool constructBuilding(Player* player, int site, int sid);
    bool checkUpgradeBuildingByIndex(Player* player, int site);
    bool checkUpgradeBuildingByIndexNocheckBuildQueue(Player* player, int site) const;
    bool upgradeBuildingByIndex(Player* player, int site);
    // Null where there was no job, or where the building disappears together with the job.
    engine::Ref<Building> cancelBuildingUpgrade(Player* player, int site);
    engine::Ref<Building> removeBuildingByIndex(int site);
    void setBuildingProcessNum(int number);

    // Starts the timers of jobs and production, which run while the player is logged in.
    void pushStart();
    void stopTimer();
    void onTimer(client::TimerEvent& event) override;

    bool optCheck(int option) const;
    void openOpt(int option);
    void closeOpt(int option);

    void bytesReadTroop(client::IoBuffer* buffer);
    void bytesReadDefenceFleet(client::IoBuffer* buffer);
    void bytesReadHurtTroop(client::IoBuffer* buffer);
    void bytesReadNewShipHurtTroop(client::IoBuffer* buffer);
    void readActionFleet(client::IoBuffer* buffer);

    std::vector<engine::Ref<Troop>>& getTroopsArray() { return m_troops; }
    std::vector<engine::Ref<Troop>> getTroopsArray(bool withoutSpecialShips) const;
    int getShipsNumBySid(int sid) const; // only ships at home
    int getAllShipsNum() const;
    int getTotalTroopNum() const;
    int getTroopLimit() const;
    int getFleetNumBySid(int sid) const; // ships at home and in the defence
    std::vector<engine::Ref<Troop>> getAllFleet() const; // ships at home and in the defence, by kind
    void addTroop(int sid, int count);
    void hurtTroopCount(int now);

    void addPlayerEvent(const engine::Ref<AttackEvent>& event);
    void deletePlayerEvent(int id);
    int getCurrentActionFleetNum(Player* player) const; // counts only the player's own fleets

    ~Island() override { stopTimer(); }
    Island() = default;
    Island(const Island&) = default;

    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    int getState() const { return m_state; }
    void setState(int state) { m_state = state; }
    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    const std::string& getInfo() const { return m_info; }
    void setInfo(std::string info) { m_info = std::move(info); }
    int getBuildingProcessNum() const { return m_buildingProcessNum; }
    int getBuildingMaxLevel() const { return m_buildingMaxLevel; }
    void setBuildingMaxLevel(int buildingMaxLevel) { m_buildingMaxLevel = buildingMaxLevel; }
    std::vector<engine::Ref<Building>>& getBuildingArray() { return m_buildingArray; }
    std::vector<engine::Ref<Building>>& getBuildingProcessArray() { return m_buildingProcessArray; }
    std::vector<engine::Ref<Fleet>>& getDefenceFleet() { return m_defenceFleet; }
    std::vector<engine::Ref<DamageShip>>& getDamageShipList() { return m_damageShipList; }
    std::vector<engine::Ref<DamageShip>>& getDamageNewShipLish() { return m_damageNewShipLish; }
    std::vector<engine::Ref<AttackEvent>>& getActionFleet() { return m_actionFleet; }

private:
    bool checkQueueOrTell(Player* player);
    bool hasJobFromNews(int site);
    void startJob(const engine::Ref<Building>& building);
    void upgradeBuilding(int now);
    void propProduceing(int now);
    void resourceProduceing(int now);
    void playerEventRunning(int now);
    static void flushTittleSystemTime();
    static void advanceServerClock();

    int m_lastMinute = 0; // the last minute for which the mines have brought resources
    int m_clockAt = 0; // when advanceServerClock() last ran

    int m_level = 0;
    std::string m_name;
    int m_state = 0;
    int m_options = 0; // a bit for each setting of the player that the server keeps
    std::string m_style;
    std::string m_info;
    int m_buildingProcessNum = 2; // how many buildings can be built or upgraded at once
    int m_buildingMaxLevel = 0;
    std::vector<engine::Ref<Building>> m_buildingArray;
    std::vector<engine::Ref<Building>> m_buildingProcessArray; // the buildings that are being built or upgraded
    std::vector<engine::Ref<Troop>> m_troops;
    std::vector<engine::Ref<Fleet>> m_defenceFleet;
    std::vector<engine::Ref<DamageShip>> m_damageShipList;
    std::vector<engine::Ref<DamageShip>> m_damageNewShipLish; // damaged stealth ships
    std::vector<engine::Ref<AttackEvent>> m_actionFleet; // fleets under way, and those that stay in a port to protect it
};

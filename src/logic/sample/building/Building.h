#pragma once

#include "common/BuildingType.h"
#include "parser/sample/Sample.h"
#include "sample/Consumer.h"

#include <memory>
#include <string>
#include <vector>

namespace client {
class IoBuffer;
}
class Player;

// A building on the home island, or the template of one.
class Building : public engine::Copying<Building, Sample>, public Consumer, public BuildingType {
public:
    static constexpr int eventStarted = 1000;
    static constexpr int eventFinished = 1001;
    static constexpr int eventCancelled = 1002;
    static constexpr int eventTick = 1003; // fired each second for each running job
    static constexpr int eventRemoved = 1004;
    static constexpr int eventPaid = 1008;

    static engine::Ref<Building> bytesReadBuilding(client::IoBuffer* buffer);
    void bytesRead(client::IoBuffer* buffer) override;
    // Reads what only this kind of building has in its record.
    virtual void readDateFromProt(client::IoBuffer*) { }

    // The costs of the next level
    int getMoneyConsume() const override;
    int getMetalConsume() const override;
    int getOilConsume() const override;
    int getSiliconConsume() const override;
    int getUraniumConsume() const override;
    int getGemConsume() const override;
    std::vector<int> getPropConsumeArray() const override { return {}; }
    int getTimeConsume() const override;
    int getExpReward() const override;

    virtual bool isRemove() const { return m_removable; }
    // Whether the player may now build a building of this kind on the site.
    bool checkBuild(Player* player, int siteIndex);
    // Whether the next level is allowed, and the player has the resources for it. Running jobs aren't checked.
    virtual bool checkUpgrade(Player* player);
    // Whether there is a next level, and the command centre's level allows it.
    bool checkUpgradeBuilding(Player* player) const;
    // Whether the player has the resources for the next level. Gems aren't checked.
    bool checkCosts(Player* player) const;
    virtual bool consume(Player* player);

    // Notes how long the job for the next level takes, and when it ends.
    virtual bool upgrade(Player* player);
    virtual bool cancelUpgrade(Player* player);
    // Called each second while the job runs. True where the job has just ended.
    bool upgradeOnTimer(int now);
    void upgradeFinishRightNow(Player* player);
    bool isUpgrading() const { return m_buildCompleteTime != 0; }
    int getUpgradeTime(Player* player, bool withoutBonus) const;
    // Adds up what running promotions of one kind give, in percent.
    static int getActivityEffect(int kind);

    std::string toString() const override;

    const std::string& getStyle() const { return m_levels->style; }
    void setStyle(std::string style) { own(m_levels).style = std::move(style); }
    const std::string& getIcon() const { return m_levels->icon; }
    void setIcon(std::string icon) { own(m_levels).icon = std::move(icon); }
    bool getisRequestHelp() const { return m_isRequestHelp; }
    void setisRequestHelp(bool isRequestHelp) { m_isRequestHelp = isRequestHelp; }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getIndex() const { return m_index; }
    void setIndex(int index) { m_index = index; }
    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }
    int getMaxLevel() const { return m_maxLevel; }
    void setMaxLevel(int maxLevel) { m_maxLevel = maxLevel; }
    const std::string& getName() const { return m_levels->name; }
    void setName(std::string name) { own(m_levels).name = std::move(name); }
    std::vector<std::string>& getInfoArray1() { return m_levels->infoArray1; }
    std::vector<std::string>& getInfoArray2() { return m_levels->infoArray2; }
    int getBuildTime() const { return m_buildTime; }
    int getBuildCompleteTime() const { return m_buildCompleteTime; }
    void setBuildCompleteTime(int buildCompleteTime) { m_buildCompleteTime = buildCompleteTime; }
    void setIsRemove(bool removable) { m_removable = removable; }
    const std::string& getDescription() const { return m_levels->description; }
    void setDescription(std::string description) { own(m_levels).description = std::move(description); }

    // Each list is by level: entry 3 belongs to the job that leads from level 3 to level 4.
    std::vector<int>& getForeBuildArray() { return m_levels->foreBuildArray; }
    std::vector<int>& getMoneyConsumeArray() { return m_levels->moneyConsumeArray; }
    std::vector<int>& getMetalConsumeArray() { return m_levels->metalConsumeArray; }
    std::vector<int>& getOilConsumeArray() { return m_levels->oilConsumeArray; }
    std::vector<int>& getSiliconConsumeArray() { return m_levels->siliconConsumeArray; }
    std::vector<int>& getUraniumConsumeArray() { return m_levels->uraniumConsumeArray; }
    std::vector<int>& getGemConsumeArray() { return m_levels->gemConsumeArray; }
    std::vector<int>& getTimeForBuildingArray() { return m_levels->timeForBuildingArray; }
    std::vector<int>& getExpRewardArray() { return m_levels->expRewardArray; }

private:
    // What the data says, mostly by level. A template shares it with its copies.
    struct Levels {
        std::string style; // name of the picture that shows the building on the island
        std::string icon;
        std::string name;
        std::string description;
        std::vector<std::string> infoArray1;
        std::vector<std::string> infoArray2;
        std::vector<int> foreBuildArray; // sids of PreCondition samples, by the building's present level
        std::vector<int> moneyConsumeArray;
        std::vector<int> metalConsumeArray;
        std::vector<int> oilConsumeArray;
        std::vector<int> siliconConsumeArray;
        std::vector<int> uraniumConsumeArray;
        std::vector<int> gemConsumeArray;
        std::vector<int> timeForBuildingArray;
        std::vector<int> expRewardArray;
    };
    std::shared_ptr<Levels> m_levels = std::make_shared<Levels>();

    bool m_isRequestHelp = false; // the player has asked his friends for help with the running job
    int m_type = 0;
    int m_index = 0; // the site on which the building stands
    int m_level = 0; // 0 while the building is still being built
    int m_maxLevel = 0;
    int m_buildTime = 0; // how many seconds the running job takes in all
    int m_buildCompleteTime = 0; // when the running job ends; 0 where no job runs
    bool m_removable = false;
};

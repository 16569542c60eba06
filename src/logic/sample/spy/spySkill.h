#pragma once

#include "common/SpyTerms.h"
#include "game/map/TargetInfo.h"
#include "parser/sample/Sample.h"

#include <string>
#include <vector>

class Service;

// What a spy can do.
class spySkill : public engine::Copying<spySkill, Sample> {
public:
    using enum SpySkillSid::Sid;

    // Null for a skill that this client doesn't know.
    static engine::Ref<spySkill> bytesReadspySkill(client::IoBuffer* buffer);
    void bytesRead(client::IoBuffer* buffer) override;
    // Reads an island that a skill has found.
    static engine::Ref<TargetInfo> readIsland(client::IoBuffer& buffer);

    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }
    const std::string& getImageName() const { return m_imageName; }
    void setImageName(std::string imageName) { m_imageName = std::move(imageName); }
    int getPrice() const { return m_price; }
    void setPrice(int price) { m_price = price; }
    int getQuality() const { return m_quality; }
    void setQuality(int quality) { m_quality = quality; }
    int getLowServiceSid() const { return m_lowServiceSid; }
    void setLowServiceSid(int lowServiceSid) { m_lowServiceSid = lowServiceSid; }
    int getHighServiceSid() const { return m_highServiceSid; }
    void setHighServiceSid(int highServiceSid) { m_highServiceSid = highServiceSid; }
    int getLowSkillSid() const { return m_lowSkillSid; }
    void setLowSkillSid(int lowSkillSid) { m_lowSkillSid = lowSkillSid; }
    int getHighSkillSid() const { return m_highSkillSid; }
    void setHighSkillSid(int highSkillSid) { m_highSkillSid = highSkillSid; }
    std::vector<int>& getValueArray() { return m_valueArray; }
    bool getIsShowTime() const { return m_isShowTime; }
    void setIsShowTime(bool isShowTime) { m_isShowTime = isShowTime; }

    // Whether the skill runs. If it has brought the player a service, it runs until that service ends.
    bool isWorking() const;
    void setWorkState(int workState) { m_workState = workState; }
    int getWorkTime() const;
    void setWorkTime(int workTime) { m_workTime = workTime; }
    int getNextTime() const { return m_nextTime; }
    void setNextTime(int nextTime) { m_nextTime = nextTime; }
    int getRemainCnt() const { return m_remainCnt; }
    void setRemainCnt(int remainCnt) { m_remainCnt = remainCnt; }
    // The islands that the last assault has found. They stay until the next assault begins.
    std::vector<engine::Ref<TargetInfo>>& getTheIslandArray() { return m_theIslandArray; }
    const std::vector<engine::Ref<TargetInfo>>& getTheIslandArray() const { return m_theIslandArray; }

private:
    const Service* getService() const;
    void readAssault(client::IoBuffer& buffer);

    std::string m_name;
    std::string m_des;
    std::string m_imageName;
    int m_price = 0; // price of the skill in gems
    int m_quality = 0; // from 1 (white) to 6 (red)
    int m_lowServiceSid = 0; // sids of the weaker and the stronger services and skills of this kind; 0: there is none
    int m_highServiceSid = 0;
    int m_lowSkillSid = 0;
    int m_highSkillSid = 0;
    std::vector<int> m_valueArray;
    bool m_isShowTime = false; // the skill works for a time; others work for a number of times
    int m_workState = 0;
    int m_workTime = 0; // when the skill ends, by the device's clock; or how often it still works
    int m_nextTime = 0; // when an assault finds the next island, by the server's clock
    int m_remainCnt = 0;
    std::vector<engine::Ref<TargetInfo>> m_theIslandArray;
};

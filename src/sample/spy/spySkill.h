/*
 * Holds what is known of one skill in two groups: the description, with links to its weaker and
 * stronger neighbours, and the state while it runs. The class only stores these values. It neither
 * counts down times nor follows the links, so its users do both and write the new state back
 * through the setters.
 */
#pragma once

#include "sample/Sample.h"

#include <string>
#include <vector>

// What a spy can do.
class spySkill : public engine::Copying<spySkill, Sample> {
public:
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
    // Gives the list itself and not a copy, so that a reader can append to it; a change here
    // changes this skill.
    std::vector<int>& getValueArray() { return m_valueArray; }
    bool getIsShowTime() const { return m_isShowTime; }
    void setIsShowTime(bool isShowTime) { m_isShowTime = isShowTime; }

    // While it runs
    int getWorkState() const { return m_workState; }
    // The four values of the running state are set one by one. Whoever takes over a new state sets
    // them all, or values of the state before remain.
    void setWorkState(int workState) { m_workState = workState; }
    int getWorkTime() const { return m_workTime; }
    void setWorkTime(int workTime) { m_workTime = workTime; }
    int getNextTime() const { return m_nextTime; }
    void setNextTime(int nextTime) { m_nextTime = nextTime; }
    int getRemainCnt() const { return m_remainCnt; }
    void setRemainCnt(int remainCnt) { m_remainCnt = remainCnt; }

private:
    std::string m_name;
    std::string m_des;
    std::string m_imageName;
    int m_price = 0; // in gems
    int m_quality = 0; // 1 white to 6 red
    // The links are sids and not pointers. Test for 0 before looking one up, since that is the end
    // of the chain in this direction.
    int m_lowServiceSid = 0; // weaker and stronger ones of its kind: services and skills; 0: none
    int m_highServiceSid = 0;
    int m_lowSkillSid = 0;
    int m_highSkillSid = 0;
    std::vector<int> m_valueArray;
    bool m_isShowTime = false; // it runs for a while
    int m_workState = 0;
    // A point in time and not a length: what remains is this less the present time.
    int m_workTime = 0; // its end
    int m_nextTime = 0; // of an assault
    int m_remainCnt = 0;
};

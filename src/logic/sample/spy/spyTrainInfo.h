/*
 * Describes one training: its texts and image, what it adds to a spy's values, and whether he has
 * it. It is a plain record, and its setters neither check a value nor change another field.
 */
#pragma once

#include "common/SpyTerms.h"
#include "parser/sample/Sample.h"

#include <string>

// A training that a spy can get. He can have one of each type.
class spyTrainInfo : public engine::Copying<spyTrainInfo, Sample> {
public:
    int getTheIndex() const { return m_theIndex; }
    void setTheIndex(int theIndex) { m_theIndex = theIndex; }
    int getTheType() const { return m_theType; }
    void setTheType(int theType) { m_theType = theType; }
    const std::string& getImage() const { return m_image; }
    void setImage(std::string image) { m_image = std::move(image); }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getDesFull() const { return m_desFull; }
    void setDesFull(std::string desFull) { m_desFull = std::move(desFull); }
    const std::string& getDesSimple() const { return m_desSimple; }
    void setDesSimple(std::string desSimple) { m_desSimple = std::move(desSimple); }
    bool getIsCanClick() const { return m_isCanClick; }
    void setIsCanClick(bool isCanClick) { m_isCanClick = isCanClick; }
    int getHpValue() const { return m_hpValue; }
    void setHpValue(int hpValue) { m_hpValue = hpValue; }
    int getSpeedValue() const { return m_speedValue; }
    void setSpeedValue(int speedValue) { m_speedValue = speedValue; }
    int getAttackValue() const { return m_attackValue; }
    void setAttackValue(int attackValue) { m_attackValue = attackValue; }
    // Any stat but Hp and Attack gives the speed value, so a stat added to SpyStat would land
    // there too until it gets a case. With 5 for hit points, 3 for attack and 2 for speed,
    // SpyStat::Attack gives 3. The result doesn't depend on m_isTrained, so a caller who wants
    // only the trainings that the spy has must check getIsTrained() himself.
    int getValue(SpyStat stat) const { return stat == SpyStat::Hp ? m_hpValue : stat == SpyStat::Attack ? m_attackValue : m_speedValue; }
    bool getIsTrained() const { return m_isTrained; }
    void setIsTrained(bool isTrained) { m_isTrained = isTrained; }

private:
    int m_theIndex = 0; // the tag of the training's button on the training screen
    int m_theType = 0;
    std::string m_image;
    std::string m_name;
    std::string m_desFull;
    std::string m_desSimple;
    bool m_isCanClick = false;
    int m_hpValue = 0; // how many percent the training adds to the spy's hit points
    // in percent too, like the attack value below
    int m_speedValue = 0;
    int m_attackValue = 0;
    bool m_isTrained = false;
};

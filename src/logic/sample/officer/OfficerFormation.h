#pragma once

#include "common/OfficerRules.h"
#include "parser/sample/Sample.h"
#include "sample/officer/OfficerFormationConstitute.h"
#include "sample/role/AttrAdjustment.h"

#include <string>
#include <vector>

// A set of officers. A player who has them all can activate it, for a lasting bonus to his ships or port.
class OfficerFormation : public engine::Copying<OfficerFormation, Sample>, public AdjustmentsetUseable {
public:
    using State = FormationStage::Stage;
    using enum FormationStage::Stage;

    void bytesRead(client::IoBuffer* buffer) override;
    void setChangeValue(AttrAdjustment& table) const override;
    int getValue() const { return getAttributeAddByLv(m_lv); } // the formation's bonus in percent
    int getAttributeAddByLv(int level) const;
    int getNeededUpgExpByLv(int level) const;
    int getMissingExp() const; // the experience that the formation still lacks for its last level

    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    int getOrder() const { return m_order; }
    void setOrder(int order) { m_order = order; }
    int getLvMax() const { return m_lvMax; }
    void setLvMax(int lvMax) { m_lvMax = lvMax; }
    int getAttrType() const { return m_attrType; }
    void setAttrType(int attrType) { m_attrType = attrType; }
    std::vector<int>& getBaseTypeArray() { return m_baseTypeArray; }
    std::vector<int>& getFormationNeededOfficeArray() { return m_formationNeededOfficeArray; }
    std::vector<int>& getFormationOfficerPositionArray() { return m_formationOfficerPositionArray; }
    std::vector<int>& getFormationNeededUpgExpArray() { return m_formationNeededUpgExpArray; }
    std::vector<int>& getFormationAttributeAddArray() { return m_formationAttributeAddArray; }

    int getLv() const { return m_lv; }
    int getCurExp() const { return m_curExp; }
    State getIsActivate() const { return m_isActivate; }
    const std::vector<engine::Ref<OfficerFormationConstitute>>& getFormationConstituteArray() const { return m_formationConstituteArray; }

private:
    std::string m_name;
    std::string m_description;
    int m_order = 1;
    int m_lvMax = 0;
    int m_attrType = 0; // the attribute that rises for the ship types in m_baseTypeArray; 0: that array lists attributes of fleet and port
    std::vector<int> m_baseTypeArray; // attributes or ship types; see m_attrType
    std::vector<int> m_formationNeededOfficeArray;
    std::vector<int> m_formationOfficerPositionArray; // x and y by turns, in the order in which the server lists the members
    std::vector<int> m_formationNeededUpgExpArray; // experience that the formation needs for its next level, by level from 0
    std::vector<int> m_formationAttributeAddArray; // the formation's bonus at each level, from 1
    int m_lv = 0;
    int m_curExp = 0;
    State m_isActivate = Locked;
    std::vector<engine::Ref<OfficerFormationConstitute>> m_formationConstituteArray;
};

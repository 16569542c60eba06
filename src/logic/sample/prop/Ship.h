/*
 * Describes a type of ship by its fighting values and by two sets of costs: those of building it,
 * which Producer keeps, and those of a refit, which are kept here. The flag m_isUpgrade selects
 * the set that the overridden cost getters return, and m_isAlliance selects whose ships a refit
 * counts. Nothing is cached, so both flags have to be set before the costs or getMaxProduce are
 * asked for.
 */
#pragma once

#include "sample/prop/Prop.h"

#include <cstdint>
#include <string>
#include <vector>

// A type of ship. The ships that a player has are troops of his island.
class Ship : public engine::Copying<Ship, Prop> {
public:
    // Changing this value reaches only ships constructed afterwards, because the constructor takes
    // it over into m_produceCap.
    static inline int m_NewMaxproduceNum = 101;

    // Prop's default of 0 would mean no cap. With 101, a player who could pay for 250 ships gets
    // 101 from getMaxProduce.
    Ship() { m_produceCap = m_NewMaxproduceNum; }

    // This and the cost overrides below switch together on m_isUpgrade. Being virtual, they also
    // answer code that holds the ship as a Prop, a Producer or a Consumer.
    int getMoneyConsume() const override { return m_isUpgrade ? m_upgradeMoneyConsume : Prop::getMoneyConsume(); }
    int getMetalConsume() const override { return m_isUpgrade ? m_upgradeMetalConsume : Prop::getMetalConsume(); }
    int getOilConsume() const override { return m_isUpgrade ? m_upgradeOilConsume : Prop::getOilConsume(); }
    int getSiliconConsume() const override { return m_isUpgrade ? m_upgradeSiliconConsume : Prop::getSiliconConsume(); }
    int getUraniumConsume() const override { return m_isUpgrade ? m_upgradeUraniumConsume : Prop::getUraniumConsume(); }
    // Returns a copy, so changes to the result do not reach the ship; getUpgradePropConsumeArray
    // gives access to the refit's list itself.
    std::vector<int> getPropConsumeArray() const override { return m_isUpgrade ? m_upgradePropConsumeArray : Prop::getPropConsumeArray(); }
    int getTimeConsume() const override { return m_isUpgrade ? m_upgradeTimeConsume : Prop::getTimeConsume(); }

    std::int64_t getMaxProduce(Player* player) const override;
    int getShipsToUse(int sid) const; // how many ships of this sid can be refitted into this type
    // Finished ships become troops of the island, where Prop's version would add them to the
    // player's props.
    void finish(Player* player, int count) override;
    std::string toString() const override;

    // Hides Prop::getType, which is not virtual. Through a Prop reference a caller gets Prop's
    // separate m_type, which starts at 3, and not this one.
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getLife() const { return m_life; }
    void setLife(int life) { m_life = life; }
    int getAttack() const { return m_attack; }
    void setAttack(int attack) { m_attack = attack; }
    int getDefence() const { return m_defence; }
    void setDefence(int defence) { m_defence = defence; }
    int getAccurate() const { return m_accurate; }
    void setAccurate(int accurate) { m_accurate = accurate; }
    int getAvoid() const { return m_avoid; }
    void setAvoid(int avoid) { m_avoid = avoid; }
    int getCritical() const { return m_critical; }
    void setCritical(int critical) { m_critical = critical; }
    int getDecritical() const { return m_decritical; }
    void setDecritical(int decritical) { m_decritical = decritical; }
    float getAttackFactor() const { return m_attackFactor; }
    void setAttackFactor(float attackFactor) { m_attackFactor = attackFactor; }
    void setAttackAbilitySid(int attackAbilitySid) { m_attackAbilitySid = attackAbilitySid; }
    // This getter and the next two return the vectors by reference because ShipParser fills them
    // that way. A caller who changes the result changes the ship.
    std::vector<int>& getAbilitySidArray() { return m_abilitySidArray; }
    std::vector<int>& getResistArray() { return m_resistArray; }
    std::vector<std::string>& getFavoriteTypeArray() { return m_favoriteTypeArray; }
    int getAttackType() const { return m_attackType; }
    void setAttackType(int attackType) { m_attackType = attackType; }
    int getSkill() const { return m_skill; }
    void setSkill(int skill) { m_skill = skill; }
    void setSkillValue(int skillValue) { m_skillValue = skillValue; }
    int getLabSkillSid() const { return m_labSkillSid; }
    void setLabSkillSid(int labSkillSid) { m_labSkillSid = labSkillSid; }
    const std::string& getFightStyle() const { return m_fightStyle; }
    void setFightStyle(std::string fightStyle) { m_fightStyle = std::move(fightStyle); }
    const std::string& getDeckName() const { return m_deckName; }
    void setDeckName(std::string deckName) { m_deckName = std::move(deckName); }
    int getCarryResource() const { return m_carryResource; }
    void setCarryResource(int carryResource) { m_carryResource = carryResource; }
    int getGlodCost() const { return m_glodCost; }
    void setGlodCost(int glodCost) { m_glodCost = glodCost; }
    // Returns a float, so a repair can cost a fraction of a gem for each ship. Prop::getGemCost
    // reads a different int field, and the static type of the object decides which of the two is
    // called.
    float getGemCost() const { return m_gemCost; }
    void setGemCost(float gemCost) { m_gemCost = gemCost; }

    bool getIsUpgrade() const { return m_isUpgrade; }
    // The flag stays until it is set again. A ship object that is used for a refit and then for
    // ordinary building needs it cleared, or the getters go on giving the refit's costs.
    void setIsUpgrade(bool isUpgrade) { m_isUpgrade = isUpgrade; }
    bool getIsAlliance() const { return m_isAlliance; }
    // Changes the source that getShipsToUse counts from, not the costs.
    void setIsAlliance(bool isAlliance) { m_isAlliance = isAlliance; }
    // This and the other getUpgrade... methods give the refit's values whatever m_isUpgrade says.
    int getUpgradeMoneyConsume() const { return m_upgradeMoneyConsume; }
    void setUpgradeMoneyConsume(int upgradeMoneyConsume) { m_upgradeMoneyConsume = upgradeMoneyConsume; }
    int getUpgradeMetalConsume() const { return m_upgradeMetalConsume; }
    void setUpgradeMetalConsume(int upgradeMetalConsume) { m_upgradeMetalConsume = upgradeMetalConsume; }
    int getUpgradeOilConsume() const { return m_upgradeOilConsume; }
    void setUpgradeOilConsume(int upgradeOilConsume) { m_upgradeOilConsume = upgradeOilConsume; }
    int getUpgradeSiliconConsume() const { return m_upgradeSiliconConsume; }
    void setUpgradeSiliconConsume(int upgradeSiliconConsume) { m_upgradeSiliconConsume = upgradeSiliconConsume; }
    int getUpgradeUraniumConsume() const { return m_upgradeUraniumConsume; }
    void setUpgradeUraniumConsume(int upgradeUraniumConsume) { m_upgradeUraniumConsume = upgradeUraniumConsume; }
    void setUpgradeTimeConsume(int upgradeTimeConsume) { m_upgradeTimeConsume = upgradeTimeConsume; }
    // ShipParser fills the list through this reference, from the key upgradeShipConsume.
    std::vector<int>& getUpgradePropConsumeArray() { return m_upgradePropConsumeArray; }

private:
    int m_type = 0; // a bit for the type of ship; bonuses for this type have it as their group
    int m_life = 0;
    int m_attack = 0;
    int m_defence = 0;
    int m_accurate = 0;
    int m_avoid = 0;
    int m_critical = 0;
    int m_decritical = 0;
    float m_attackFactor = 1;
    int m_attackAbilitySid = 0;
    std::vector<int> m_abilitySidArray;
    std::vector<int> m_resistArray;
    std::vector<std::string> m_favoriteTypeArray;
    int m_attackType = 0;
    int m_skill = 0;
    int m_skillValue = 0;
    int m_labSkillSid = 0; // the laboratory's skill that strengthens this ship
    std::string m_fightStyle;
    std::string m_deckName;
    int m_carryResource = 0;
    int m_glodCost = 0; // how much money it costs to repair one ship
    float m_gemCost = 0; // how many gems it costs to repair one ship
    bool m_isUpgrade = false; // the ship is made by a refit, which costs what the m_upgrade... values say
    bool m_isAlliance = false; // a refit uses ships of the alliance, not those of the player
    // If these stay at 0, the getters report a refit that costs no resources and no time.
    int m_upgradeMoneyConsume = 0;
    int m_upgradeMetalConsume = 0;
    int m_upgradeOilConsume = 0;
    int m_upgradeSiliconConsume = 0;
    int m_upgradeUraniumConsume = 0;
    int m_upgradeTimeConsume = 0;
    // Pairs of a sid and the number needed for one refit, in one flat list: 3001, 2 means two of
    // 3001. The order within a pair matters, because getMaxProduce divides by the second entry.
    std::vector<int> m_upgradePropConsumeArray;
};

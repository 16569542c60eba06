#pragma once

#include "sample/prop/WorkshopItem.h"
#include "sample/role/AttrAdjustment.h"

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// A piece of equipment, which all ships of one type wear.
class Equipment : public engine::Copying<Equipment, WorkshopItem>, public AdjustmentsetUseable {
public:
    // The pictures of the five kinds of resources, metal first
    static const std::array<const char*, 5> resourceIcons;

    int getLevel(int exp) const; // the level that a piece has with so much experience
    int getLimitExp(int level) const; // the experience that it takes in all to reach the level
    int getFeedExp() const; // how much experience the piece gives when the player feeds it to another piece
    std::vector<int> getConsume() const; // what it costs to advance the piece: the kind of resource and the amount
    std::vector<int> getGain(int level) const; // attributes and their bonuses by turns
    static bool checkConsume(int kind, std::int64_t amount);
    void setChangeValue(AttrAdjustment& table) const override;

    int getStyle() const { return m_style; }
    void setStyle(int style) { m_style = style; }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }
    int getMaxLevel() const { return m_maxLevel; }
    void setMaxLevel(int maxLevel) { m_maxLevel = maxLevel; }
    int getNextSid() const { return m_nextSid; }
    void setNextSid(int nextSid) { m_nextSid = nextSid; }
    int getLimitLevel() const { return m_limitLevel; }
    void setLimitLevel(int limitLevel) { m_limitLevel = limitLevel; }
    int getSteps() const { return m_steps; }
    void setSteps(int steps) { m_steps = steps; }
    bool getIsEquiped() const { return m_isEquiped; }
    void setIsEquiped(bool isEquiped) { m_isEquiped = isEquiped; }
    bool getUpState() const { return m_upState; }
    void setUpState(bool upState) { m_upState = upState; }
    void setConsume(std::string consume) { own(m_data).consume = std::move(consume); }
    void setGain(std::string gain) { own(m_data).gain = std::move(gain); }
    std::vector<int>& getExpArray() { return m_data->expArray; }
    std::vector<int>& getEquipExp() { return m_data->equipExp; }

private:
    // What the data says of this kind of piece. A template shares it with its copies.
    struct Data {
        std::string consume; // cost to advance the piece, as "kind:amount"
        std::string gain; // "attribute:value:attribute:value" for each level, with commas between the levels
        std::vector<int> expArray; // entry 0 is the experience that reaches level 2
        std::vector<int> equipExp; // how much experience the piece gives when the player feeds it to another one, by level
    };
    std::shared_ptr<Data> m_data = std::make_shared<Data>();

    int m_style = 0; // the ship type that wears it: 1, 2, 4, 8 or 16
    int m_type = 0; // the slot for the piece; each slot holds one piece
    int m_level = 1;
    int m_maxLevel = 0;
    int m_nextSid = 0; // the sid of the piece that this one advances into; 0: none
    int m_limitLevel = 0; // the level that a player needs to wear the piece
    int m_steps = 0; // the tier of the piece, from 1
    bool m_isEquiped = false;
    bool m_upState = false; // whether the player has chosen the piece on an open screen, to train it or to lift it to its next tier
};

/*
 * Carries what is known of a fleet's destination from the code that fills it to the code that
 * shows or uses it. The setters store values unchecked and independently of each other, so whoever
 * fills the object must keep related fields in step. Only isProtected derives its answer, from the
 * state.
 */
#pragma once

#include "engine/base/Object.h"

#include <string>

// A place on the world map that a fleet is sent to.
class TargetInfo : public engine::Copying<TargetInfo, engine::Object> {
public:
    bool getIsPlayer() const { return m_isPlayer; }
    void setIsPlayer(bool isPlayer) { m_isPlayer = isPlayer; }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getX() const { return m_x; }
    // Setting x or y doesn't touch the index, nor the other way round; a caller who changes the
    // place must set all three.
    void setX(int x) { m_x = x; }
    int getY() const { return m_y; }
    void setY(int y) { m_y = y; }
    // The reference points into this object, so it must not outlive it, and a later setName
    // changes what it shows.
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    int getRankLevel() const { return m_rankLevel; }
    void setRankLevel(int rankLevel) { m_rankLevel = rankLevel; }
    int getPower() const { return m_power; }
    void setPower(int power) { m_power = power; }
    const std::string& getAllianceName() const { return m_allianceName; }
    void setAllianceName(std::string allianceName) { m_allianceName = std::move(allianceName); }
    int getIndex() const { return m_index; }
    void setIndex(int index) { m_index = index; }
    int getState() const { return m_state; }
    void setState(int state) { m_state = state; }
    // State 1 alone means protected; the default 0 and other values don't.
    bool isProtected() const { return m_state == 1; }
    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }
    int getPlayerSid() const { return m_playerSid; }
    void setPlayerSid(int playerSid) { m_playerSid = playerSid; }
    int getPlayerBoom() const { return m_playerBoom; }
    void setPlayerBoom(int playerBoom) { m_playerBoom = playerBoom; }
    // Stays 0 until it is set, so check it before dividing the prosperity by it.
    int getPlayerBoomLimit() const { return m_playerBoomLimit; }
    void setPlayerBoomLimit(int playerBoomLimit) { m_playerBoomLimit = playerBoomLimit; }
    int getPlayerHeadSid() const { return m_playerHeadSid; }
    void setPlayerHeadSid(int playerHeadSid) { m_playerHeadSid = playerHeadSid; }
    int getPlayerFrameSid() const { return m_playerFrameSid; }
    void setPlayerFrameSid(int playerFrameSid) { m_playerFrameSid = playerFrameSid; }
    int getPlayerTittleSid() const { return m_playerTittleSid; }
    void setPlayerTittleSid(int playerTittleSid) { m_playerTittleSid = playerTittleSid; }
    int getEnergyCost() const { return m_energyCost; }
    void setEnergyCost(int energyCost) { m_energyCost = energyCost; }

private:
    bool m_isPlayer = false; // whether the place is a player's home
    int m_type = 0; // the kind of an island that is no player's home
    int m_x = 0;
    int m_y = 0;
    std::string m_name;
    int m_rankLevel = 0;
    int m_power = 0;
    std::string m_allianceName;
    int m_index = 0; // the cell on the map
    int m_state = 0;
    int m_level = 0;
    int m_playerSid = 0;
    int m_playerBoom = 0; // prosperity of the place's owner
    int m_playerBoomLimit = 0;
    int m_playerHeadSid = 0;
    int m_playerFrameSid = 0;
    int m_playerTittleSid = 0;
    // Starts at 1, unlike the other numbers, so a target whose cost was never set still costs one
    // energy.
    int m_energyCost = 1;
};

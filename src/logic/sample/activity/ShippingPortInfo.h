/*
 * Holds a port's place, looks and text, along with the ports near it. The parser of
 * shippingPortInfo fills it, by setters for single values and through a reference for the list of
 * neighbours.
 */
#pragma once

#include "parser/sample/Sample.h"

#include <string>
#include <vector>

// A port on the chart of the shipping activity.
class ShippingPortInfo : public engine::Copying<ShippingPortInfo, Sample> {
public:
    int getPosX() const { return m_posX; }
    void setPosX(int posX) { m_posX = posX; }
    int getPosY() const { return m_posY; }
    void setPosY(int posY) { m_posY = posY; }
    // Not const, because the parser writes the sids through this reference. Callers get the port's
    // own list, so a change to it changes the port.
    std::vector<int>& getNearbyShippingPortsIdArray() { return m_nearbyShippingPortsIdArray; }
    int getDirection() const { return m_direction; }
    void setDirection(int direction) { m_direction = direction; }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    const std::string& getIcon() const { return m_icon; }
    void setIcon(std::string icon) { m_icon = std::move(icon); }

private:
    int m_posX = 0;
    int m_posY = 0;
    std::vector<int> m_nearbyShippingPortsIdArray;
    int m_direction = 0; // which picture shows the ship in this port: 0 or 1
    std::string m_description;
    std::string m_icon;
};

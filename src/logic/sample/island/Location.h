/*
 * Keeps two coordinates and the id of the map they belong to, all 0 until set. LocationParser
 * fills them from the attributes x, y and mapSid, and toString() puts the three into one text.
 */
#pragma once

#include "engine/base/Object.h"
#include "parser/sample/ToString.h"

// A place on a map. Data files name it by its id.
class Location : public engine::Copying<Location, engine::Object>, public ToString {
public:
    int getX() const { return m_x; }
    void setX(int x) { m_x = x; }
    int getY() const { return m_y; }
    void setY(int y) { m_y = y; }
    int getMapSid() const { return m_mapSid; }
    void setMapSid(int mapSid) { m_mapSid = mapSid; }
    std::string toString() const override
    {
        return "[location.x=" + std::to_string(m_x) + "],[location.y=" + std::to_string(m_y)
            + "],[location.mapSid=" + std::to_string(m_mapSid) + "]";
    }

private:
    int m_x = 0;
    int m_y = 0;
    int m_mapSid = 0;
};

#pragma once

#include "parser/sample/Sample.h"

// A point on the map of the level draw.
class LevelQuestInfo : public engine::Copying<LevelQuestInfo, Sample> {
public:
    int getPosX() const { return m_posX; }
    void setPosX(int posX) { m_posX = posX; }
    int getPosY() const { return m_posY; }
    void setPosY(int posY) { m_posY = posY; }

private:
    int m_posX = 0;
    int m_posY = 0;
};

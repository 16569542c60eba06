#pragma once

#include "parser/sample/Sample.h"

// A shelf of the library. The player gains merits by reading there.
class BookShelfInfo : public engine::Copying<BookShelfInfo, Sample> {
public:
    void byteRead(client::IoBuffer* buffer); // reads the seconds until the reading ends
    int getLimiteLevel() const { return m_limiteLevel; }
    void setLimiteLevel(int limiteLevel) { m_limiteLevel = limiteLevel; }
    int getValue() const { return m_value; }
    void setValue(int value) { m_value = value; }
    int getCostTime() const { return m_costTime; }
    void setCostTime(int costTime) { m_costTime = costTime; }
    int getEndTime() const { return m_endTime; }

private:
    int m_limiteLevel = 0;
    int m_value = 0; // how many merits a reading gives
    int m_costTime = 0; // how many seconds a reading takes
    int m_endTime = 0; // when the reading ends, by the device's clock
};

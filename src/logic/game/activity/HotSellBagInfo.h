#pragma once

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "engine/base/Object.h"

#include <string>

class HotSellBagInfo : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_sid = buffer->readUnsignedShort();
        buffer->readInt();
        m_endTime = client::readMoment(*buffer);
        m_name = buffer->readUtf();
        m_description = buffer->readUtf();
        m_priceGem = buffer->readInt();
        m_buyNum = buffer->readUnsignedShort();
    }

    int getSid() const { return m_sid; }
    int getEndTime() const { return m_endTime; } // when the bag's sale ends, by the server's clock
    const std::string& getName() const { return m_name; } // the name itself, not the key of a text
    const std::string& getDescription() const { return m_description; }
    int getPriceGem() const { return m_priceGem; }
    int getBuyNum() const { return m_buyNum; } // how often the player can still buy the bag
    void setBuyNum(int buyNum) { m_buyNum = buyNum; }

private:
    int m_sid = 0;
    int m_endTime = 0;
    std::string m_name;
    std::string m_description;
    int m_priceGem = 0;
    int m_buyNum = 0;
};

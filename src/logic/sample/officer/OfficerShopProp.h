#pragma once

#include "common/ShopTerms.h"
#include "engine/base/Object.h"

namespace client {
class IoBuffer;
}

// An offer of the officers' shop. The player can buy it once.
class OfficerShopProp : public engine::Object {
public:
    using Type = OfficerGoodType::Type;
    using enum OfficerGoodType::Type;

    void bytesRead(client::IoBuffer* buffer);

    int getId() const { return m_id; } // the offer's place in the server's list
    void setId(int id) { m_id = id; }
    Type getType() const { return m_type; }
    int getPropSid() const { return m_propSid; }
    int getNum() const { return m_num; }
    int getCostOfficerShipMoney() const { return m_costOfficerShipMoney; }
    int getCostGem() const { return m_costGem; }
    bool getIsCanBuy() const { return m_isCanBuy; }
    void setIsCanBuy(bool isCanBuy) { m_isCanBuy = isCanBuy; }

private:
    int m_id = 0;
    Type m_type = Item;
    int m_propSid = 0; // the sid of the prop, or of the chips
    int m_num = 0;
    int m_costOfficerShipMoney = 0; // the price in officer spirit; 0: not sold for it
    int m_costGem = 0; // the price in gems; 0: not sold for gems
    bool m_isCanBuy = true;
};

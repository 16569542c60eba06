#pragma once

#include "game/core/ForePort.h"
#include "sample/role/PlayerPart.h"

// The one gift pack that is offered to the player for a while, at a special price.
class CheapGiftPacks_Manager : public PlayerPart {
public:
    static constexpr int eventOver = 3066;
    static constexpr int eventOffered = 3067;
    static constexpr int eventBought = 3068; // with the pack's sid

    static CheapGiftPacks_Manager& instance() { return ofPlayer<CheapGiftPacks_Manager>(); }
    void bytesRead(client::IoBuffer& buffer) override;

    bool getNottobuy() const { return m_isOnOffer; } // whether it can still be bought
    void setNottobuy(bool isOnOffer) { m_isOnOffer = isOnOffer; }
    int getGiftPacksSid() const { return m_sid; }
    void setGiftPacksSid(int sid) { m_sid = sid; }
    int getLevel() const { return m_level; } // that it is made for
    void setLevel(int level) { m_level = level; }
    int getActivityTime() const { return m_endTime; } // by the device's clock
    void setActivityTime(int endTime) { m_endTime = endTime; }

private:
    bool m_isOnOffer = true;
    int m_sid = 0;
    int m_level = 0;
    int m_endTime = 0;
};

extern const ForePort::Pushes giftPackPushes;

#pragma once

#include "game/core/ForePort.h"
#include "sample/role/PlayerPart.h"

// The gift pack that the player is offered for a while, at a special price.
class CheapGiftPacks_Manager : public PlayerPart {
public:
    static constexpr int eventOver = 3066;
    static constexpr int eventOffered = 3067;
    static constexpr int eventBought = 3068; // fired by changeI, with the pack's sid

    static CheapGiftPacks_Manager& instance() { return ofPlayer<CheapGiftPacks_Manager>(); }
    void bytesRead(client::IoBuffer& buffer) override;

    bool getNottobuy() const { return m_isOnOffer; } // whether the player can still buy the pack
    void setNottobuy(bool isOnOffer) { m_isOnOffer = isOnOffer; }
    int getGiftPacksSid() const { return m_sid; }
    void setGiftPacksSid(int sid) { m_sid = sid; }
    int getLevel() const { return m_level; } // the player's level for which the pack is made
    void setLevel(int level) { m_level = level; }
    int getActivityTime() const { return m_endTime; } // when the offer ends, by the device's clock
    void setActivityTime(int endTime) { m_endTime = endTime; }

private:
    bool m_isOnOffer = true;
    int m_sid = 0;
    int m_level = 0;
    int m_endTime = 0;
};

extern const ForePort::Pushes giftPackPushes;

/*
 * Describes one package on offer, with its awards, its two prices and whether it has been bought;
 * Player::setMaxGemNum clears that mark for packages whose level the player has just gained.
 */
#pragma once

#include "parser/sample/Sample.h"
#include "sample/AwardObj.h"

#include <string>
#include <vector>

// A package that players can buy once, from one VIP level on.
class VipRestrictedToBuy : public engine::Copying<VipRestrictedToBuy, Sample> {
public:
    void bytesRead(client::IoBuffer* buffer) override;

    int getVipRestrictedLevel() const { return m_vipRestrictedLevel; }
    void setVipRestrictedLevel(int vipRestrictedLevel) { m_vipRestrictedLevel = vipRestrictedLevel; }
    // Returns the package's own list, so changes by the caller change the package.
    std::vector<AwardObj>& getAward() { return m_award; }
    int getNewPrice() const { return m_newPrice; }
    void setNewPrice(int newPrice) { m_newPrice = newPrice; }
    int getOldPrice() const { return m_oldPrice; }
    void setOldPrice(int oldPrice) { m_oldPrice = oldPrice; }
    bool getIsBuy() const { return m_isBuy; }
    void setIsBuy(bool isBuy) { m_isBuy = isBuy; }
    std::string getVipLevelIcon() const;

private:
    // Not part of the record that bytesRead reads, so it has to be set separately.
    int m_vipRestrictedLevel = 0;
    std::vector<AwardObj> m_award;
    int m_newPrice = 0;
    int m_oldPrice = 0;
    bool m_isBuy = false;
};

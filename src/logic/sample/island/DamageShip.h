#pragma once

#include "sample/island/Troop.h"

#include <cstdint>

// Damaged ships of one kind that the player can repair.
class DamageShip : public engine::Copying<DamageShip, Troop> {
public:
    DamageShip() = default;
    void bytesRead(client::IoBuffer* buffer) override;
    int getNum() const { return Troop::getNum(); }
    // How many ships can still be repaired.
    int getNum(int now) const;
    int run(int) const { return Troop::getNum(); }

    // The price of repairing all damaged ships of this kind
    std::int64_t getRepairGold(int now) const;
    std::int64_t getRepairGem(int now) const;
    // The price of repairing so many ships. Ships that torpedoes have hit cost a fifth.
    std::int64_t getRepairGoldbyNum(std::int64_t count) const;
    std::int64_t getRepairGembyNum(std::int64_t count) const;

    int getTorpedoNum() const { return m_torpedoNum; }
    bool getIsTorpedo() const { return m_isTorpedo; }
    void setIsTorpedo(bool isTorpedo) { m_isTorpedo = isTorpedo; }

private:
    int m_keptValue = 0;
    int m_deductSeconds = 0; // each full hour leaves one ship less to repair
    int m_torpedoNum = 0;
    bool m_isTorpedo = false;
};

#pragma once

#include "game/reward/Record.h"
#include "sample/AwardObj.h"
#include "sample/role/PlayerPart.h"

// What the player has won in the lucky lotto. The device keeps it for each role of each server.
class LuckyLottoRecord : public PlayerPart {
public:
    static constexpr std::size_t most = 200; // then the oldest go

    static LuckyLottoRecord& instance() { return ofPlayer<LuckyLottoRecord>(); }
    const std::vector<engine::Ref<Record>>& getRecords(); // the oldest first
    void add(const std::vector<AwardObj>& won);
    void clear(); // once the lotto is over

private:
    void load();
    void save();

    bool m_isLoaded = false;
    std::vector<engine::Ref<Record>> m_records;
};

#pragma once

#include "game/reward/Record.h"
#include "sample/AwardObj.h"
#include "sample/role/PlayerPart.h"

// The player's prizes from the lucky lotto. The device keeps them for each role on each server.
class LuckyLottoRecord : public PlayerPart {
public:
    static constexpr std::size_t most = 200; // number of prizes that are kept; older ones are dropped

    static LuckyLottoRecord& instance() { return ofPlayer<LuckyLottoRecord>(); }
    const std::vector<engine::Ref<Record>>& getRecords(); // the prizes, the oldest first
    void add(const std::vector<AwardObj>& won);
    void clear(); // called when the lucky lotto is over

private:
    void load();
    void save();

    bool m_isLoaded = false;
    std::vector<engine::Ref<Record>> m_records;
};

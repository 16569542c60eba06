#pragma once

#include "game/core/RoleStore.h"
#include "sample/role/PlayerPart.h"

class LuckCardAward;

// The prizes that the player has won from the six cards, deal by deal. They are forgotten when the activity is over.
class LuckCardRecord : public PlayerPart {
public:
    using Draw = RoleStore::Entry;
    static constexpr std::size_t most = 1000; // number of entries that are kept; older ones are dropped

    static LuckCardRecord& instance() { return ofPlayer<LuckCardRecord>(); }
    // The entries, the oldest first. An entry with sid 0 begins a deal and holds the deal's number.
    const std::vector<Draw>& getDrawPropArray();
    void beginDeal();
    void add(const std::vector<LuckCardAward>& cards);
    void clearAward();

private:
    std::vector<Draw> m_draws; // read from the device at the first use
};

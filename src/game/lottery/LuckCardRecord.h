#pragma once

#include "game/core/RoleStore.h"
#include "sample/role/PlayerPart.h"

class LuckCardAward;

// What the six cards have brought, deal by deal, until the activity is over.
class LuckCardRecord : public PlayerPart {
public:
    using Draw = RoleStore::Entry;
    static constexpr std::size_t most = 1000; // then the oldest go

    static LuckCardRecord& instance() { return ofPlayer<LuckCardRecord>(); }
    // The oldest first. A sid of 0 begins the deal with that number.
    const std::vector<Draw>& getDrawPropArray();
    void beginDeal();
    void add(const std::vector<LuckCardAward>& cards);
    void clearAward();

private:
    std::vector<Draw> m_draws; // empty until somebody asks
};

#pragma once

struct DailyOrders {
    static constexpr int most = 5; // orders that a player can carry out on a day, before he pays to begin anew
    static constexpr int secondsUntilRenewal = 4 * 3600 - 1; // after which a player gets other orders for nothing
};

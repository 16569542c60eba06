#pragma once

// What players pay for the orders of the day, in gems
struct DailyOrderPrices {
    static constexpr int reset = 28; // gems for five more orders
    static constexpr int renewal = 8; // gems for other orders in place of the offered ones
    static constexpr int ofStar = 5; // gems to finish an order at once, for each of its stars
};

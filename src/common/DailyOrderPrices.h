#pragma once

// What players pay for the orders of the day, in gems
struct DailyOrderPrices {
    static constexpr int reset = 28; // for five more
    static constexpr int renewal = 8; // for others in their place
    static constexpr int ofStar = 5; // for each star of an order that is carried out at once
};

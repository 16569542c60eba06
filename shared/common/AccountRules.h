#pragma once

struct AccountRules {
    static constexpr int secondsBetweenCodes = 30; // after which a player can have another code mailed
};

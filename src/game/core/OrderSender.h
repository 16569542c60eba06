#pragma once

#include "game/core/DataAccessCallBack_.h"

// The base of handlers and managers that change the player's state: build, pay, fight, save, repair, claim.
//
// A handler is made for one order and let go of: make<ShopHandler>()->buy(sid). The order keeps it alive, so that the
// answer reaches the player's state with or without the screen that asked for it.
class OrderSender : public DataAccessCallBack_ {
public:
    // The error message in place of "time out", which asks the player to try again: he might pay twice.
    static constexpr const char* unanswered = "order_unanswered";
    // Whether only a new login tells what has become of the order.
    static bool isForNewLogin(const std::string& reason) { return reason == unanswered || reason == "not_logged_in"; }
    // How often the same order goes out, one login after the other: each try keeps the player waiting for ten seconds.
    static constexpr int mostTries = 5;

    // After a new login: nobody answers any more what was on its way before, so the same may be ordered again.
    static void forgetUnderWay();

protected:
    // The answer comes to action(). False, and nothing is sent, while the same order is on its way.
    bool order(int serverPort, const client::IoBuffer& payload, int action);
};

#pragma once

#include "game/core/DataAccessCallBack_.h"

// The base of handlers and managers that send orders, that is, requests that change the player's state: build, pay,
// fight, save, repair, claim.
//
// A handler is made for one order: make<SocialHandler>()->addToFriendList(name). Nobody else needs to hold it, since
// the order keeps it alive until the answer has come. So the answer reaches the player's state even if the screen that
// sent the order has closed.
class OrderSender : public DataAccessCallBack_ {
public:
    // Replaces the error message "time out", which asks the player to try again: the server may have carried the order
    // out, and he would pay twice.
    static constexpr const char* unanswered = "order_unanswered";
    // Whether the game has to log in again to learn if the order was carried out.
    static bool isForNewLogin(const std::string& reason) { return reason == unanswered || reason == "not_logged_in"; }
    // How many times a binding or changed bookmarks are sent while no answer comes. Each attempt can take ten seconds.
    static constexpr int mostTries = 5;

    // Called after a new login: orders sent before it get no answer any more, so the player may give the same ones
    // again.
    static void forgetUnderWay();

protected:
    // Sends an order; its answer comes to action(). If the same order is already on its way, sends nothing and returns
    // false.
    bool order(int serverPort, const client::IoBuffer& payload, int action);
    bool order(int serverPort, const Command& request) { return order(serverPort, request, request.id); }
};

/*
 * Lists friends, blocked players, news from others and the counts of greetings.
 */
#include "sample/role/FriendEvent.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/Player.h"
#include "stage/Belongings.h"

static Owned friends([](Player& player, Belongings& all) {
    // One number holds both flags: 1 for being a friend, plus 2 and 4. Only the second flag set
    // gives 5, both give 7.
    for (const auto& one : player.getFriendList())
        all["friend " + one->getName()] = 1 + 2 * one->getIsInteraction() + 4 * one->getIsReceived();
    for (const auto& one : player.getBlackList())
        all["blocked " + one->getName()] = 1;
    // News of one type from one sender are counted together.
    for (const auto& event : player.getFriendEventList())
        if (event->getType() != FriendEvent::HelpRequest) // a call for help ends with its job, at any moment
            ++all["news " + std::to_string(event->getType()) + " of " + event->getName()];
    all["hearts"] = player.getIntimacy();
    all["greetings sent"] = player.getInterActionCount();
    all["greetings taken"] = player.getRecieveCount();
});

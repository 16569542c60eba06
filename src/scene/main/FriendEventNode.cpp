/*
 * Shows how many friend events wait for an answer, and stays visible for unseen news too. The
 * timer runs from init on; a tick compares the player's present number with the one last shown
 * and, if they differ, fires the change event instead of redrawing the button itself.
 */
#include "scene/main/FriendEventNode.h"

#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/guide/GuideManager.h"
#include "game/social/FriendNews.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/Player.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

bool FriendEventNode::init()
{
    if (!ShortcutNode::init("friend_event_mainscene_node.ccbi"))
        return false;
    startTimer();
    return true;
}

// Requests for help end after a while, so their number can change without an event.
void FriendEventNode::onTimer()
{
    if (Global::player->getUntreatedFriendEventNum() != m_count)
        fire(FriendEvent::eventChanged);
}

void FriendEventNode::link() { openScreen("FriendEventScene"); }

void FriendEventNode::show()
{
    constexpr int caption = 2, bubble = 4; // nodes of friend_event_mainscene_node.ccbi
    constexpr int number = 2; // tag of the number in the bubble
    // m_count is what onTimer compares with, so it has to be renewed here; otherwise each further
    // tick would report the same change.
    const int count = m_count = Global::player->getUntreatedFriendEventNum();
    // With unseen news alone the count is 0: the button is visible, but its bubble is not.
    setVisible((count > 0 || FriendNews::isUnseen()) && GuideManager::checkGuide());
    setShown(bubble, count > 0);
    bool isForHelp = std::ranges::any_of(Global::player->getFriendEventList(FriendEvent::HelpRequest),
        [](const Ref<FriendEvent>& request) { return request->isUntreated(); });
    setLabel(*getRoot(), caption, Global::translate(isForHelp ? "allianceFightScout" : "friend_event_news"));
    setLabel(*getRoot(), { bubble, number }, std::to_string(count));
}

/*
 * Shows players in a scrolling list under a title, with a text for the empty list and a count
 * against the limit of friends. A derived pane calls `init` first and lists its players through
 * `list`. When the friends change or a new login comes, `change` has the pane `flush` itself.
 */
#include "scene/social/PlayerListPane.h"

#include "common/FriendLimits.h"
#include "engine/text/Label.h"
#include "game/login/LoginHandle.h"
#include "game/social/SocialHandler.h"
#include "scene/ListPopup.h"

using namespace engine;

using enum ListPopup::Part;

bool PlayerListPane::init(const char* title, const char* emptyText)
{
    if (!PopupScreen::init("listNode.ccbi"))
        return false;
    setText(Title, Global::translate(title));
    setText(EmptyText, Global::translate(emptyText));
    Node* place = part({ Rows });
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, 3);
    place->addChild(m_list);
    return true;
}

void PlayerListPane::list(const std::vector<Ref<FriendInfo>>& players, const char* countText)
{
    // `m_list` is made in `init`, so `list` can't be called before that has succeeded.
    m_list->reset(players, this);
    setShown({ EmptyText }, players.empty());
    auto* count = part<Label>({ Count });
    count->setString(Global::translate(countText, players.size(), FriendLimits::mostFriends));
    // The count is white below the limit and red from `mostFriends` on.
    count->setColor(players.size() < FriendLimits::mostFriends ? Color3 { 255, 255, 255 } : Global::globalRed);
}

// The players may have new names. A new login tells what has become of an order without an answer.
void PlayerListPane::change(Object*, int code)
{
    if (code == SocialHandler::eventFriends || code == LoginHandle::eventPlayerReplaced)
        flush();
}

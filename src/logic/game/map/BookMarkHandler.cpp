/*
 * Adds bookmarks and saves edits to them, for the player or his alliance. A new bookmark waits in
 * m_added until the server agrees, while edits are already in the list when save sends them. The
 * reply then either makes those edits final or takes them back, and action tells the two orders
 * apart by the action id.
 */
#include "game/map/BookMarkHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/alliance/Alliance.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

// The requests that add bookmarks, and those that save them, both by `Owner`
constexpr int addCommands[] = { PlayerRequest::AddBookmark, PlayerRequest::AddAllianceBookmark };
constexpr int saveCommands[] = { PlayerRequest::ChangeBookmarks, PlayerRequest::ChangeAllianceBookmarks };

enum Action { Add, Save };

} // namespace

BookMark::List& BookMarkHandler::listOf(Owner owner)
{
    return owner == Own ? Global::player->getBookMarkArray() : Global::player->getAllianBookMarkArray();
}

// The player's own list is open to him at all times; the alliance's needs an alliance and a rank
// above ordinary.
bool BookMarkHandler::mayChange(Owner owner)
{
    const ::Alliance* alliance = ::Alliance::own();
    return owner == Own || (alliance && alliance->getOwnMilitaryRank() != MemberInfo::Ordinary);
}

// The list stays as it is until the reply comes. There is room for one waiting bookmark, so a
// second add replaces the first.
void BookMarkHandler::add(int cell, const std::string& name, int type)
{
    m_added = make<BookMark>();
    m_added->setIndex(cell);
    m_added->setName(name);
    m_added->setType(type);
    m_added->updateTempDate();
    order(ServerPort::player, command(addCommands[m_owner]).number(cell).text(name).byte(type), Add);
}

bool BookMarkHandler::save()
{
    client::IoBuffer changes;
    int count = BookMark::writeChanges(listOf(m_owner), changes);
    // Without changes no request goes out, so no eventSaved will follow.
    if (count == 0)
        return false;
    Command request = command(saveCommands[m_owner]).byte(count);
    request.write(changes.unread().data(), changes.length());
    order(ServerPort::player, request, Save);
    return true;
}

void BookMarkHandler::action(client::ActionEvent& event)
{
    bool isDone = event.reply() != nullptr;
    // Returning here leaves the edits in place; takeBack would undo them before they could be sent
    // again.
    if (event.actionId() == Save && isForNewLogin(event.errorMessage()))
        return; // the game sends the changed bookmarks again after the new login
    if (!isDone)
        tellFailure(event);
    if (event.actionId() == Save) {
        isDone ? takeSaved() : takeBack();
        toast(isDone ? "collect_scene_save_ok" : "collect_scene_save_fail");
        // Comes after the list is settled, so that listeners see its final state.
        Global::globalListenerList->changeI(this, eventSaved, isDone);
    } else if (isDone) {
        takeAdded();
    }
}

// Adds only the player's own bookmark here: the alliance's list comes by a push to all members.
void BookMarkHandler::takeAdded()
{
    if (m_owner == Own) {
        // Locations count from 0, so the old size is the next free one: the fourth bookmark gets
        // 3.
        m_added->setLocation(static_cast<int>(listOf(Own).size()));
        listOf(Own).push_back(m_added);
    }
    queueToast("add bookMark success");
    fire(eventAdded, this);
}

void BookMarkHandler::takeSaved()
{
    BookMark::List& list = listOf(m_owner);
    // Only the player's own list drops its deleted bookmarks here, and it does so before the
    // locations are set anew.
    if (m_owner == Own)
        std::erase_if(list, [](const Ref<BookMark>& bookMark) { return bookMark->getIsDelete(); });
    for (const Ref<BookMark>& bookMark : list)
        bookMark->updateFormalDate();
    BookMark::resetBookMarkArrayByTempLocation(list);
}

// Undoes a refused save: deletion marks are cleared, and the order goes back to the stored
// locations, not the temporary ones.
void BookMarkHandler::takeBack()
{
    BookMark::List& list = listOf(m_owner);
    for (const Ref<BookMark>& bookMark : list) {
        bookMark->setIsDelete(false);
        bookMark->updateTempDate();
    }
    BookMark::resortBookMarkArrayByLocation(list);
}

/*
 * Keeps the player's own alliance and changes what hangs on it in step: bookmarks, chat,
 * adjustment and invitation flag. Login data and the welcome push both go through
 * bytesReadAlliance, which replaces the alliance only after a complete read. Joining and quitting
 * change the state first and fire events last, because hasEnded, hasLeft and hasBegun answer from
 * the alliance held at that moment.
 */
#include "game/alliance/AllianceMembership.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Values.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/chat/MessageHandler.h"
#include "game/chat/MessagePort.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/map/BookMarkHandler.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {
Delegating<AllianceMembership> allianceMembership("AllianceMembership");

bool canEnd(int event)
{
    return event == Alliance::eventLeft || event == Alliance::eventDismissed || event == LoginHandle::eventPlayerReplaced;
}

} // namespace

void AllianceMembership::bytesRead(client::IoBuffer& buffer)
{
    if (!buffer.readBoolean())
        return;
    bytesReadAlliance(&buffer);
    Global::player->setChallengeCount(buffer.readUnsignedByte());
}

// Needs an alliance on both sides; if either is missing, nothing is carried over. The cast relies
// on the caller passing the same kind of part.
void AllianceMembership::takeOver(const PlayerPart& before)
{
    const auto& old = static_cast<const AllianceMembership&>(before);
    if (m_alliance && old.m_alliance)
        m_alliance->takeOver(*old.m_alliance);
}

void AllianceMembership::bytesReadAlliance(client::IoBuffer* buffer)
{
    auto alliance = make<Alliance>();
    alliance->bytesRead(buffer);
    BookMark::List bookMarks;
    BookMark::readList(bookMarks, buffer);
    alliance->getDoubleDonation().bytesRead(buffer);
    int donateUpPoint = buffer->readInt();
    alliance->getFight().bytesRead(buffer);
    // Up to here everything read sits in locals. A buffer that fails midway therefore leaves the
    // former alliance, the bookmarks and the donation points as they were.
    if (buffer->hasFailed())
        return;
    m_alliance = alliance;
    Global::player->getAllianBookMarkArray() = bookMarks;
    Global::player->setDonateUpPoint(donateUpPoint);
}

void AllianceMembership::joinAlliance(client::IoBuffer* buffer)
{
    bytesReadAlliance(buffer);
    if (buffer->hasFailed())
        return;
    Global::player->resetAdjustment();
    MessagePort::clearAlliance();
    make<MessageHandler>()->getLatestMessages(); // the chat lacks what the alliance's members said before the player joined
    make<NewAllianceWarHandle>()->getNewAllianceWarBuddle();
    tellInvitations(false);
    fire(Alliance::eventJoined);
    fire(BookMarkHandler::eventAllianceList);
}

// A second call returns at once, so the events are not fired twice. The alliance is dropped before
// eventLeft, since hasEnded would otherwise still find one and answer false.
void AllianceMembership::quitAlliance()
{
    if (!m_alliance)
        return;
    m_alliance = nullptr;
    MessagePort::clearAlliance(); // the player reads his former alliance's chat no more
    Global::player->getAllianBookMarkArray().clear();
    Global::player->setNewAllianceWar_BubbleShow(false); // the next alliance may have nobody to enrol
    Global::player->resetAdjustment();
    fire(Alliance::eventLeft);
    fire(BookMarkHandler::eventAllianceList);
    fire(Alliance::eventWarState, make<Integer>(0).get());
}

bool AllianceMembership::hasEnded(int event) { return canEnd(event) && !Alliance::own(); }
// Say a text was begun for alliance 7 and eventPlayerReplaced brings a player in alliance 9:
// hasEnded is false because there is an alliance, but hasLeft(event, 7) is true because 9 differs
// from 7.
bool AllianceMembership::hasLeft(int event, int allianceId) { return canEnd(event) && Alliance::ownId() != allianceId; }

bool AllianceMembership::hasBegun(int event)
{
    return (event == Alliance::eventJoined || event == LoginHandle::eventPlayerReplaced) && Alliance::own();
}

void AllianceMembership::tellInvitations(bool isInvited)
{
    Global::player->setIsInvitedByAlliance(isInvited);
    fire(isInvited ? eventInvited : eventNotInvited);
    fire(eventInvitations);
}

Alliance* Alliance::own() { return AllianceMembership::instance().getAlliance(); }
// Gives 0 without an alliance, so hasLeft is also true for a player who has simply left.
int Alliance::ownId() { return own() ? own()->getId() : 0; }
bool Alliance::isOwn(std::string_view name) { return own() && own()->getName() == name; }

/*
 * Sends the player's text to the whole server and reports the outcome. sound remembers the text
 * and the time, since action may have to look for the line in the world chat if no reply comes.
 * One of the two events is fired in either case, after the message to the player.
 */
#include "game/chat/HornHandler.h"

#include "client/ClientHelpers.h"
#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/chat/MessagePort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

#include <algorithm>

using namespace engine;

namespace {
constexpr int firstAction = 2003; // the action's number is this plus the kind of horn
} // namespace

int HornHandler::sidOf(int kind)
{
    // The kind is the index, so the 0 in front fills the place of a kind that doesn't exist. Kinds
    // outside 1 to 4 also give 0.
    constexpr int sids[] { 0, ItemSid::signalHorn, ItemSid::hornOfHearts, ItemSid::festivalHorn, ItemSid::birthdayHorn };
    return kind > 0 && kind < static_cast<int>(std::size(sids)) ? sids[kind] : 0;
}

void HornHandler::sound(int kind, const std::string& text)
{
    m_text = text;
    m_sentAt = client::currentRectifiedTimeSeconds();
    order(ServerPort::horn, command(HornRequest::Sound).byte(kind).text(text), firstAction + kind);
}

// If the answer gets lost, the horn's line in the chat still shows that it has sounded.
bool HornHandler::wasHeard() const
{
    constexpr int clocksDifferBy = 5;
    // The time keeps an older line with the same text from counting: for a horn sent at 1000,
    // lines from 995 on are accepted.
    return std::ranges::any_of(MessagePort::getWorldMessageArray(), [this](const Ref<Message>& line) {
        return line->kind().horn && line->isOwn() && line->content == m_text && line->time >= m_sentAt - clocksDifferBy;
    });
}

void HornHandler::action(client::ActionEvent& event)
{
    bool hasSounded = event.reply() || wasHeard();
    if (hasSounded)
        toast("send_HornMessage_success");
    else if (event.errorMessage() == unanswered)
        tellFailure(event);
    else
        toastText(refusalText(event.errorMessage()));
    fire(hasSounded ? eventSounded : eventFailed);
}

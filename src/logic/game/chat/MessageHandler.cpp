/*
 * Sends a chat line or asks for the latest ones, and turns the server's reply into events, a toast
 * or a prompt. sendMessage keeps channel, text and target in the object, because action needs them
 * after the reply to explain why a whisper wasn't heard and to offer it as a mail. The action id
 * of the reply tells the two requests apart. lastSent is shared by all handlers, so the wait
 * between lines holds from one object to the next.
 */
#include "game/chat/MessageHandler.h"

#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "common/SocialTerms.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/chat/MessagePort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/mail/Email.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int secondsBetween = 5;
constexpr int smallestLine = 6; // bytes of the shortest record of a line

enum Action { Latest = 1127 };

int commandOf(MessageKind::Channel channel)
{
    return channel == MessageKind::World   ? ChatRequest::TellWorld
        : channel == MessageKind::Alliance ? ChatRequest::TellAlliance
                                           : ChatRequest::Whisper;
}

} // namespace

// Sent at 100 and asked at 102, this gives 100 + 5 - 102 = 3. The clamp keeps it at 0 once the
// wait is over, and at 5 if the clock has gone back.
int MessageHandler::secondsLeft() { return std::clamp(lastSent + secondsBetween - client::currentTimeSeconds(), 0, secondsBetween); }

void MessageHandler::sendMessage(MessageKind::Channel channel, const std::string& text, const std::string& target)
{
    // The wait starts with the sending, whatever the server answers. Nothing here looks at
    // secondsLeft, so the caller has to.
    lastSent = client::currentTimeSeconds();
    m_channel = channel;
    m_text = text;
    m_target = target;
    Command request = command(commandOf(channel)).text(text);
    if (channel == MessageKind::Whisper && !target.empty())
        request.text(target);
    order(ServerPort::chat, request, eventSaid);
}

void MessageHandler::getLatestMessages() { askQuietly(ServerPort::chat, command(ChatRequest::GetLatest), Latest); }

void MessageHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (event.actionId() == Latest)
        // A failure isn't told: the player hasn't asked for the lines, and the next login asks again.
        return reply ? takeLatest(*reply) : void();
    if (!reply)
        return tellFailure(event);
    if (reply->readBoolean())
        fire(eventSaid);
    else if (m_channel == MessageKind::Whisper)
        takeRefusal(reply->readUnsignedByte());
}

void MessageHandler::takeLatest(IoBuffer& reply)
{
    MessagePort::Messages messages;
    for (int left = reply.limitCount(reply.readUnsignedByte(), smallestLine); left > 0 && !reply.hasFailed(); --left)
        messages.push_back(Message::bytesReadMessage(reply));
    // One unreadable line drops the whole reply, so no half-read line gets into the lists.
    if (reply.hasFailed())
        return;
    // Stable, so that lines of the same second keep the order in which the server sent them.
    std::ranges::stable_sort(messages, {}, [](const Ref<Message>& message) { return message->time; });
    MessagePort::addLatest(messages);
}

void MessageHandler::takeRefusal(int reason) const
{
    if (reason == Unheard::Unknown)
        queueToast("whisper_not_exist");
    else if (reason == Unheard::Offline)
        offerMail();
}

void MessageHandler::offerMail() const
{
    auto mail = make<Email>();
    mail->setReceiver(m_target);
    mail->setContent(m_text);
    // The button's function holds the mail, not this handler, so it works after the handler is
    // gone. Cancelling resets lastSent, which lets the player say something else at once.
    PromptDialogLayer::create({}, Global::translate("whisper_not_online"),
        { Global::translate("ok"),
            [mail](Object*) {
                fire(eventMailInstead);
                openScreen("WriteEmailBorder", mail.get());
            } },
        { Global::translate("cancel"), [](Object*) { lastSent = 0; } })
        ->show();
}

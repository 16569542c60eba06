/*
 * Puts the new name in place of the old as sender of received mails and receiver of sent ones,
 * then fires one change event, even where no mail matched, before the chats follow.
 */
#include "game/social/NewName.h"

#include "game/chat/MessagePort.h"
#include "game/core/Tell.h"
#include "game/mail/EmailPort.h"

using namespace engine;

void followNewName(const std::string& before, const std::string& name)
{
    if (before == name)
        return;
    for (const Ref<Email>& mail : EmailPort::receiveEmailArray)
        if (mail->getSender() == before)
            mail->setSender(name);
    for (const Ref<Email>& mail : EmailPort::sendEmailArray)
        if (mail->getReceiver() == before)
            mail->setReceiver(name);
    fire(EmailPort::eventChanged, EmailPort::getPort());
    MessagePort::rename(before, name);
}

/*
 * Carries a player's new name into the received and sent mails held by EmailPort, tells the
 * screens, then renames him in the chats.
 */
#include "game/social/NewName.h"

#include "common/MailType.h"
#include "game/chat/MessagePort.h"
#include "game/core/Tell.h"
#include "game/mail/EmailPort.h"

using namespace engine;

static void followInMails(const std::string& before, const std::string& name)
{
    // Mails under such a name come from the server, so a player's new name must not touch them.
    if (MailType::isServersName(before))
        return;
    for (const Ref<Email>& mail : EmailPort::receiveEmailArray)
        if (mail->getSender() == before)
            mail->setSender(name);
    for (const Ref<Email>& mail : EmailPort::sendEmailArray)
        if (mail->getReceiver() == before)
            mail->setReceiver(name);
}

void followNewName(const std::string& before, const std::string& name)
{
    // replaceFriends() calls this for friends whose name is unchanged too; they must cause no
    // event.
    if (before == name)
        return;
    followInMails(before, name);
    fire(EmailPort::eventChanged, EmailPort::getPort());
    MessagePort::rename(before, name);
}

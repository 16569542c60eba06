/*
 * Asks the server two yes-or-no questions, about bulletins and about system mails, and keeps each
 * answer as a flag of the player. The action id sent with a question tells the answers apart.
 */
#include "game/mail/NewsHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

namespace {
enum Action { NewBulletin = 2615, NewSystemNews };
}

void NewsHandler::ask()
{
    if (!Global::isConnected()) // the next login makes the port ask
        return;
    askQuietly(ServerPort::bulletin, command(BulletinRequest::CheckForNew), NewBulletin);
    askQuietly(ServerPort::mail, command(MailRequest::CheckForNewSystem), NewSystemNews);
}

void NewsHandler::action(client::ActionEvent& event)
{
    // Without a reply, both flags keep their values.
    if (!event.reply())
        return;
    bool isNew = event.reply()->readBoolean();
    // New bulletins don't raise the flag if areBulletinsRead says they are read.
    if (event.actionId() == NewBulletin)
        Global::player->setHasNewBulletin(isNew && !EfficientPromotionsHandler::areBulletinsRead());
    else
        Global::player->setHasNewSystemNews(isNew);
}

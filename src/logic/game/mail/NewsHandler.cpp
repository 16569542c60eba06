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
    static constexpr struct {
        int serverPort;
        int command;
        int action;
    } questions[] = { { ServerPort::bulletin, BulletinRequest::CheckForNew, NewBulletin },
        { ServerPort::mail, MailRequest::CheckForNewSystem, NewSystemNews } };
    for (auto [serverPort, command, action] : questions) {
        askQuietly(serverPort, ::command(command), action);
    }
}

void NewsHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return;
    bool isNew = event.reply()->readBoolean();
    if (event.actionId() == NewBulletin)
        Global::player->setHasNewBulletin(isNew && !EfficientPromotionsHandler::areBulletinsRead());
    else
        Global::player->setHasNewSystemNews(isNew);
}

#include "scene/alliancebattle/WarPages.h"

#include "common/ServerPort.h"
#include "game/alliance/Alliance.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"

void WarPages::ask(int page)
{
    if (!Alliance::own()) // the player has left his alliance, and the screen is about to close
        return;
    access(ServerPort::alliance, command(m_command).byte(page), page);
}

void WarPages::action(client::ActionEvent& event)
{
    if (event.reply())
        takePage(event.actionId(), *event.reply());
    else
        tellFailure(event);
}

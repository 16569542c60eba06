/*
 * Renames in two steps: use() keeps the sid of the card and asks for the form, and rename() sends
 * the name from it. The card decides between player and alliance, so use() must come first.
 */
#include "game/shop/ChangeNameHandle.h"

#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

using namespace engine;

void ChangeNameHandle::use(PropHandler& handler, int)
{
    m_card = handler.getPropSid();
    Global::globalListenerList->changeI(this, eventAsk, m_card);
}

void ChangeNameHandle::rename(const std::string& name)
{
    const int number = m_card == ItemSid::allianceCharter ? RenameRequest::RenameAlliance : RenameRequest::RenamePlayer;
    order(ServerPort::rename, command(number).text(name), 0);
}

// Only tells the player whether the order was carried out: the new name comes by push.
void ChangeNameHandle::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    int kind = event.reply()->readUnsignedByte();
    // The boolean is read only after one of the two known kinds; if it is false, nothing is shown.
    if ((kind == RenameRequest::RenamePlayer || kind == RenameRequest::RenameAlliance) && event.reply()->readBoolean())
        toast(kind == RenameRequest::RenamePlayer ? "change_player_name_success" : "change_alliance_name_success");
}

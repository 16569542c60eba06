/*
 * Turns the lotto's draws and openings into server orders and applies the replies to the player.
 * draw() and open() keep the panel in m_panel, since action() and its helpers take it from there
 * when the answer comes. A deal sets the panel's waiting flag and an opened box clears it; the
 * static queries read that flag and the free count straight from the player.
 */
#include "game/lottery/LottoHandler.h"

#include "common/ItemSid.h"
#include "common/Prices.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/reward/DailyRewardHandler.h"
#include "sample/role/Player.h"

bool LottoHandler::isWaiting(Panel panel) { return panel == Low ? Global::player->getLowLottoFlag() : Global::player->getHighLottoFlag(); }

bool LottoHandler::isFree(Panel panel) { return panel == Low && Global::player->getFreeLottoCount() < 1; }
int LottoHandler::getTicket(Panel panel) { return panel == Low ? ItemSid::bronzeTicket : ItemSid::goldenTicket; }
int LottoHandler::getPrice(Panel panel) { return panel == Low ? Prices::lowDraw : Prices::highDraw; }

void LottoHandler::setWaiting(bool isWaiting) const
{
    if (m_panel == Low)
        Global::player->setLowLottoFlag(isWaiting);
    else
        Global::player->setHighLottoFlag(isWaiting);
}

void LottoHandler::draw(Panel panel)
{
    m_panel = panel;
    order(ServerPort::player, command(PlayerRequest::DealBoxes).byte(panel));
}

void LottoHandler::open(Panel panel, int box, engine::Callback<int, const Awards&> opened)
{
    m_panel = panel;
    m_opened = std::move(opened);
    // An opening leads with the panel's own request number, while a deal leads with DealBoxes and
    // puts the panel last.
    order(ServerPort::player, command(panel).byte(PlayerRequest::OpenDealtBox).byte(box), PlayerRequest::OpenDealtBox);
}

void LottoHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    if (event.actionId() == PlayerRequest::DealBoxes)
        drawn();
    else
        opened(*event.reply());
    fire(DailyRewardHandler::eventDrawn);
}

void LottoHandler::drawn() const
{
    // A low draw made at a count of 0 was free, so the count goes to 1 and isFree() turns false.
    // Other draws leave it alone.
    if (isFree(m_panel))
        Global::player->setFreeLottoCount(Global::player->getFreeLottoCount() + 1);
    setWaiting(true);
}

void LottoHandler::opened(client::IoBuffer& reply) const
{
    const int box = reply.readByte();
    reply.readByte(); // skips the kind of draw, which the handler knows
    Awards contents;
    // An entry takes 3 bytes. The count is read in a statement of its own, because C++ doesn't fix
    // the order in which a call's arguments are evaluated.
    for (int i = reply.limitCount(reply.readUnsignedByte(), 1 + 2); i > 0; --i) {
        const int count = reply.readUnsignedByte();
        contents.emplace_back(AwardObj::Item, count, reply.readUnsignedShort());
    }
    setWaiting(false);
    if (m_opened)
        m_opened(box, contents);
    else if (box >= 1 && box <= static_cast<int>(contents.size())) // the lottery's screen is closed, so the prize is shown here
        AwardPane::showPictures({ contents[static_cast<std::size_t>(box - 1)] });
}

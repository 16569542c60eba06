/*
 * Sends the three orders of the six-card activity and hands each successful reply to
 * LuckCardActivity, which reads it. The action id decides which of its functions gets the reply,
 * and the callback runs after the cards have changed.
 */
#include "game/lottery/LuckCardHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/ActivityManager.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/lottery/LuckCardActivity.h"
#include "sample/AwardObj.h"

namespace {

// An award takes the count before the sid, the reverse of the order in which a card is read.
std::vector<AwardObj> awardsOf(const LuckCardActivity::Cards& cards)
{
    std::vector<AwardObj> awards;
    for (const LuckCardAward& card : cards)
        awards.emplace_back(AwardObj::Item, card.getCount(), card.getSid());
    return awards;
}

} // namespace

void LuckCardHandler::beginLuckCard() { order(ServerPort::activity, command(ActivityRequest::ShuffleCards)); }
void LuckCardHandler::flushLuckCard() { order(ServerPort::activity, command(ActivityRequest::RenewCards)); }

void LuckCardHandler::drawOnceOrAllLuckCard(int position)
{
    order(ServerPort::activity, command(ActivityRequest::TurnCardOver).byte(position));
}

void LuckCardHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // The activity can be gone by the time the reply comes; then the reply is dropped unread and
    // the callback isn't called.
    auto* cards = ActivityManager::find<LuckCardActivity>();
    if (!cards)
        return;
    if (event.actionId() == ActivityRequest::ShuffleCards)
        cards->beginDeal();
    if (event.actionId() == ActivityRequest::RenewCards)
        cards->readNewPrizes(*event.reply());
    if (event.actionId() == ActivityRequest::TurnCardOver) {
        // The reply is read whether or not a screen listens, so that the activity and the record
        // keep up with the server.
        const LuckCardActivity::Cards drawn = cards->readDrawn(*event.reply());
        if (!m_changed)
            AwardPane::showPictures(awardsOf(drawn)); // the cards' screen is closed, so the prizes are shown here
    }
    m_changed();
}

#include "game/lottery/LuckCardHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/ActivityManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/lottery/LuckCardActivity.h"
#include "sample/AwardObj.h"

namespace {

std::vector<AwardObj> awardsOf(const LuckCardActivity::Cards& cards)
{
    std::vector<AwardObj> awards;
    for (const LuckCardAward& card : cards)
        awards.emplace_back(AwardObj::Item, card.getCount(), card.getSid());
    return awards;
}

} // namespace

void LuckCardHandler::beginLuckCard() { send(ActivityRequest::ShuffleCards); }
void LuckCardHandler::flushLuckCard() { send(ActivityRequest::RenewCards); }
void LuckCardHandler::drawOnceOrAllLuckCard(int position) { send(ActivityRequest::TurnCardOver, position); }

void LuckCardHandler::send(int number, int position)
{
    client::IoBuffer payload = command(number);
    if (position >= 0)
        payload.writeByte(position);
    order(ServerPort::activity, payload, number);
}

void LuckCardHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    auto* cards = ActivityManager::find<LuckCardActivity>();
    if (!cards)
        return;
    if (event.actionId() == ActivityRequest::ShuffleCards)
        cards->beginDeal();
    if (event.actionId() == ActivityRequest::RenewCards)
        cards->readNewPrizes(*event.reply());
    if (event.actionId() == ActivityRequest::TurnCardOver) {
        const LuckCardActivity::Cards drawn = cards->readDrawn(*event.reply());
        if (!m_changed)
            AwardPane::showPictures(awardsOf(drawn)); // the cards' screen is closed, so the prizes are shown here
    }
    m_changed();
}

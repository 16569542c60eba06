/*
 * Sends the claims and purchases of the first week, and applies each successful reply to the day
 * in RecruitWelfare. The change is made locally, and the event then tells listeners to look again.
 */
#include "game/activity/RecruitHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/RecruitWelfare.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

namespace {

// Works for the free gift, the VIP gift and a task alike, as it needs just a state and a list of
// awards.
template <class Award> void take(Award& award)
{
    award.state = ClaimState::Claimed;
    AwardPane::showPictures(award.awards);
}

} // namespace

void RecruitHandler::getDailyWelfareAward(int day) { order(ServerPort::recruit, command(RecruitRequest::ClaimFreeAward).byte(day)); }
void RecruitHandler::getDailyVIPWelfareAward(int day) { order(ServerPort::recruit, command(RecruitRequest::ClaimVipAward).byte(day)); }

void RecruitHandler::getTaskWelfareAward(int task, int day)
{
    // The message takes the day before the task, the reverse of the parameters' order.
    order(ServerPort::recruit, command(RecruitRequest::ClaimTaskAward).byte(day).byte(task));
}

void RecruitHandler::buyDiscountProp(int day) { order(ServerPort::recruit, command(RecruitRequest::BuyOffer).byte(day)); }

// The day can be missing when the reply comes, since the week may be over.
void RecruitHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    client::IoBuffer& reply = *event.reply();
    // The day is taken from the reply, not remembered from the request, so it has to be read
    // before the task number.
    WelfareOneDay* day = RecruitWelfare::instance().getDay(reply.readByte());
    if (!day)
        return;
    switch (event.actionId()) {
    case RecruitRequest::ClaimFreeAward:
        take(day->free);
        break;
    case RecruitRequest::ClaimVipAward:
        take(day->vip);
        break;
    case RecruitRequest::ClaimTaskAward:
        // The index comes from the reply and is checked against the day's tasks. If it doesn't
        // fit, no task changes, but the event still fires.
        if (int task = reply.readByte(); task >= 0 && task < static_cast<int>(day->tasks.size()))
            take(day->tasks[static_cast<std::size_t>(task)]);
        break;
    case RecruitRequest::BuyOffer:
        day->discount.isBuy = true;
    }
    // Fired after the change, so that listeners find the new state.
    fire(RecruitWelfare::eventChanged);
}

/*
 * Sends a claim by the reward's id and reads the reward groups in the answer into
 * ComradeRecruitment, before the event tells listeners to look there. Without a reply the rewards
 * stay unchanged.
 */
#include "game/social/ComradeHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/social/ComradeRecruitment.h"

void ComradeHandler::getReward(int id) { order(ServerPort::comrade, command(ComradeRequest::ClaimReward).number16(id)); }

void ComradeHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    auto& recruitment = ComradeRecruitment::instance();
    recruitment.bytesReadRewardGroupsInfo(*event.reply());
    fire(ComradeRecruitment::eventClaimed, &recruitment);
}

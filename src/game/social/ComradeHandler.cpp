/*
 * Claims a comrade reward by its id and passes the reply, which holds the reward groups, to
 * ComradeRecruitment.
 */
#include "game/social/ComradeHandler.h"

#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/social/ComradeRecruitment.h"

namespace {

constexpr int commandClaim = 2;

} // namespace

void ComradeHandler::getReward(int id)
{
    client::IoBuffer payload = command(commandClaim);
    payload.writeShort(id);
    order(ServerPort::comrade, payload, commandClaim);
}

void ComradeHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    auto& recruitment = ComradeRecruitment::instance();
    // Must come before fire(), whose listeners get this same object and should find the new
    // rewards.
    recruitment.bytesReadRewardGroupsInfo(*event.reply());
    fire(ComradeRecruitment::eventClaimed, &recruitment);
}

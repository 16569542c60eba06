#include "game/social/ComradeHandler.h"

#include "game/core/Global.h"
#include "game/core/ServerPort.h"
#include "game/social/ComradeRecruitment.h"
#include "scene/PromptDialogLayer.h"

namespace {

constexpr int commandClaim = 2;

} // namespace

void ComradeHandler::getReward(int id)
{
    client::IoBuffer payload;
    payload.writeByte(commandClaim);
    payload.writeShort(id);
    order(ServerPort::comrade, payload, commandClaim);
}

void ComradeHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    auto& recruitment = ComradeRecruitment::instance();
    recruitment.bytesReadRewardGroupsInfo(*event.reply());
    Global::globalListenerList->change(&recruitment, ComradeRecruitment::eventClaimed);
}

#include "game/social/ComradeHandler.h"

#include "game/core/Global.h"
#include "game/social/ComradeRecruitment.h"
#include "scene/PromptDialogLayer.h"

namespace {

constexpr int comradePort = 1035;
constexpr int commandClaim = 2;

} // namespace

void ComradeHandler::getReward(int id)
{
    client::IoBuffer payload;
    payload.writeByte(commandClaim);
    payload.writeShort(id);
    order(comradePort, payload, commandClaim);
}

void ComradeHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    auto& recruitment = ComradeRecruitment::instance();
    recruitment.bytesReadRewardGroupsInfo(*event.reply());
    Global::globalListenerList->change(&recruitment, ComradeRecruitment::eventClaimed);
}

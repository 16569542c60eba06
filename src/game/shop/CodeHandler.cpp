/*
 * Sends a code under one of two orders and shows the rewards that come back. Both answers arrive
 * in action(), which goes by the action id because the replies differ: one holds a list of
 * rewards, the other a single number.
 */
#include "game/shop/CodeHandler.h"

#include "game/core/Global.h"
#include "sample/AwardObj.h"
#include "scene/AwardPane.h"
#include "scene/PromptDialogLayer.h"

using namespace engine;

namespace {

enum Action { GiftBag = 1000, Redemption = 1111 };

} // namespace

void CodeHandler::getGiftBag(const std::string& code)
{
    client::IoBuffer payload;
    payload.writeByte(4);
    payload.writeShort(1);
    payload.writeUtf(code);
    order(1007, payload, GiftBag);
}

void CodeHandler::redeem(const std::string& code)
{
    client::IoBuffer payload;
    payload.writeUtf(code);
    order(1021, payload, Redemption);
}

void CodeHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    std::vector<AwardObj> rewards;
    if (event.actionId() == Redemption)
        rewards = AwardObj::bytesReadAwards(reply);
    else if (int bag = reply->readInt())
        rewards = { { AwardObj::Item, 1, bag } };
    else
        return PromptDialogLayer::tell(Global::translate("sorry codeid is wrong"));
    AwardPane::showPictures(rewards);
    if (m_form)
        m_form->removeFromParent();
}

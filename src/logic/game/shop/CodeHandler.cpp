/*
 * Sends a typed code to the server by one of three orders and turns the answer into rewards, a
 * toast or a dialog. The action id given to the order comes back with the answer and tells
 * action() how to read it. An accepted code ends with m_taken, whereas a failure or a wrong code
 * leaves it uncalled.
 */
#include "game/shop/CodeHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "common/ShopTerms.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

using namespace engine;

namespace {

enum Action { GiftBag = 1000, Redemption = 1111, AnyCode = 1961 };
using enum CodeKind::Kind;

} // namespace

void CodeHandler::getGiftBag(const std::string& code)
{
    order(ServerPort::shop, command(ShopRequest::EnterCode).number16(1).text(code), GiftBag);
}

void CodeHandler::redeem(const std::string& code)
{
    client::IoBuffer payload;
    payload.writeUtf(code);
    order(ServerPort::redemption, payload, Redemption);
}

void CodeHandler::sendCode(const std::string& code)
{
    order(ServerPort::shop, command(ShopRequest::EnterCode).number16(0).text(code), AnyCode);
}

void CodeHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    if (event.actionId() == Redemption)
        return showRewards(AwardObj::bytesReadAwards(reply));
    // Only an AnyCode answer starts with a byte for its kind; a GiftBag answer starts with the bag
    // itself.
    const int kind = event.actionId() == AnyCode ? reply->readUnsignedByte() : Gift;
    if (kind == Invitation) {
        toast("comrades_recruite_successful_tip", reply->readUtf());
        m_taken();
    }
    if (kind != Gift)
        return;
    if (int bag = reply->readInt())
        showRewards({ { AwardObj::Item, 1, bag } });
    else
        showDialog("sorry codeid is wrong");
}

void CodeHandler::showRewards(const std::vector<AwardObj>& rewards)
{
    AwardPane::showPictures(rewards);
    m_taken();
}

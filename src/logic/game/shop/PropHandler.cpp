/*
 * Buys and uses props of one sid and turns the server's answers into events, toasts and changes to
 * the player's bag. useProp() first asks getObjection(), then passes the call to the handle that
 * getUseHandle() picks; a handle may ask the player or open a screen before useSend() sends the
 * order. The action id sent with each order selects how action() treats the answer. m_count
 * carries the number of used props from useSend() to the answer, so it must not change in between.
 */
#include "game/shop/PropHandler.h"

#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "common/ServiceSid.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "game/shop/ChangeNameHandle.h"
#include "game/shop/IslandMoveHandle.h"
#include "game/shop/LimitUseHandler.h"
#include "game/shop/ScreenPropHandles.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

enum Action { Use = 1000, BuyAndUse = 1001, Buy = 1002, Prize = 1008 };

const Prop* sampleOf(int sid) { return PropFactory::instance()->getSample<Prop>(sid); }

// An unknown sid gives an empty name. A count of 0 or 1 adds no number, while 3 adds " x3".
std::string nameOf(int sid, int count)
{
    const Prop* prop = sampleOf(sid);
    return (prop ? Global::translate(prop->getName()) : "") + (count > 1 ? " x" + std::to_string(count) : "");
}

// The server's answer tells what one prop has brought; the list is to show what all have brought together.
void multiply(AwardList& rewards, int count)
{
    // Hidden awards are dropped, so a list of nothing else becomes empty and used() shows a toast.
    std::erase_if(rewards.value, [](const AwardObj& award) { return award.getType() == AwardObj::Hidden; });
    for (AwardObj& award : rewards.value)
        award.setNum(award.getNum() * count);
}

void tellFinishedJobs(IoBuffer& reply)
{
    auto sids = make<Array>();
    auto sites = make<Array>();
    // Each entry takes 3 bytes, one for the site and two for the sid. The site must be read first,
    // though the event passes the sids first.
    for (int i = reply.limitCount(reply.readUnsignedByte(), 3); i > 0; --i) {
        sites->add(make<Integer>(reply.readUnsignedByte()));
        sids->add(make<Integer>(reply.readUnsignedShort()));
    }
    Global::globalListenerList->changeOO(nullptr, PropHandler::eventJobsDone, sids.get(), sites.get());
}

} // namespace

void PropHandler::send(int number, int action) { order(ServerPort::shop, command(number).number16(m_sid), action); }

void PropHandler::buyProp() { send(ShopRequest::BuyProp, Buy); }

void PropHandler::buyDisountProp() { send(ShopRequest::BuyDiscount, Buy); }

void PropHandler::buyAndUseProp() { send(ShopRequest::BuyAndUseProp, BuyAndUse); }

void PropHandler::useSend(int count)
{
    m_count = count;
    order(ServerPort::shop, command(ShopRequest::UseProp).number16(m_sid).number16(count), Use);
}

void PropHandler::sendPlayerInfo(const std::string& name, const std::string& phone, const std::string& address)
{
    // The order holds the address before the phone, unlike the parameters.
    order(ServerPort::shop, command(ShopRequest::SendAddress).number16(m_sid).text(name).text(address).text(phone), Prize);
}

std::string PropHandler::getObjection() const
{
    constexpr int firstOutput = 201, lastOutput = 205;
    const Prop* prop = sampleOf(m_sid);
    const auto* service = prop ? ServiceFactory::instance()->getSample<Service>(prop->getServiceSid()) : nullptr;
    if (!service)
        return {};
    const Player& player = *Global::player;
    const Island& island = *player.getIsland();
    if ((service->getSid() == ServiceSid::harbourMaster && !island.canGrow())
        || (service->getSid() == ServiceSid::masterBuilder && island.isComplete()))
        return Global::translate("all_buildings_highest");
    if (service->getBaseType() < firstOutput || service->getBaseType() > lastOutput)
        return {};
    // Base types 201 to 205 belong to mines 1 to 5. So 203 gives 3, which serves as the building
    // type, as the resource type and in the key building_3.
    const int mine = service->getBaseType() - firstOutput + 1;
    if (island.getBuildingByType(mine).empty())
        return Global::translate("output_prop_nul", Global::translate("building_" + std::to_string(mine)));
    return player.getResource(mine) >= player.getResourceLimit(mine) ? Global::translate("output_prop_full") : "";
}

void PropHandler::useProp(int count)
{
    if (std::string objection = getObjection(); !objection.empty())
        return PromptDialogLayer::tell(objection);
    getUseHandle()->use(*this, count);
}

Ref<UserPropHandle> PropHandler::getUseHandle() const
{
    // The first match wins: a sid named here never reaches the tests below, and a prop that fits
    // none of them gets the default handle.
    switch (m_sid) {
    case ItemSid::driftingOrders:
        return make<IslandMoveHandle>();
    case ItemSid::surveyOrders:
        return make<IslandMoveByLocationHandle>();
    case ItemSid::commandersPapers:
    case ItemSid::allianceCharter:
        return make<ChangeNameHandle>();
    }
    if (HornUseHandle::kindOf(m_sid))
        return make<HornUseHandle>();
    if (LimitUseHandler::shortens(m_sid))
        return make<LimitUseHandler>();
    const Prop* prop = sampleOf(m_sid);
    if (prop && prop->getIsRealityProp())
        return make<ExchangeRealityPropHandler>();
    if (prop && prop->getIsJumpPage())
        return make<JumpPagePropHandler>();
    return make<DefaultUseHandle>();
}

std::string PropHandler::boughtText(int sid, int count)
{
    return Global::translate("buy_success_tip", nameOf(sid, count)) + " " + Global::translate("prop_in_bag");
}

std::string PropHandler::usedText() const
{
    const Prop* prop = sampleOf(m_sid);
    if (prop && prop->getServiceSid() == ServiceSid::harbourMaster && !Global::player->getIsAutoBuild())
        return Global::translate("auto_build_waits"); // automatic building does nothing until the player switches it on
    return Global::translate("use_prop_success", nameOf(m_sid, m_count));
}

void PropHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    switch (event.actionId()) {
    case Buy:
        return bought(*reply);
    case Use:
        return used(*reply);
    case BuyAndUse:
        // buyAndUseProp() sets no count, so on a new handler m_count is still 0 and the text names
        // the prop without a number.
        return toastText(usedText());
    case Prize:
        return toast("collect_player_info_finish");
    }
}

void PropHandler::bought(IoBuffer& reply)
{
    // False means that nothing is put into the bag here; the next byte then holds a number of
    // votes, or 0.
    if (!reply.readBoolean()) {
        int votes = reply.readByte();
        return toastText(votes ? Global::translate("buy_Vote", votes) : Global::translate("buy_success_tip", nameOf(m_sid, 1)));
    }
    Ref<Prop> prop = PropFactory::instance()->create<Prop>(m_sid);
    if (!prop)
        return;
    Global::player->addProp(prop);
    Global::globalListenerList->changeO(this, eventBought, prop.get());
    // Passes the player's own entry for the sid, while eventBought passes the object made above.
    // The lookup needs addProp to have run.
    Global::globalListenerList->changeO(this, eventResult, Global::player->getPropBySid(m_sid));
    toastText(boughtText(m_sid));
}

void PropHandler::used(IoBuffer& reply)
{
    const Prop* prop = sampleOf(m_sid);
    bool showsBatch = prop && prop->getUseBatchShow();
    // The answer must be read in sequence: this flag and the number of groups come first whether
    // or not batches are shown, then the rewards, and the finished jobs last. That is why the flag
    // is kept until the end.
    bool hasFinishedJobs = reply.readBoolean();
    int groups = reply.readShort();
    auto rewards = make<AwardList>();
    // A batch answer holds one list for each group, and addUp merges them. The other form holds
    // the list of a single prop: an award of 500 with m_count 3 becomes 1500.
    if (showsBatch) {
        for (int i = reply.limitCount(groups); i > 0; --i)
            std::ranges::copy(AwardObj::bytesReadAwards(&reply), std::back_inserter(rewards->value));
        rewards->value = AwardObj::addUp(rewards->value);
    } else {
        rewards->value = AwardObj::bytesReadAwards(&reply);
        multiply(*rewards, m_count);
    }
    if (rewards->value.empty())
        toastText(usedText());
    // A single group is passed on as an ordinary result, even for a prop that shows batches.
    Global::globalListenerList->changeO(this, showsBatch && groups > 1 ? eventBatchResult : eventResult, rewards.get());
    if (!GuideManager::checkGuide())
        fire(eventGuide, this);
    fire(eventUsed);
    if (hasFinishedJobs)
        tellFinishedJobs(reply);
}

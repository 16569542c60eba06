/*
 * Sends the orders about ship equipment and deals with their answers. A public method writes one
 * request and hands it to order(); action() then takes the cost from the bag, tells the caller and
 * shows a message chosen by the request's number. Cost, callback and store kind wait in the
 * handler between the two and aren't reset, so a second order through the same handler would mix
 * them up. When practise() returns true, equip, advance and upSteps send nothing and count as
 * done.
 */
#include "game/ship/EquipmentHandler.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "common/EquipmentRules.h"
#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/EquipmentManager.h"
#include "game/ship/StepUpCost.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"

#include <bit>
#include <span>

using namespace engine;
using client::IoBuffer;

namespace {

constexpr std::size_t expPropStore = 5;

void writeItems(Command& request, std::span<const EquipmentItem> items)
{
    // The count goes out as one byte, so callers must keep to 255 items.
    request.byte(static_cast<int>(items.size()));
    for (const EquipmentItem& item : items)
        request.number(item.uid);
}

} // namespace

void EquipmentHandler::sureMaterialLevelUp(int sid, int count)
{
    order(ServerPort::equipment, command(EquipmentRequest::MakeMaterials).number16(sid).number(count));
}

void EquipmentHandler::sellOk(const std::vector<EquipmentItem>& items)
{
    if (items.empty())
        return showDialog("sell_null");
    std::size_t count = std::min(items.size(), EquipmentFeed::mostItems);
    Command request = command(EquipmentRequest::Sell);
    writeItems(request, std::span(items).first(count));
    order(ServerPort::equipment, request);
    // Each handler sends one batch, so the rest goes to a new one: 600 items are sold as 255, 255
    // and 90.
    if (count < items.size())
        make<EquipmentHandler>()->sellOk({ items.begin() + static_cast<std::ptrdiff_t>(count), items.end() });
}

void EquipmentHandler::equip(const Equipment& piece)
{
    if (Global::player->getLevel() < piece.getLimitLevel())
        return toast("port_limit_level", piece.getLimitLevel());
    if (EquipmentManager::practise(EquipmentManager::Wear))
        return toast("assembly_ok");
    order(ServerPort::equipment, command(EquipmentRequest::PutOn).number(piece.getUid()));
}

void EquipmentHandler::unAssembly(const Equipment& piece)
{
    order(ServerPort::equipment, command(EquipmentRequest::TakeOff).number(piece.getUid()));
}

void EquipmentHandler::expandWareHouseOk(int kind)
{
    m_kind = kind;
    order(ServerPort::equipment, command(EquipmentRequest::ExpandStore).number(kind));
}

void EquipmentHandler::advance(const Equipment& target, const EquipmentFeed& feed, Done done)
{
    if (EquipmentManager::practise(EquipmentManager::Train))
        return done(true);
    m_done = std::move(done);
    m_cost = feed.getCost();
    Command request = command(EquipmentRequest::Advance).number(target.getUid());
    writeItems(request, feed.getItems());
    order(ServerPort::equipment, request);
}

void EquipmentHandler::upSteps(const Equipment& piece, Done done)
{
    if (EquipmentManager::practise(EquipmentManager::LiftUp))
        return done(true);
    m_done = std::move(done);
    // Only props are added up. StepUpCost makes a Prop of nothing but the skill book, which is
    // what action() takes away.
    for (const StepUpCost& cost : StepUpCost::of(piece))
        if (cost.kind == StepUpCost::Prop)
            m_cost += cost.amount;
    order(ServerPort::equipment, command(EquipmentRequest::StepUp).number(piece.getUid()));
}

void EquipmentHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    // Comes before the callback, so that a screen which redraws itself there sees the reduced bag.
    // A failed order costs nothing.
    if (reply && m_cost > 0)
        Global::player->removeProp(ItemSid::skillBook, m_cost);
    if (m_done)
        m_done(reply != nullptr);
    if (!reply)
        return tellFailure(event);
    // Advance and StepUp have no message here; their callers have heard the result through m_done.
    switch (event.actionId()) {
    case EquipmentRequest::MakeMaterials:
        return toast("success_material_level_up");
    case EquipmentRequest::Sell:
        toast("sell_ok");
        return Global::globalListenerList->changeO(nullptr, eventSold, nullptr);
    case EquipmentRequest::PutOn:
        return toast("assembly_ok");
    case EquipmentRequest::ExpandStore:
        return takeExpansion(reply->readUnsignedShort());
    case EquipmentRequest::TakeOff:
        return toast("unassembly_complete");
    }
}

void EquipmentHandler::takeExpansion(int room)
{
    std::vector<int>& rooms = Global::player->getNumArray();
    // The kinds for ships are single bits, and the place of the bit is the index: 1 gives 0, 8
    // gives 3, 16 gives 4. Experience props need their own case, since 1000 also ends in three
    // zero bits and would land at 3.
    std::size_t store = m_kind == EquipmentRules::storeOfToolboxes
        ? expPropStore
        : static_cast<std::size_t>(std::countr_zero(static_cast<unsigned>(m_kind)));
    if (store < rooms.size())
        rooms[store] = room;
    fire(eventExpanded, make<Integer>(room).get());
}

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

void writeItems(IoBuffer& buffer, std::span<const EquipmentItem> items)
{
    buffer.writeByte(static_cast<int>(items.size()));
    for (const EquipmentItem& item : items)
        buffer.writeInt(item.uid);
}

IoBuffer uidOf(const Equipment& piece)
{
    IoBuffer buffer;
    buffer.writeInt(piece.getUid());
    return buffer;
}

} // namespace

void EquipmentHandler::send(int number, const IoBuffer& content)
{
    IoBuffer payload = command(number);
    payload.write(content.unread().data(), content.length());
    order(ServerPort::equipment, payload, number);
}

void EquipmentHandler::sureMaterialLevelUp(int sid, int count)
{
    IoBuffer content;
    content.writeShort(sid);
    content.writeInt(count);
    send(EquipmentRequest::MakeMaterials, content);
}

void EquipmentHandler::sellOk(const std::vector<EquipmentItem>& items)
{
    if (items.empty())
        return showDialog("sell_null");
    std::size_t count = std::min(items.size(), EquipmentFeed::mostItems);
    IoBuffer content;
    writeItems(content, std::span(items).first(count));
    send(EquipmentRequest::Sell, content);
    if (count < items.size())
        make<EquipmentHandler>()->sellOk({ items.begin() + static_cast<std::ptrdiff_t>(count), items.end() });
}

void EquipmentHandler::equip(const Equipment& piece)
{
    if (Global::player->getLevel() < piece.getLimitLevel())
        return toast("port_limit_level", piece.getLimitLevel());
    if (EquipmentManager::practise(EquipmentManager::Wear))
        return toast("assembly_ok");
    send(EquipmentRequest::PutOn, uidOf(piece));
}

void EquipmentHandler::unAssembly(const Equipment& piece) { send(EquipmentRequest::TakeOff, uidOf(piece)); }

void EquipmentHandler::expandWareHouseOk(int kind)
{
    m_kind = kind;
    IoBuffer content;
    content.writeInt(kind);
    send(EquipmentRequest::ExpandStore, content);
}

void EquipmentHandler::advance(const Equipment& target, const EquipmentFeed& feed, Done done)
{
    if (EquipmentManager::practise(EquipmentManager::Train))
        return done(true);
    m_done = std::move(done);
    m_cost = feed.getCost();
    IoBuffer content = uidOf(target);
    writeItems(content, feed.getItems());
    send(EquipmentRequest::Advance, content);
}

void EquipmentHandler::upSteps(const Equipment& piece, Done done)
{
    if (EquipmentManager::practise(EquipmentManager::LiftUp))
        return done(true);
    m_done = std::move(done);
    for (const StepUpCost& cost : StepUpCost::of(piece))
        if (cost.kind == StepUpCost::Prop)
            m_cost += cost.amount;
    send(EquipmentRequest::StepUp, uidOf(piece));
}

void EquipmentHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (reply && m_cost > 0)
        Global::player->removeProp(ItemSid::skillBook, m_cost);
    if (m_done)
        m_done(reply != nullptr);
    if (!reply)
        return tellFailure(event);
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
    std::size_t store = m_kind == EquipmentRules::storeOfToolboxes
        ? expPropStore
        : static_cast<std::size_t>(std::countr_zero(static_cast<unsigned>(m_kind)));
    if (store < rooms.size())
        rooms[store] = room;
    fire(eventExpanded, make<Integer>(room).get());
}

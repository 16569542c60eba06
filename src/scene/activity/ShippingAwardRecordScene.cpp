/*
 * Asks the activity server for the player's finds and shows them as a list of voyages. The request
 * goes out in init(), so the list appears only when action() has read the reply. createInfoNode()
 * then turns each entry into a row.
 */
#include "scene/activity/ShippingAwardRecordScene.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "sample/AwardObj.h"
#include "scene/EmptySign.h"
#include "scene/Unanswered.h"
#include "scene/activity/ActivityRow.h"

using namespace engine;

namespace {

struct Voyage : Object {
    int number = 0;
    std::vector<AwardObj> awards;
};

} // namespace

bool ShippingAwardRecordScene::init()
{
    if (!PagedScreen::init("award_record"))
        return false;
    access(ServerPort::activity, command(ActivityRequest::GetPortFinds));
    return true;
}

// Lists the voyages, the last one first.
void ShippingAwardRecordScene::action(client::ActionEvent& event)
{
    if (!event.reply())
        return closeUnanswered(*this, event);
    client::IoBuffer& reply = *event.reply();
    ListItems voyages;
    for (int i = reply.limitCount(reply.readUnsignedShort()); i > 0; --i) {
        auto voyage = make<Voyage>();
        // The number follows the order in the reply, while the insertion at the front reverses the
        // list: the third entry read finds two voyages there, becomes number 3 and ends up above
        // them.
        voyage->number = static_cast<int>(voyages.size()) + 1;
        voyage->awards = AwardObj::bytesReadAwards(&reply);
        voyages.insert(voyages.begin(), voyage);
    }
    addList(voyages, this);
    if (!voyages.empty())
        return;
    addEmptySign(*this, "shipping_no_records", { getContentSize().width / 2, getContentSize().height / 2 });
}

Ref<Node> ShippingAwardRecordScene::createInfoNode(Object* item)
{
    const auto& voyage = *static_cast<Voyage*>(item);
    return ActivityRow::create(Global::translate("shipping_voyage", voyage.number), voyage.awards);
}

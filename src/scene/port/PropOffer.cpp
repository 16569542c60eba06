/*
 * Builds rows for props and leaves it to keepFresh to update them. A row for a service is the row
 * of its prop with the name and description replaced and a label for the remaining time added.
 */
#include "scene/port/PropOffer.h"

#include "client/ClientHelpers.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "scene/shop/PropRow.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

Ref<Node> PropOffer::create(int propSid)
{
    auto entry = make<PropEntry>(PropEntry::Supply, propSid);
    Ref<Node> row = PropRow().createInfoNode(entry.get());
    // The function shares ownership of the entry, so the entry lives as long as the updates need
    // it.
    if (row)
        keepFresh(row, [entry](Node& node) { PropRow().flashNode(entry.get(), &node); });
    return row;
}

Ref<Node> PropOffer::createForService(int serviceSid)
{
    constexpr int name = 101;
    constexpr int description = 102;
    const auto* service = ServiceFactory::instance()->getSample<Service>(serviceSid);
    // An unknown service and a prop without a row both end in null, which callers have to expect.
    Ref<Node> row = service ? create(service->getPropSid()) : nullptr;
    if (!row)
        return nullptr;
    setLabel(*row, name, Global::translate(service->getName()));
    setLabel(*row, description, Global::translate(service->getDescription()));
    auto time = Label::create({}, "Helvetica", 18);
    time->setColor(Global::globalGreen);
    time->setAnchorPoint(0, 0.5f);
    time->setPosition(262, 20);
    row->addChild(time);
    keepFresh(time, [serviceSid](Node& node) {
        Service* running = Global::player->getService(serviceSid);
        // The service is looked up at each update, since it can start or end while the row is
        // visible. With no time left the label is empty.
        int left = running ? running->getEndTime() - client::currentTimeSeconds() : 0;
        as<Label>(&node)->setString(left > 0 ? str_kit::getBuffTime(running->getValue(), left) : "");
    });
    return row;
}

#include "scene/port/PropOffer.h"

#include "client/ClientHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/shop/PropHandler.h"
#include "kit/str_kit.h"
#include "parser/Factories.h"
#include "sample/prop/NormalProp.h"
#include "sample/role/Player.h"
#include "scene/building/SpeedUp.h"
#include "ui/KeepFresh.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of the layout document
enum Part { Icon = 1, Name, Text, TimeLeft, PriceIcon, Price, Owned, BuyAndUse, Use, OldPrice = 11, Strike };

constexpr float iconWidth = 92;

const Prop* discountOf(int sid)
{
    const auto& discounts = Global::player->getDiscountPropList();
    auto found = std::ranges::find(discounts, sid, [](const auto& prop) { return prop->getSid(); });
    return found == discounts.end() ? nullptr : found->get();
}

int priceOf(int sid)
{
    const Prop* discount = discountOf(sid);
    return (discount ? discount : PropFactory::instance()->getSample<Prop>(sid))->getGemCost();
}

void flushOffer(Node& row, int propSid, int serviceSid)
{
    int owned = Global::player->getPropNum(propSid);
    bool isDiscount = discountOf(propSid) && owned == 0;
    row.getChildByTag<Label>(Owned)->setString(Global::translate("ownedGem", owned));
    for (int part : { PriceIcon, Price, BuyAndUse })
        row.getChildByTag(part)->setVisible(owned == 0);
    for (int part : { OldPrice, Strike })
        row.getChildByTag(part)->setVisible(isDiscount);
    row.getChildByTag(Use)->setVisible(owned > 0);
    auto* price = row.getChildByTag<Label>(Price);
    price->setString(std::to_string(priceOf(propSid)));
    price->setColor(isDiscount ? Global::globalGreen : Color3 { 255, 255, 255 });

    Service* service = Global::player->getService(serviceSid);
    int left = service ? service->getEndTime() - client::currentTimeSeconds() : 0;
    row.getChildByTag<Label>(TimeLeft)->setString(left > 0 ? str_kit::getBuffTime(service->getValue(), left) : "");
}

void buyAndUse(int sid)
{
    int price = priceOf(sid);
    std::string name = Global::translate(PropFactory::instance()->getSample<Prop>(sid)->getName());
    constexpr auto props = static_cast<SpeedUp::Kind>(2);
    SpeedUp::askWith(
        Global::translate("island_sureBuyAndUse", price, name), price, "confirm", props, [sid] { make<PropHandler>(sid)->buyAndUseProp(); });
}

Ref<Node> makeRow(const Prop& prop, const std::string& name, const std::string& text, int serviceSid)
{
    Ref<Node> row = LayoutReader::read("prop_buy.ccbi").root;
    auto* icon = row->getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(prop.getIcon());
    icon->setScale(iconWidth / std::max(icon->getContentSize().width, 1.f));
    row->getChildByTag<Label>(Name)->setString(Global::translate(name));
    row->getChildByTag<Label>(Text)->setString(Global::translate(text));
    row->getChildByTag<Label>(OldPrice)->setString(std::to_string(prop.getGemCost()));
    int sid = prop.getSid();
    row->getChildByPath<MenuItem>({ BuyAndUse, 1, 1 })->setHandler([sid](Object*) { buyAndUse(sid); });
    row->getChildByPath<MenuItem>({ Use, 1, 1 })->setHandler([sid](Object*) { make<PropHandler>(sid)->useProp(1); });
    keepFresh(row, [sid, serviceSid](Node& node) { flushOffer(node, sid, serviceSid); });
    return row;
}

} // namespace

Ref<Node> PropOffer::create(int propSid)
{
    const auto* prop = PropFactory::instance()->getSample<Prop>(propSid);
    return prop ? makeRow(*prop, prop->getName(), prop->getDescription(), 0) : nullptr;
}

Ref<Node> PropOffer::createForService(int serviceSid)
{
    const auto* service = ServiceFactory::instance()->getSample<Service>(serviceSid);
    const auto* prop = service ? PropFactory::instance()->getSample<Prop>(service->getPropSid()) : nullptr;
    return prop ? makeRow(*prop, service->getName(), service->getDescription(), serviceSid) : nullptr;
}

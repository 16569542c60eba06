#include "scene/shop/CheapGiftPacks.h"

#include "dialogs/AwardPane.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "sample/Factories.h"
#include "sample/prop/AwardObjBag.h"
#include "scene/ShowTips.h"
#include "ui/Anywhere.h"

using namespace engine;

namespace {

enum Part { Title = 1, Offer, Hint, Price }; // nodes of cheapgiftpackscene.ccbi
constexpr int contents = 10; // tag of the place for the list of what is in the pack
constexpr int store = 3; // number of the gem pack that the player buys to get the gift pack

AwardPane::Awards awardsOf(int sid)
{
    Ref<AwardObjBag> bag = PropFactory::instance()->create<AwardObjBag>(sid);
    return bag ? bag->getAwardArray() : AwardPane::Awards();
}

} // namespace

bool CheapGiftPacks::init()
{
    if (!PopupScreen::init("cheapgiftpackscene.ccbi"))
        return false;
    const auto& offer = CheapGiftPacks_Manager::instance();
    setText(Title, Global::translate("giftpacks_title"));
    setText(Offer, Global::translate("giftpacks_des1", offer.getLevel(), offer.getLevel()));
    setText(Hint, Global::translate("giftpacks_des2"));
    setText(Price, Cashier::instance()->priceOf(*GemProducts::gemPack(store)));
    showContents(offer.getGiftPacksSid());
    addChild(createAnywhere(getContentSize(), { this, &CheapGiftPacks::close }), -1);
    return true;
}

void CheapGiftPacks::showContents(int sid)
{
    constexpr float distance = 70;
    Node* place = part({ contents });
    float y = place->getContentSize().height;
    for (const AwardObj& award : awardsOf(sid)) {
        Ref<Node> row = AwardPane::createRow(award);
        row->setAnchorPoint(0, 1);
        row->setPosition(0, y);
        ShowTips::attach(*row, award);
        place->addChild(row);
        y -= distance;
    }
}

MenuItem::Handler CheapGiftPacks::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &CheapGiftPacks::close } }, { "buyItem", [](Object*) {
                                                                                    Cashier::instance()->pay(GemProducts::gemPack(store));
                                                                                } } });
}

void CheapGiftPacks::change(Object*, int code)
{
    // A new login can be the first to tell that the pack is sold, if the line was cut during its delivery.
    const bool isSold = code == LoginHandle::eventPlayerReplaced && !CheapGiftPacks_Manager::instance().getNottobuy();
    if (code == CheapGiftPacks_Manager::eventOver || isSold)
        close();
}

void CheapGiftPacks::changeI(Object*, int code, int sid)
{
    if (code == CheapGiftPacks_Manager::eventBought)
        AwardPane::showPictures(awardsOf(sid));
}

/*
 * Opens the shop screens, with asPlayer setting up the player first. Screens known by name go
 * through openScreen, some with an object as argument, while others are created and added to the
 * page or open themselves. The helpers shop and popup cover the repeated cases.
 */
#include "gallery/GamePage.h"

#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Openable.h"
#include "scene/shop/CheapGiftPacks.h"
#include "scene/shop/DailyDiscount.h"
#include "scene/shop/PropScene.h"
#include "scene/shop/QuartermasterScene.h"
#include "scene/shop/VipScene.h"

using namespace engine;

namespace {

std::function<void(Layer&)> shop(PropScene::Tab tab)
{
    return [tab](Layer& stage) {
        asPlayer(stage, [tab](Node&) {
            // The promotions are asked for before the shop opens. The tab is then wrapped in an
            // Integer, as openScreen takes an object.
            make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
            auto which = make<Integer>(tab);
            openScreen("PropScene", which.get());
        });
    };
}

Page bag("Shop bag", shop(PropScene::Bundle));
Page market("Shop market", shop(PropScene::Market));
// The pointer is captured, not the text, and is read when the page is shown. Callers must
// therefore pass a string that lives on, such as a literal.
std::function<void(Layer&)> popup(const char* screen)
{
    return [screen](Layer& stage) { asPlayer(stage, [screen](Node&) { openScreen(screen); }); };
}

Page packages("Shop VIP packages", popup("VipPackages"));
Page prize("Shop prize", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto sid = make<Integer>(7001);
        openScreen("SendPlayerRealityInfo", sid.get());
    });
});
Page discount("Shop discounts", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(DailyDiscount::create()); }); });
Page gems("Shop gems", popup("RechargeBorder"));
Page vipLevels("Shop VIP levels", [](Layer& stage) { asPlayer(stage, [](Node&) { VipScene::open({}); }); });
Page giftPack("Shop gift pack", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(CheapGiftPacks::create()); }); });
Page quartermaster("Shop quartermaster", [](Layer& stage) { asPlayer(stage, [](Node&) { QuartermasterScene::create()->slideIn(); }); });
Page coins("Shop honour coins", popup("HonourRechargeBorder"));
Page giftCode("Shop gift code", popup("GiftBagScene"));
Page supplies("Shop supplies", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // Here the argument is a String that names a resource, where the prize page passes a
        // number.
        auto resource = make<String>("money");
        openScreen("UsePropBorder", resource.get());
    });
});

} // namespace

#include "scene/activity/PromotionDoor.h"

#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotion.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/giantship/The_ship_of_war_handler.h"
#include "game/main/MainRequests.h"
#include "game/shop/Cashier.h"
#include "scene/shop/PropScene.h"

#include <map>

using namespace engine;

namespace {

using Promotion = const EfficientPromotion&;
using Parameter = Ref<Object> (*)(Promotion);

template <int value> Ref<Object> number(Promotion) { return make<Integer>(value); }
Ref<Object> id(Promotion promotion) { return make<Integer>(promotion.getId()); }
Ref<Object> range(Promotion promotion) { return make<Integer>(promotion.getRange()); }
Ref<Object> record(Promotion promotion) { return Ref<Object>(ActivityManager::find(promotion.getId())); }

struct Screen {
    const char* name;
    Parameter parameter = nullptr;
};

const std::map<int, Screen> screens {
    { 4, { "PropScene", number<PropScene::Limited> } },
    { 5, { "PropScene", number<PropScene::Market> } },
    { 6, { "DailyLuckLotto" } },
    { 10, { "LuckyLottoScene", range } },
    { 12, { "RechargeBorder" } },
    { 13, { "AccumulationRecharge" } },
    { 14, { "AccumulationConsumption" } },
    { 15, { "WorldBossTip", number<1> } },
    { 16, { "GradeScene" } },
    { 17, { "NoviceGradeScene" } },
    { 18, { "ShareActivityScene" } },
    { 19, { "KingOfNewServerActivityScene", id } },
    { 20, { "KingOfNewServerActivityScene", id } },
    { 21, { "KingOfNewServerActivityScene", id } },
    { 22, { "JigSawActivityScene" } },
    { 24, { "LoginActivityScene" } },
    { 25, { "RechargeActivityScene" } },
    { 26, { "WarfareScene" } },
    { 27, { "Questionnaire" } },
    { 28, { "ShippingActivityScene" } },
    { 29, { "ActivityLuckyRouletteScene" } },
    { 30, { "LevelDrawActivityScene" } },
    { 35, { "ProgreesivePromotionsScene" } },
    { 36, { "LuckCardScene" } },
    { 41, { "UseGFAwardScene" } },
    { 43, { "TreasurIslandScene" } },
    { 44, { "DailyLuckLottoROA", record } },
    { 999, { "HotSellBagActivityScene" } },
};

const std::map<int, void (*)()> otherWays {
    { 3, [] { Cashier::instance()->openGemStore(); } },
    { 39, [] { make<The_ship_of_war_handler>()->UpdateChallengeTimes(); } }, // whose answer opens the screen
    { 42, [] { fire(MainRequests::eventFeast); } },
    { 45, [] { openScreen(Alliance::own() ? "AllianceBoxScene" : "AllianceListScene"); } },
};

} // namespace

bool PromotionDoor::isThere(int promotion) { return screens.contains(promotion) || otherWays.contains(promotion); }

void PromotionDoor::open(Promotion promotion)
{
    if (auto way = otherWays.find(promotion.getId()); way != otherWays.end())
        return way->second();
    if (auto screen = screens.find(promotion.getId()); screen != screens.end())
        openScreen(screen->second.name, screen->second.parameter ? screen->second.parameter(promotion).get() : nullptr);
}

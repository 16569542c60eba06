/*
 * Finds the way to a promotion's screen by the promotion's id. One table holds screen names, some
 * with a function that builds the argument for openScreen(); the other holds functions that do
 * something else instead. isThere() asks the same two tables as open(), so PromotionPage can hide
 * the button for an id that open() would ignore. A new promotion needs an entry in one of them.
 */
#include "scene/activity/PromotionDoor.h"

#include "common/PromotionKind.h"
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

// The value is a template argument, so number<1> is a plain function that fits the Parameter
// pointer. It ignores the promotion and makes an Integer of 1.
template <int value> Ref<Object> number(Promotion) { return make<Integer>(value); }
Ref<Object> id(Promotion promotion) { return make<Integer>(promotion.getId()); }
Ref<Object> range(Promotion promotion) { return make<Integer>(promotion.getRange()); }
// Passes on the object that ActivityManager has under this id, not the promotion that open() was
// given.
Ref<Object> record(Promotion promotion) { return Ref<Object>(ActivityManager::find(promotion.getId())); }

struct Screen {
    const char* name;
    // Null means that the screen opens without an argument.
    Parameter parameter = nullptr;
};

// Several ids may share a screen, and then the argument tells them apart: the three
// KingOfNewServerActivityScene entries pass their id, the two PropScene entries a fixed number.
const std::map<int, Screen> screens {
    { PromotionKind::WhileStocksLast, { "PropScene", number<PropScene::Limited> } },
    { PromotionKind::Sale, { "PropScene", number<PropScene::Market> } },
    { PromotionKind::GemWheel, { "DailyLuckLotto" } },
    { PromotionKind::LuckyLotto, { "LuckyLottoScene", range } },
    { PromotionKind::GemsComeBack, { "RechargeBorder" } },
    { PromotionKind::GemsBought, { "AccumulationRecharge" } },
    { PromotionKind::GemsSpent, { "AccumulationConsumption" } },
    { PromotionKind::FightTheNian, { "WorldBossTip", number<1> } },
    { PromotionKind::TellUsHowYouLikeIt, { "GradeScene" } },
    { PromotionKind::PortGrows, { "NoviceGradeScene" } },
    { PromotionKind::InviteFriend, { "ShareActivityScene" } },
    { PromotionKind::FirstFleets, { "KingOfNewServerActivityScene", id } },
    { PromotionKind::FirstInStars, { "KingOfNewServerActivityScene", id } },
    { PromotionKind::FirstInHonour, { "KingOfNewServerActivityScene", id } },
    { PromotionKind::TornChart, { "JigSawActivityScene" } },
    { PromotionKind::DaysAtSea, { "LoginActivityScene" } },
    { PromotionKind::GemDays, { "RechargeActivityScene" } },
    { PromotionKind::PointsRace, { "WarfareScene" } },
    { PromotionKind::YourOpinion, { "Questionnaire" } },
    { PromotionKind::FromPortToPort, { "ShippingActivityScene" } },
    { PromotionKind::CaptainsDice, { "ActivityLuckyRouletteScene" } },
    { PromotionKind::CrosshairsOnChart, { "LevelDrawActivityScene" } },
    { PromotionKind::StepByStep, { "ProgreesivePromotionsScene" } },
    { PromotionKind::SixCards, { "LuckCardScene" } },
    { PromotionKind::SpendingPays, { "UseGFAwardScene" } },
    { PromotionKind::TreasureIsland, { "TreasurIslandScene" } },
    { PromotionKind::QuickWheel, { "DailyLuckLottoROA", record } },
    { PromotionKind::FullSacks, { "HotSellBagActivityScene" } },
};

// These lambdas capture nothing, which lets them be stored as plain function pointers; they don't
// learn which promotion was opened.
const std::map<int, void (*)()> otherWays {
    { PromotionKind::GemFestival, [] { Cashier::instance()->openGemStore(); } },
    { PromotionKind::ShipOfWar, [] { make<The_ship_of_war_handler>()->UpdateChallengeTimes(); } }, // the server's answer opens the screen
    { PromotionKind::FeastInPort, [] { fire(MainRequests::eventFeast); } },
    { PromotionKind::DoubleDonations, [] { openScreen(Alliance::own() ? "AllianceBoxScene" : "AllianceListScene"); } },
};

} // namespace

bool PromotionDoor::isThere(int promotion) { return screens.contains(promotion) || otherWays.contains(promotion); }

void PromotionDoor::open(Promotion promotion)
{
    // This table is asked first, so an id in both tables would never reach its screen name.
    if (auto way = otherWays.find(promotion.getId()); way != otherWays.end())
        return way->second();
    // The object that the parameter function makes is a temporary. It lives until the end of this
    // whole statement, so the pointer from get() holds during openScreen(), but the call must stay
    // in one expression.
    if (auto screen = screens.find(promotion.getId()); screen != screens.end())
        openScreen(screen->second.name, screen->second.parameter ? screen->second.parameter(promotion).get() : nullptr);
}

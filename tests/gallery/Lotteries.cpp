/*
 * Registers pages that open lottery and activity screens. The activity() helper only builds a
 * function; when a page is filled, that function goes through asAdmiral and then calls
 * openActivity, which sets up the promotion and opens the screen by name. The promotion lives in
 * static members of EfficientPromotionsHandler, so each opening overwrites what the page before it
 * left there. Screens that need no promotion are opened directly.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotion.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Openable.h"
#include "game/lottery/LuckyLottoRecord.h"
#include "scene/lottery/DiceShowAwardScene.h"

using namespace engine;

namespace {

// Opens an activity's screen as the activity centre does
void openActivity(const char* screen, int promotion, int price)
{
    auto row = make<EfficientPromotion>();
    row->setId(promotion);
    row->setRange(price);
    row->setTime(client::currentRectifiedTimeSeconds() + 200000);
    // Replaces the whole list instead of appending, so only the promotion of the page opened last
    // is in it.
    EfficientPromotionsHandler::m_promotionArray = { row };
    EfficientPromotionsHandler::luckDrawPromotion = row;
    EfficientPromotionsHandler::luckDrawCountLimit = EfficientPromotionsHandler::luckyLottoCountLimit = 10;
    ActivityRecord* record = ActivityManager::find(promotion);
    // The screen receives the activity's record if the manager knows the id, otherwise the price
    // in an Integer. The Ref keeps a newly made Integer alive until openScreen returns.
    Ref<Object> parameter = record ? Ref<Object>(record) : Ref<Object>(make<Integer>(price));
    openScreen(screen, parameter.get());
}

std::function<void(Layer&)> activity(const char* screen, int promotion, int price = 0)
{
    // Copies the pointer to the screen's name, not its text, so pass a string literal or something
    // else that outlives the page.
    return [=](Layer& stage) { asAdmiral(stage, [=](Node&) { openActivity(screen, promotion, price); }); };
}

Page daily("Daily lottery", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("DailyLotto"); }); });
Page draw("Daily wheel", activity("DailyLuckLotto", 6, 30));
Page wheel("Quick wheel", activity("DailyLuckLottoROA", 44));
Page own("Captain's wheel", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("DailyLuckLottoROA"); }); });
Page lotto("Lucky lotto", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        // The record is a shared instance; without clearing it, every visit to this page would add
        // the three awards again.
        LuckyLottoRecord::instance().clear();
        LuckyLottoRecord::instance().add({ { AwardObj::Item, 3, 2022 }, { AwardObj::Item, 1, 4003 }, { AwardObj::Officer, 1, 60001 } });
        openActivity("LuckyLottoScene", 10, 60);
    });
});
Page chart("Torn chart", activity("JigSawActivityScene", 22));
Page spending("Spending pays", activity("UseGFAwardScene", 41));
Page spendingWheel("Wheel for spent gems", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        auto stageOfWheel = make<Integer>(3);
        openScreen("DailyLuckLotto_S", stageOfWheel.get());
    });
});
Page cards("Six cards", activity("LuckCardScene", 36));
Page dice("Captain's dice", activity("ActivityLuckyRouletteScene", 29));
Page finds("Ten throws", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        std::vector<AwardObj> awards;
        // The remainder varies the amounts between 1 and 7: 2021 % 7 is 5, so that item comes six
        // times. These eight items with the money and the officer below make the ten throws.
        for (int sid : { 2021, 4001, 2051, 2009, 1101, 902, 2022, 4003 })
            awards.emplace_back(AwardObj::Item, sid % 7 + 1, sid);
        awards.emplace_back(AwardObj::Money, 40000);
        awards.emplace_back(AwardObj::Officer, 1, 60001);
        DiceShowAwardScene::show(awards);
    });
});
Page crosshairs("Crosshairs", activity("LevelDrawActivityScene", 30));

} // namespace

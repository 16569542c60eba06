#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/DiceActivity.h"
#include "game/activity/EfficientPromotion.h"
#include "game/activity/LevelQuestActivity.h"
#include "game/activity/LotteryROA_Manager.h"
#include "game/lottery/LuckCardActivity.h"
#include "game/lottery/UseGFAwardManager.h"
#include "sample/role/Player.h"

#include <algorithm>

// A minute before or after its end, the game and the server may see it differently.
template <class T> static const T* whatIsOn()
{
    constexpr int minute = 60;
    const T* record = ActivityManager::find<T>();
    if (!record)
        return nullptr;
    EfficientPromotion row;
    record->tellTimes(row);
    return std::max(row.getTime(), row.getAwardTime()) > client::currentRectifiedTimeSeconds() + minute ? record : nullptr;
}

static Owned lottery([](Player& player, Belongings& all) {
    all["small draws that wait"] = player.getLowLottoFlag();
    all["grand draws that wait"] = player.getHighLottoFlag();
    all["lucky draws"] = player.getLuckDrawCount();
    all["lucky lottos"] = player.getLuckyLottoCount();
    all["own wheel's spins"] = LotteryROA_Manager::instance().getCurLotteryTime();
    if (const auto* ladder = whatIsOn<UseGFAwardManager>())
        for (int stage = 1; stage <= UseGFAwardManager::stages; ++stage)
            all["claimed stages"] += ladder->judgeState(stage);
    if (const auto* cards = whatIsOn<LuckCardActivity>()) {
        all["cards are shuffled"] = cards->getIsBeginDraw();
        all["price of a new deal"] = cards->getFlushPrice();
        all["price of all cards"] = cards->getDrawAllCardPrice();
        for (const LuckCardAward& card : cards->getCardPropArray())
            all["card " + std::to_string(card.getLocal())] = 100 * card.getSid() + card.getCount();
    }
    if (const auto* dice = whatIsOn<DiceActivity>()) {
        all["square"] = dice->getCurrentIndex();
        all["throws"] = dice->getCurrentCnt();
    }
    if (const auto* chart = whatIsOn<LevelQuestActivity>()) {
        all["place on the chart"] = chart->getCurrentLevelQuestSid();
        all["searches"] = chart->getShippingChanceUsed();
    }
});

/*
 * Lists the player's draws and the progress in the activities with prizes. The plain counts are
 * always there; each activity after them goes through whatIsOn(), which gives null when it isn't
 * on, so that the `if` around its entries skips them all.
 */
#include "stage/Belongings.h"

#include "game/activity/ActivityManager.h"
#include "game/activity/DiceActivity.h"
#include "game/activity/EfficientPromotion.h"
#include "game/activity/LevelQuestActivity.h"
#include "game/activity/LotteryROA_Manager.h"
#include "game/lottery/LuckCardActivity.h"
#include "game/lottery/UseGFAwardManager.h"
#include "sample/role/Player.h"

#include <algorithm>

// The player's record of an activity that is on. Also notes when the activity ends, since its end takes all its progress away.
template <class T> static const T* whatIsOn(const std::string& name, Belongings& all)
{
    const T* record = ActivityManager::find<T>();
    if (!record)
        return nullptr;
    EfficientPromotion row;
    record->tellTimes(row);
    // The later of the two times counts: 500 for the activity and 800 for its awards give 800.
    all[name + " ends"] = std::max(row.getTime(), row.getAwardTime()); // the server's clock is the game's clock in tests
    return record;
}

static Owned lottery([](Player& player, Belongings& all) {
    all["small draws that wait"] = player.getLowLottoFlag();
    all["grand draws that wait"] = player.getHighLottoFlag();
    all["lucky draws"] = player.getLuckDrawCount();
    all["lucky lottos"] = player.getLuckyLottoCount();
    // The wheel is read from its own instance, so it's listed without asking whether an activity
    // is on.
    all["own wheel's spins"] = LotteryROA_Manager::instance().getCurLotteryTime();
    // Adds up judgeState() for the stages from 1 up to and including `stages`. Results of 1, 0, 1
    // give 2, which doesn't tell which stages they were.
    if (const auto* spending = whatIsOn<UseGFAwardManager>("spending", all))
        for (int stage = 1; stage <= UseGFAwardManager::stages; ++stage)
            all["spending: claimed stages"] += spending->judgeState(stage);
    if (const auto* cards = whatIsOn<LuckCardActivity>("cards", all)) {
        all["cards: shuffled"] = cards->getIsBeginDraw();
        all["cards: price of a new deal"] = cards->getFlushPrice();
        all["cards: price of all"] = cards->getDrawAllCardPrice();
        // The card's place is in the name, its content in the number: sid 25 with count 3 gives
        // 2503. Counts have to stay below 100 to keep the two apart.
        for (const LuckCardAward& card : cards->getCardPropArray())
            all["cards: " + std::to_string(card.getLocal())] = 100 * card.getSid() + card.getCount();
    }
    if (const auto* dice = whatIsOn<DiceActivity>("dice", all)) {
        all["dice: square"] = dice->getCurrentIndex();
        all["dice: throws"] = dice->getCurrentCnt();
    }
    if (const auto* chart = whatIsOn<LevelQuestActivity>("chart", all)) {
        all["chart: place"] = chart->getCurrentLevelQuestSid();
        all["chart: searches"] = chart->getShippingChanceUsed();
    }
});

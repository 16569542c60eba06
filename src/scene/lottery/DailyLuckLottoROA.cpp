/*
 * Runs a wheel on the data of a LotteryROA_Manager, which is looked up through record() whenever
 * it is needed, because the lottery may end while the screen is open. flush() copies prizes, price
 * and spins from it to the wheel, spin() checks the currency before it asks for a draw, and
 * revealed() shuffles the multipliers and announces the win.
 */
#include "scene/lottery/DailyLuckLottoROA.h"

#include "classLoad/ClassLoader.h"
#include "game/lottery/LotteryActivity.h"
#include "game/lottery/LotteryHandler.h"
#include "game/main/PlayerPushes.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/EndScreen.h"

using namespace engine;

namespace {

Delegating<DailyLuckLottoROA> dailyLuckLottoROA("DailyLuckLottoROA");

// Prizes are in the currency that the spin costs, so the prize for a multiplier of 1 serves to
// find its name.
std::string currencyOf(const LotteryROA_Manager& lottery) { return RewardLook::of(lottery.prizeOf(1)).name; }

// The text that tells what the first spin costs, the second and so on, and how much the player has of that currency
std::string describe(const LotteryROA_Manager& lottery)
{
    std::string costs;
    // Costs of 10, 20 and 30 become "10, 20, 30": the separator is left out only while the text is
    // still empty.
    for (int cost : lottery.getCosts())
        costs += (costs.empty() ? "" : ", ") + std::to_string(cost);
    const std::int64_t stock = lottery.getIsUseGem() ? Global::player->getGemNum() : Global::player->getHonourCoinNum();
    return str_kit::replace(Global::translate("lottery_text", costs, currencyOf(lottery), str_kit::getLongNumString(stock)), "#n", "\n");
}

} // namespace

LotteryROA_Manager* DailyLuckLottoROA::record() const { return LotteryActivity::lottery(m_isActivity); }

void DailyLuckLottoROA::open(Object* parameter)
{
    // Has to be set before record() is called, which chooses the lottery by it.
    m_isActivity = as<LotteryActivity>(parameter) != nullptr;
    const LotteryROA_Manager* lottery = record();
    if (!lottery || !init(Global::translate(lottery->getIsLotteryRecruit() ? "lotteryRecruit" : "lotteryActivity"), describe(*lottery)))
        return;
    slideIn();
    flush();
}

void DailyLuckLottoROA::flush()
{
    LotteryROA_Manager* lottery = record();
    if (!lottery)
        return close();
    Awards prizes;
    // Prizes keep the order of the multipliers, so a shuffled record shows its new places on the
    // wheel after the next flush.
    for (float multiplier : lottery->getMultipliers())
        prizes.push_back(lottery->prizeOf(multiplier));
    setPrizes(prizes);
    setPrice(std::to_string(lottery->getCost()), lottery->getIsUseGem() ? "resourse_normal_gem.png" : "honour_coin_big.png");
    setText(describe(*lottery));
    const int drawn = lottery->getCurLotteryTime(), allowed = lottery->getAllLotteryTime();
    setSpins(tellSpins(drawn, allowed), drawn < allowed);
}

bool DailyLuckLottoROA::spin()
{
    const LotteryROA_Manager* lottery = record();
    if (!lottery) {
        close();
        return false;
    }
    const int cost = lottery->getCost();
    // Too few honour coins lead to a dialog instead of a spin. With gems this check is skipped,
    // and maySpend() alone decides.
    if (!lottery->getIsUseGem() && Global::player->getHonourCoinNum() < cost) {
        Cashier::instance()->popHonourDialog(cost);
        return false;
    }
    const bool isMeant = lottery->getIsUseGem() ? Cashier::maySpend(cost)
                                                : Cashier::maySpend(cost, currencyOf(*lottery), Global::translate("luck_wheel_spin"));
    return isMeant && make<LotteryHandler>(answer())->drawROA(m_isActivity);
}

// Tells the other screens what the player has won. The server doesn't announce it, since that would come before the
// wheel stands still.
void DailyLuckLottoROA::revealed(const AwardObj& prize)
{
    if (LotteryROA_Manager* lottery = record())
        lottery->shuffle();
    // A prize with a sid is announced as honour coins, one without as gems. The amount is narrowed
    // to int for the event.
    Global::globalListenerList->changeOO(nullptr, prize.getPropSid() ? PlayerPushes::eventHonourCoins : PlayerPushes::eventGems,
        make<Bool>(true).get(), make<Integer>(static_cast<int>(prize.getNum())).get());
}

void DailyLuckLottoROA::change(Object* source, int code)
{
    // Each of the two lotteries has its own end event. The end of the one that isn't open here
    // goes on to the base class like any other event.
    if (code == (m_isActivity ? LotteryActivity::eventOver : LotteryROA_Manager::eventOver))
        return endScreen(*this);
    LuckWheel::change(source, code);
}

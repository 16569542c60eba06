/*
 * Fills a wheel with prizes from the server and takes gems for its spins. open() shows the screen
 * first and then asks for the prizes; action() reads the reply, hands the prizes to the wheel and
 * refreshes price and spins.
 */
#include "scene/lottery/DailyLuckLotto.h"

#include "classLoad/ClassLoader.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Command.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/lottery/LotteryHandler.h"
#include "game/main/PlayerPushes.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {
Delegating<DailyLuckLotto> dailyLuckLotto("DailyLuckLotto");
}

void DailyLuckLotto::open(Object*)
{
    if (!init(Global::translate("efficient_promotions_name_6"), Global::translate("luck_wheel_text")))
        return;
    slideIn();
    flush();
    askForPrizes();
}

void DailyLuckLotto::askForPrizes() { access(ServerPort::player, command(PlayerRequest::GetGemWheel)); }

void DailyLuckLotto::action(client::ActionEvent& event)
{
    // A failure closes the screen only if it has no prizes yet. If just a later refresh fails, the
    // former prizes stay.
    if (!event.reply()) {
        tellFailure(event);
        if (getPrizes().empty())
            removeFromParent();
        return;
    }
    // Each prize takes six bytes: four for the count, then two for the sid. The reads below must
    // keep this order.
    constexpr int cell = 4 + 2;
    Awards prizes;
    for (int i = event.reply()->limitCount(event.reply()->readUnsignedByte(), cell); i > 0; --i) {
        const int count = event.reply()->readInt();
        const int sid = event.reply()->readUnsignedShort();
        // A sid of 0 means gems, and the count is then their amount.
        prizes.emplace_back(sid ? AwardObj::Item : AwardObj::Gems, count, sid);
    }
    setPrizes(prizes);
    flush();
}

void DailyLuckLotto::change(Object* source, int code)
{
    const bool mayHaveRisen = code == PlayerPushes::eventLevelRisen || code == LoginHandle::eventPlayerReplaced;
    if (mayHaveRisen && getState() == Ready) // prizes grow with the player's level
        quietly([this] { askForPrizes(); });
    LuckWheel::change(source, code);
}

// Shows price and spins. After the promotion's end the last price stays.
void DailyLuckLotto::flush()
{
    if (const EfficientPromotion* promotion = EfficientPromotionsHandler::luckDrawPromotion.get())
        m_price = promotion->getRange();
    setPrice(std::to_string(m_price), "resourse_normal_gem.png");
    const int drawn = Global::player->getLuckDrawCount(), limit = EfficientPromotionsHandler::luckDrawCountLimit;
    // A limit below 1 means no limit: no text, and spinning stays possible. With a limit of 5, a
    // player who has drawn 4 times may spin once more; at 5 he may not.
    setSpins(limit > 0 ? tellSpins(drawn, limit) : "", limit < 1 || drawn < limit);
}

// The order matters: nothing is sent to the server unless maySpend() has agreed to the price.
bool DailyLuckLotto::spin() { return Cashier::maySpend(m_price) && make<LotteryHandler>(answer())->drawLuck(); }

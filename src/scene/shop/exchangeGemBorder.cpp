/*
 * A popup in which a slider sets a number of honour coins and a button exchanges them for gems.
 * Moves of the slider arrive in sliderValueChange, which shows both amounts, while the button
 * reaches exchangeGem through ExchangeAdapter. That method compares the choice with the coins the
 * player owns before it sends the exchange.
 */
#include "scene/shop/exchangeGemBorder.h"

#include "decor/SliderGetter.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/login/LoginHandle.h"
#include "game/shop/HonourHandler.h"
#include "game/shop/ShopRules.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

#include <functional>

using namespace engine;

namespace {

enum Part { Title = 1, Amounts, SliderPlace, Owned = 14 }; // nodes of honour_exchangeGem_border.ccbi
enum Amount { Coins = 1, Gems };

class ExchangeAdapter : public SliderAdapter {
public:
    explicit ExchangeAdapter(std::function<void(int)> exchange)
        : m_exchange(std::move(exchange))
    {
    }
    // The slider's value is cut to a whole number, so 7.9 becomes 7 coins.
    void produce(Object*) override { m_exchange(static_cast<int>(getSlider()->getValue())); }

private:
    std::function<void(int)> m_exchange;
};

} // namespace

void exchangeGemBorder::open()
{
    if (auto popup = createNode<exchangeGemBorder>())
        popup->show(zOnTop(), Motion::Zoom);
}

bool exchangeGemBorder::init()
{
    if (!FormScreen::init("honour_exchangeGem_border.ccbi"))
        return false;
    setText({ Title }, Global::translate("honour_exchange_gem"));
    showCoins();
    auto adapter = make<ExchangeAdapter>([this](int coins) { exchangeGem(coins); });
    Ref<Node> amount = SliderGetter::creatSlider(adapter, "sliderBorder.ccbi", "ty_29.png", "ty_hua_dong_tiao.png", "exchange");
    amount->setPosition(root().getChildByTag(SliderPlace)->getPosition());
    root().addChild(amount);
    adapter->setAdapterListener(this);
    // A range from 1 keeps an exchange of no coins from being chosen.
    adapter->getSlider()->setMinimumValue(1);
    adapter->getSlider()->setMaximumValue(static_cast<float>(ExchangeGemRules::m_iHonourCoinExchangeGemMax));
    adapter->getSlider()->setValue(1);
    // Called directly, so that both amounts are filled from the start without relying on setValue
    // to report its value.
    sliderValueChange(1);
    return true;
}

void exchangeGemBorder::showCoins()
{
    const long long owned = Global::player->getHonourCoinNum();
    const int most = ExchangeGemRules::m_iHonourCoinExchangeGemMax;
    // The limit is mentioned only to a player who owns more than it: with a limit of 100, 100
    // coins bring no note and 101 do.
    setText({ Owned },
        Global::translate("honour_have_HonourCoinNum1", owned)
            + (owned > most ? " " + Global::translate("honour_most_at_once", most) : ""));
}

// Coins that the player has just bought may arrive while he is here.
void exchangeGemBorder::change(Object*, int code)
{
    // Only the text of owned coins needs renewal; the slider's range comes from the rules, not
    // from what the player has.
    if (code == Island::eventResources || code == LoginHandle::eventPlayerReplaced)
        showCoins();
}

void exchangeGemBorder::sliderValueChange(int coins)
{
    setText({ Amounts, Coins }, "x" + std::to_string(coins));
    setText({ Amounts, Gems }, "x" + std::to_string(coins * ExchangeGemRules::m_iHonourCoinExchangeGemRate));
}

// Exchanges honour coins for gems. A player with too few coins can close this form, to buy some in the honour store
// below it.
void exchangeGemBorder::exchangeGem(int coins)
{
    // Coins are counted at the press, so those that arrived since the form opened are included.
    // With 10 chosen and 4 owned, missing is 6 and the player is asked instead of the exchange
    // being sent.
    long long missing = coins - Global::player->getHonourCoinNum();
    if (missing > 0)
        return PromptDialogLayer::ask(Global::translate("honourNotEnough", missing), "buy", { this, &exchangeGemBorder::close });
    make<HonourHandler>()->exchangeGem(coins);
    close();
}

#include "scene/building/SpeedUp.h"

#include "common/GemsAMinute.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/Cashier.h"
#include "kit/str_kit.h"
#include "scene/ClosesWithDay.h"

#include <algorithm>

using namespace engine;

namespace {

// A child of a question about gems that keeps the question's text to the current price.
class PriceWatch : public Node {
public:
    PriceWatch(SpeedUp::Price price, int told, const char* textKey)
        : m_price(std::move(price))
        , m_told(told)
        , m_textKey(textKey)
    {
        scheduleUpdate();
    }

    void update(float) override
    {
        int price = m_price();
        if (price == m_told)
            return;
        m_told = price;
        auto* question = as<PromptDialogLayer>(getParent());
        if (price > 0)
            question->setContent(Global::translate(m_textKey, price));
        else
            question->close();
    }

private:
    SpeedUp::Price m_price;
    int m_told;
    const char* m_textKey;
};

// Null if there is nothing to ask, because the player can't pay or has switched this question off.
Ref<PromptDialogLayer> askOnce(
    const std::string& text, std::int64_t price, const char* buttonKey, int kind, const std::function<void()>& pay)
{
    if (MenuItem::isSecondTap && PromptDialogLayer::isOff(kind)) // the first of two quick taps may have paid already
        return nullptr;
    if (!Cashier::hasGems(price))
        return nullptr;
    auto question = PromptDialogLayer::askUnlessOff(kind, text, buttonKey, [pay](Object*) { pay(); });
    if (question)
        closeWithDay(*question);
    return question;
}

int priceToSkip(int seconds) { return Global::gemConsume(begunMinutes(std::max(seconds, 0))); }

// The price to finish a job at once. The last seconds aren't for sale: the server may already have ended the job, and
// would finish the next job instead.
int priceToFinish(int secondsLeft)
{
    constexpr int last = 3;
    return secondsLeft > last ? priceToSkip(secondsLeft) : 0;
}

} // namespace

std::string SpeedUp::describe(int secondsLeft, Kind kind)
{
    std::string time = str_kit::getTimeString(secondsLeft);
    const int price = PromptDialogLayer::isOff(kind) ? priceToFinish(secondsLeft) : 0;
    return price > 0 ? Global::translate("timeAndPrice", time, price) : time;
}

void SpeedUp::ask(const SecondsLeft& left, Kind kind, std::function<void()> finish, bool ownsItems)
{
    auto price = [left] { return priceToFinish(left()); };
    if (price() == 0)
        return toast("production_finish");
    askForNow(price, ownsItems ? "speedUpOrUseItems" : "speedUp", "speedUpButton", kind, std::move(finish));
}

void SpeedUp::askToSkip(const SecondsLeft& left, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay)
{
    askForNow([left] { return priceToSkip(left()); }, textKey, buttonKey, kind, std::move(pay));
}

void SpeedUp::askForNow(const Price& price, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay)
{
    int now = price();
    if (now <= 0)
        return;
    auto payOrAskAnew = [=] {
        // The player may have read the price before it rose. This asks him also if he has just ticked "Don't ask again".
        if (price() > now)
            askForNow(price, textKey, buttonKey, NoKind, pay);
        else
            pay();
    };
    if (Ref<PromptDialogLayer> question = askOnce(Global::translate(textKey, now), now, buttonKey, kind, payOrAskAnew))
        question->addChild(make<PriceWatch>(price, now, textKey));
}

void SpeedUp::askForGems(int price, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay)
{
    askWith(Global::translate(textKey, price), price, buttonKey, kind, std::move(pay));
}

void SpeedUp::askWith(const std::string& text, std::int64_t price, const char* buttonKey, Kind kind, std::function<void()> pay)
{
    askOnce(text, price, buttonKey, kind, pay);
}

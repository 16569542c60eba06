#include "scene/building/SpeedUp.h"

#include "game/core/Global.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "scene/ClosesWithDay.h"
#include "scene/PromptDialogLayer.h"

#include <algorithm>

using namespace engine;

void SpeedUp::ask(int seconds, Kind kind, std::function<void()> finish)
{
    constexpr int minute = 60;
    if (seconds > 0)
        askForGems(Global::gemConsume(std::max(1, (seconds + minute - 1) / minute)), "speedUp", "speedUpButton", kind, std::move(finish));
}

void SpeedUp::askForGems(int price, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay)
{
    askWith(Global::translate(textKey, price), price, buttonKey, kind, std::move(pay));
}

void SpeedUp::askWith(const std::string& text, std::int64_t price, const char* buttonKey, Kind kind, std::function<void()> pay)
{
    if (Global::player->getGemNum() < price)
        return Cashier::instance()->popDialog(price);
    Global::currentIndex = kind;
    if (Global::checkNeedPrompt()) {
        Global::currentIndex = -1;
        return pay();
    }
    auto question = PromptDialogLayer::create(
        {}, text, { Global::translate(buttonKey), [pay](Object*) { pay(); }, nullptr }, { Global::translate("cancel"), {}, nullptr });
    closeWithDay(*question);
    question->show();
}

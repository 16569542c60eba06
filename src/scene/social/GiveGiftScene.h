#pragma once

#include "game/social/PlayerCard.h"
#include "scene/PopupScreen.h"

// Sends another player a gift for honour coins.
class GiveGiftScene : public PopupScreen {
public:
    // Asks the server about the receiver, then opens the popup.
    static void ask(const std::string& name);
    bool init(const PlayerCard& receiver);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void initGift();
    void showCoins();
    void giveGiftTo(int sid, int price);

    std::string m_receiver;
};

#pragma once

#include "decor/SliderAdapter.h"
#include "scene/login/FormScreen.h"

// Lets the player choose how many honour coins he exchanges for gems.
class exchangeGemBorder : public FormScreen, public SliderAdapterListener {
public:
    static void open();
    bool init() override;
    void sliderValueChange(int coins) override;
    void change(engine::Object* source, int code) override;

private:
    void showCoins();
    void exchangeGem(int coins);
};

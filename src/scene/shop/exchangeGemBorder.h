#pragma once

#include "decor/SliderAdapter.h"
#include "scene/login/FormScreen.h"

// Changes honour coins into gems: the player chooses how many.
class exchangeGemBorder : public FormScreen, public SliderAdapterListener {
public:
    static void open();
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void sliderValueChange(int coins) override;

private:
    void exchangeGem(int coins);
};

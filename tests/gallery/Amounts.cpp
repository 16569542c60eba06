/*
 * Shows the slider for choosing an amount, with a small shipyard as its adapter. The panel is
 * built around the adapter, which reads the chosen value back through getSlider() to order ships
 * or to tell the time they take.
 */
#include "gallery/GamePage.h"

#include "decor/SliderGetter.h"
#include "engine/draw/SpriteFrameCache.h"
#include "game/core/PromptManager.h"

using namespace engine;

namespace {

// An example for choosing an amount: a shipyard that needs ten minutes for each ship.
class Shipyard : public SliderAdapter {
public:
    void produce(Object*) override
    {
        PromptManager::instance()->addMsgInstance(std::to_string(static_cast<int>(getSlider()->getValue())) + " ships ordered.");
    }
    void flush() override
    {
        // A panel may lack a time label, hence the check. For 12 ships the label reads "120 min".
        if (Label* time = SliderGetter::getTimeLabel(getSlider()))
            time->setString(std::to_string(10 * static_cast<int>(getSlider()->getValue())) + " min");
    }
};

Page amounts("Amounts", [](Layer& stage) {
    prepareGame(stage);
    SpriteFrameCache::instance().addSheet("common.plist");
    auto shipyard = make<Shipyard>();
    auto panel = SliderGetter::creatSlider(shipyard, "sliderBorder.ccbi", "ty_29.png", "ty_hua_dong_tiao.png", "confirm");
    panel->setPosition(1, 600);
    stage.addChild(panel);
    // getSlider() is used only after creatSlider() has joined the adapter to a slider. The maximum
    // is set first, so that 12 is within range.
    shipyard->getSlider()->setMaximumValue(40);
    shipyard->getSlider()->setValue(12);

    addCaption(stage, "Tap the number to type one.", { 320, 570 });
});

} // namespace

#pragma once

#include "decor/ContinuousMenu.h"
#include "decor/SliderAdapter.h"
#include "engine/widget/MenuItemSprite.h"

// Makes the panel for choosing an amount, and finds what lies on it. Each function takes the panel's slider, or
// anything else that lies directly on the panel.
class SliderGetter {
public:
    // The panel of a layout document, which the adapter runs and which keeps the adapter. The progress frame gives
    // the bar, the thumb frame its handle. Set the range and the value of the adapter's slider next.
    static engine::Ref<engine::Node> creatSlider(const engine::Ref<SliderAdapter>& adapter, const std::string& layout,
        const std::string& progressFrame, const std::string& thumbFrame);
    // With an action button that shows the text of this key.
    static engine::Ref<engine::Node> creatSlider(const engine::Ref<SliderAdapter>& adapter, const std::string& layout,
        const std::string& progressFrame, const std::string& thumbFrame, const std::string& buttonTextKey);

    static engine::Label* getTimeLabel(const engine::Node* slider);
    static engine::Label* getNumLabel(const engine::Node* slider);
    static ContinuousMenu* getButtons(const engine::Node* slider); // "-", "+" and the number

    static void setSliderEnable(ControlSlider* slider, bool enabled);
    static void setdecreaseSliderEnable(const engine::Node* slider, bool enabled);
    static void setincreaseSliderEnable(const engine::Node* slider, bool enabled);

    static engine::MenuItemSprite* getSliderButton(const engine::Node* slider);
    static engine::Label* getSliderButtonText(const engine::Node* slider);
    static void setSliderButtonEnable(const engine::Node* slider, bool enabled);
};

#pragma once

#include "decor/ContinuousMenu.h"
#include "decor/SliderAdapter.h"
#include "engine/widget/MenuItemSprite.h"

// Makes the panel on which players choose an amount, and finds the nodes on it. The functions take the panel's slider,
// or any other child of the panel.
class SliderGetter {
public:
    // Reads the panel from a layout document; its buttons call the adapter, which the panel keeps alive. The frames are
    // the pictures of the slider's bar and handle. Afterwards, set the slider's range and value.
    static engine::Ref<engine::Node> creatSlider(const engine::Ref<SliderAdapter>& adapter, const std::string& layout,
        const std::string& progressFrame, const std::string& thumbFrame);
    // A panel with an action button, whose text has the key buttonTextKey.
    static engine::Ref<engine::Node> creatSlider(const engine::Ref<SliderAdapter>& adapter, const std::string& layout,
        const std::string& progressFrame, const std::string& thumbFrame, const std::string& buttonTextKey);

    static engine::Label* getTimeLabel(const engine::Node* slider);
    static engine::Label* getNumLabel(const engine::Node* slider);
    static ContinuousMenu* getButtons(const engine::Node* slider); // the menu with "-" and "+"

    static void setSliderEnable(ControlSlider* slider, bool enabled);
    static void setdecreaseSliderEnable(const engine::Node* slider, bool enabled);
    static void setincreaseSliderEnable(const engine::Node* slider, bool enabled);

    static engine::MenuItemSprite* getSliderButton(const engine::Node* slider);
    static engine::Label* getSliderButtonText(const engine::Node* slider);
    static void setSliderButtonEnable(const engine::Node* slider, bool enabled);
};

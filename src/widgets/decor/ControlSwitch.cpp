/*
 * Builds a switch from four fixed pictures and two captions that share one font size, then gives
 * it a touch priority and the caller's handler.
 */
#include "decor/ControlSwitch.h"

#include "engine/text/Label.h"

using namespace engine;

Ref<ControlSwitch> createControlSwitch(const std::string& onText, const std::string& offText, Control::Handler handler, float fontSize)
{
    auto caption = [fontSize](const std::string& text) { return Label::create(text, defaultFont, fontSize); };
    auto control = ControlSwitch::create(Sprite::create("switch-mask.png"), Sprite::create("switch-on.png"),
        Sprite::create("switch-off.png"), Sprite::create("switch-thumb.png"), caption(onText), caption(offText));
    control->setTouchPriority(-129);
    // The handler is moved, so it must not be used after this line.
    control->addHandler(ControlEvent::ValueChanged, std::move(handler));
    return control;
}

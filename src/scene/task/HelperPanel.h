#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

#include <string>

// The base of the little helper's panels: a framed panel in the middle of a darkened screen. When a new day begins, the
// panel is filled anew.
class HelperPanel : public FormScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    void change(engine::Object*, int code) override;

protected:
    using FormScreen::init;
    bool init(const std::string& layout, const std::string& title);
    virtual void showToday() = 0;
};

#pragma once

#include "scene/GameScreen.h"

// A page that hides while others of its screen are shown. What it has asked for may have changed meanwhile.
class ReturningPage : public GameScreen<engine::Node> {
public:
    void setVisible(bool isVisible) override
    {
        const bool returns = isVisible && !this->isVisible();
        GameScreen::setVisible(isVisible);
        if (returns)
            askAnew();
    }

protected:
    virtual void askAnew() = 0;
};

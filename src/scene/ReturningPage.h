#pragma once

#include "scene/GameScreen.h"

// A page of a screen with several pages. Each time the player returns to this page, it asks the server anew, since its content
// may have changed meanwhile.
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

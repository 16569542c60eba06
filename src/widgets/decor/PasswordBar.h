#pragma once

#include "decor/TextInputBar.h"

// A text input bar that shows a star for each character.
class PasswordBar : public TextInputBar {
public:
    static engine::Ref<PasswordBar> textFieldWithPlaceHolder(
        const std::string& placeHolder, const std::string& fontName, float fontSize, int width, int height)
    {
        auto bar = engine::createNode<PasswordBar>(placeHolder, fontName, fontSize, width, height);
        if (bar)
            bar->setSecure(true);
        return bar;
    }
};

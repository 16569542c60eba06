#pragma once

#include "engine/widget/MenuItem.h"

#include <string>

// The user object of a letter's sprite in a MultipTextbox.
class TextWraper : public engine::Object {
public:
    static engine::Ref<TextWraper> create(const std::string& text, const engine::Ref<engine::MenuItem>& linkItem = nullptr)
    {
        auto wraper = engine::make<TextWraper>();
        wraper->text = text;
        wraper->linkItem = linkItem;
        return wraper;
    }

    std::string text; // the character, even if a star is shown for it; a line break is a backslash and an "n"
    engine::Ref<engine::MenuItem> linkItem; // invisible item over the letter if it belongs to a link
    bool ignoreFlag = false; // setIgnoreFlag() was called when this was the last letter
};

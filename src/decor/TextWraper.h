#pragma once

#include "engine/widget/MenuItem.h"

#include <string>

// What a letter of a rich text stands for. The user object of its sprite.
class TextWraper : public engine::Object {
public:
    static engine::Ref<TextWraper> create(const std::string& text, const engine::Ref<engine::MenuItem>& linkItem = nullptr)
    {
        auto wraper = engine::make<TextWraper>();
        wraper->text = text;
        wraper->linkItem = linkItem;
        return wraper;
    }

    std::string text; // as it was added, also where a star shows; "\n" written out for a line break
    engine::Ref<engine::MenuItem> linkItem; // invisible, over a letter of a link
    bool ignoreFlag = false; // ends the word it stands in; a space that has it is no place to break
};

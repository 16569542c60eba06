#pragma once

#include "engine/widget/MenuItem.h"

// Behind a button of a menu: gets the taps that it doesn't take while it's grey, and says why.
inline engine::Ref<engine::MenuItem> addGreyReason(engine::MenuItem& button, engine::MenuItem::Handler tellWhy)
{
    auto reason = engine::MenuItem::create(std::move(tellWhy));
    reason->setContentSize(button.getContentSize());
    reason->setPosition(button.getPosition());
    button.getParent()->addChild(reason);
    return reason;
}

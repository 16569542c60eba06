#pragma once

#include "engine/widget/MenuItem.h"

// Puts a second button behind a button. While the front one is grey, taps reach the one behind, which says why it is grey.
inline engine::Ref<engine::MenuItem> addGreyReason(engine::MenuItem& button, engine::MenuItem::Handler tellWhy)
{
    auto reason = engine::MenuItem::create(std::move(tellWhy));
    reason->setContentSize(button.getContentSize());
    reason->setPosition(button.getPosition());
    button.getParent()->addChild(reason);
    return reason;
}

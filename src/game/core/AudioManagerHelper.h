#pragma once

#include "engine/widget/MenuSoundHook.h"
#include "game/core/AudioManager.h"

// Gives every menu the sound of a button.
class AudioManagerHelper : public engine::MenuSoundHook {
public:
    void playMenuEffect() override { AudioManager::instance()->playButtonEffect(nullptr); }
};

#pragma once

#include "engine/widget/MenuSoundHook.h"
#include "game/core/AudioManager.h"

// Lets menus in the engine play the sound of a tapped button.
class AudioManagerHelper : public engine::MenuSoundHook {
public:
    void playMenuEffect() override { AudioManager::instance()->playButtonEffect(nullptr); }
};

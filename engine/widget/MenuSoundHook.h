#pragma once

namespace engine {

// Plays the sound of a tapped button. The program sets `hook` to an object of its own, which has to live as long as
// menus do.
class MenuSoundHook {
public:
    virtual ~MenuSoundHook() = default;
    virtual void playMenuEffect() = 0;

    static inline MenuSoundHook* hook = nullptr;
};

} // namespace engine

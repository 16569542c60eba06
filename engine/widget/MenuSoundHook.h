#pragma once

namespace engine {

// The sound of a tapped button. Whoever has sounds puts an object of its own into hook, and lets it live
// as long as menus do.
class MenuSoundHook {
public:
    virtual ~MenuSoundHook() = default;
    virtual void playMenuEffect() = 0;

    static inline MenuSoundHook* hook = nullptr;
};

} // namespace engine

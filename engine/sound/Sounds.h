#pragma once

#include <memory>
#include <string>

namespace engine {

// Plays one piece of music and any number of effects, by file name (see Files). What a file holds is told
// by its content, not by its ending. A missing or damaged file costs one log line and plays nothing.
class Sounds {
public:
    static Sounds& instance();
    ~Sounds();

    // Takes the place of the music that plays. False where there is nothing to hear.
    bool playMusic(const std::string& name, bool loop);
    void stopMusic(); // and frees its data
    void pauseMusic();
    void resumeMusic();
    bool isMusicPlaying() const;
    // From 0 to 1; other values become the nearer end.
    float getMusicVolume() const;
    void setMusicVolume(float volume);

    // Plays once. Returns a number above 0, or 0 where there is nothing to hear.
    unsigned playEffect(const std::string& name);
    void pauseEffects();
    void resumeEffects();
    void stopEffects();
    void setEffectsVolume(float volume);

    // An effect stays loaded once it has been played or preloaded, until newer ones need its room.
    bool preloadEffect(const std::string& name);
    void unloadEffect(const std::string& name);

private:
    struct State;
    Sounds();
    std::unique_ptr<State> m_state;
};

} // namespace engine

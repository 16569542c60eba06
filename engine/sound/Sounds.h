#pragma once

#include <memory>
#include <string>

namespace engine {

// Plays one piece of music and any number of sound effects, by file name (see Files). The content of a file tells its
// format, not its ending. If a file is missing or damaged, nothing plays and the log says so.
class Sounds {
public:
    static Sounds& instance();
    ~Sounds();

    // Plays this music in place of the former one. Returns false if it can't be played.
    bool playMusic(const std::string& name, bool loop);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    bool isMusicPlaying() const;
    // Volumes go from 0 to 1; values outside are brought to the nearer end.
    float getMusicVolume() const;
    void setMusicVolume(float volume);

    // Plays the sound effect once. Returns 0 if it can't be played.
    unsigned playEffect(const std::string& name);
    void pauseEffects();
    void resumeEffects();
    void stopEffects();
    void setEffectsVolume(float volume);

    // A sound effect stays loaded once it has been played or preloaded, until newer ones need its room.
    bool preloadEffect(const std::string& name);

private:
    struct State;
    Sounds();
    std::unique_ptr<State> m_state;
};

} // namespace engine

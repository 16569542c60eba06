#pragma once

#include "client/TimerEvent.h"
#include "parser/XmlContext.h"

#include <chrono>
#include <map>
#include <string>

// Plays all music and sound effects. A name is an id from config/audio.xml or, if the table lacks it, a file name.
class AudioManager : public client::TimerListener, public engine::Object {
public:
    static AudioManager* instance();

    // Whether the player has switched music on. Switching it on doesn't start any: the next call of playMusic does.
    bool isMusicEnabled() const { return m_musicEnabled; }
    void setMusicEnabled(bool on);
    void setEffectEnabled(bool on);

    // Does nothing if this music is playing already. Other music is replaced after a second.
    void playMusic(const char* name, bool loop);
    void stopMusic();

    // Returns the sound's number, or 0 if nothing is played. Calls with one name within 50 milliseconds, as when a
    // whole line of ships is hit, start only one sound, and all return its number.
    unsigned playEffect(const char* name);
    unsigned playBuildingAudio(int type);
    unsigned playButtonEffect(const char* name); // null plays the usual sound of buttons
    void preloadEffect(const char* name); // loads the file now, so that its first use doesn't hold up a frame

    void onTimer(client::TimerEvent& event) override;

private:
    AudioManager();
    std::string resolve(const char* name);
    void startTrack();

    engine::Ref<XmlContext> m_soundTable = engine::make<XmlContext>();
    bool m_effectsEnabled = true;
    bool m_musicEnabled = true;
    std::string m_track; // file of the music that is playing or comes next; empty without music
    bool m_loop = true;
    struct Effect {
        std::chrono::steady_clock::time_point begin;
        unsigned id = 0;
    };
    std::map<std::string, Effect> m_lastEffects; // when each sound last began, and its number, by file name
};

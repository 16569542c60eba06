#pragma once

#include "client/TimerEvent.h"
#include "parser/XmlContext.h"

#include <chrono>
#include <map>
#include <string>

// The one place that plays music and effects. A name is an id of config/audio.xml, or else a file.
class AudioManager : public client::TimerListener, public engine::Object {
public:
    static AudioManager* instance();

    // What the player has switched on. Switching music on starts none.
    bool isMusicEnabled() const { return m_musicEnabled; }
    void setMusicEnabled(bool on);
    void setEffectEnabled(bool on);

    // Music that plays already goes on as it is; other music goes on for a second before it changes.
    void playMusic(const char* name, bool loop);
    void stopMusic();

    // These return 0 when nothing plays. What begins several times in the same moment, as when a whole line is hit, is heard once.
    unsigned playEffect(const char* name);
    unsigned playBuildingAudio(int type);
    unsigned playButtonEffect(const char* name); // null: the sound of every button
    void preloadEffect(const char* name); // else its first time would hold up a frame

    void onTimer(client::TimerEvent& event) override;

private:
    AudioManager();
    std::string resolve(const char* name);
    void startTrack();

    engine::Ref<XmlContext> m_soundTable = engine::make<XmlContext>();
    bool m_effectsEnabled = true;
    bool m_musicEnabled = true;
    std::string m_track; // that plays or is about to; empty: none
    bool m_loop = true;
    struct Effect {
        std::chrono::steady_clock::time_point begin;
        unsigned id = 0;
    };
    std::map<std::string, Effect> m_lastEffects; // by file
};

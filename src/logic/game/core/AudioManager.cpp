/*
 * Turns sound names into files and plays them through the engine's Sounds, from one shared object.
 * Music asked for in silence starts at once, while a change of music goes through a timer that
 * ends in startTrack. m_track names the music that is wanted, so during that delay it is ahead of
 * what is heard.
 */
#include "game/core/AudioManager.h"

#include "client/Timer.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/sound/Sounds.h"

using engine::Sounds;

namespace {
constexpr int trackChange = 1002;
constexpr int trackChangeDelay = 1000; // milliseconds until other music replaces the one that is playing
constexpr std::chrono::milliseconds sameMoment(50);
} // namespace

AudioManager* AudioManager::instance()
{
    static auto* manager = new AudioManager;
    return manager;
}

AudioManager::AudioManager()
{
    m_soundTable->parse("config/audio.xml");
    Sounds::instance().setEffectsVolume(1);
}

void AudioManager::setMusicEnabled(bool on)
{
    if (on == m_musicEnabled)
        return;
    m_musicEnabled = on;
    if (!on)
        stopMusic();
}

void AudioManager::setEffectEnabled(bool on)
{
    if (on == m_effectsEnabled)
        return;
    m_effectsEnabled = on;
    if (!on)
        Sounds::instance().stopEffects();
}

std::string AudioManager::resolve(const char* name)
{
    const std::string* file = m_soundTable->getText(name);
    return file ? *file : name;
}

void AudioManager::playMusic(const char* name, bool loop)
{
    engine::logInfo("AudioManager::playMusic   begin");
    if (!m_musicEnabled || !name)
        return;
    std::string file = resolve(name);
    std::string path = engine::Files::instance().find(file).value_or(file);
    // Compares files, not names, so two ids of one file count as the same music. The running track
    // then keeps its old m_loop.
    if (path == m_track)
        return;
    // Has to be read before m_track gets the new path.
    bool isChange = !m_track.empty();
    m_track = path;
    m_loop = loop;
    // While the timer runs, a further call only replaces m_track: with B asked for at 0 ms and C
    // at 600 ms, C starts at 1000 ms and B is never heard.
    if (!isChange)
        startTrack();
    else if (!client::getTimer()->contain(this, trackChange))
        client::getTimer()->add(client::TimerEvent::once(this, trackChange, trackChangeDelay));
}

void AudioManager::startTrack()
{
    Sounds::instance().playMusic(m_track, m_loop);
    Sounds::instance().setMusicVolume(1);
    engine::logInfo("AudioManager::playMusic   end  backGroundMusic=%s", m_track.c_str());
}

void AudioManager::stopMusic()
{
    // Otherwise a pending change would still call startTrack, with an empty m_track.
    client::getTimer()->remove(this, trackChange);
    Sounds::instance().stopMusic();
    m_track.clear();
}

unsigned AudioManager::playEffect(const char* name)
{
    if (!m_effectsEnabled || !name)
        return 0;
    std::string file = resolve(name);
    auto now = std::chrono::steady_clock::now();
    Effect& last = m_lastEffects[file];
    // Joined calls don't move begin: of hits at 0, 30 and 60 ms, the second shares the first one's
    // sound and the third starts a new one. An id of 0, as in a new entry, doesn't block another
    // try.
    if (last.id == 0 || now - last.begin > sameMoment)
        last = { now, Sounds::instance().playEffect(file) };
    return last.id;
}

unsigned AudioManager::playBuildingAudio(int type)
{
    std::string id = "build_audio_" + std::to_string(type);
    // Checked here because playEffect would take an id that the table lacks for a file name.
    if (m_soundTable->getText(id))
        return playEffect(id.c_str());
    engine::logWarning("指定音效不存在   type=%s", id.c_str());
    return 0;
}

unsigned AudioManager::playButtonEffect(const char* name)
{
    if (!name && m_soundTable->getText("mouseClick"))
        name = "mouseClick";
    if (name)
        return playEffect(name);
    engine::logWarning("AudioManager::playButtonEffect  file==NULL!");
    return 0;
}

void AudioManager::preloadEffect(const char* name)
{
    if (m_effectsEnabled)
        Sounds::instance().preloadEffect(resolve(name));
}

void AudioManager::onTimer(client::TimerEvent& event)
{
    if (event.id != trackChange)
        return;
    client::getTimer()->remove(this, trackChange);
    startTrack();
}

/*
 * Plays music and sound effects through SDL_mixer. All state sits in one State object, which opens
 * the audio device when it is made; if that fails, nothing is loaded or played. Music is read from
 * a buffer that has to outlive it, while effects are decoded once and kept in a cache by path.
 * Each load marks its effect as the latest used, and loading a new one may push out old effects
 * that no channel is playing.
 */
#include "engine/sound/Sounds.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <vector>

namespace engine {

namespace {

constexpr int effectsAtOnce = 32;
constexpr int everyChannel = -1;
constexpr std::size_t roomForEffects = 16 << 20; // bytes, twice as much as a battle's sounds need

struct FreeSound {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
    void operator()(Mix_Chunk* effect) const { Mix_FreeChunk(effect); }
};
using Music = std::unique_ptr<Mix_Music, FreeSound>;
struct Effect {
    std::unique_ptr<Mix_Chunk, FreeSound> sound; // null if the file is missing or damaged
    unsigned lastUse = 0;
};

int mixerVolume(float volume) { return static_cast<int>(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME)); }

void reportDamage(const std::string& name) { logError("the sound %s can't be played: %s", name.c_str(), Mix_GetError()); }

bool isHeard(const Mix_Chunk* effect)
{
    // A channel still names its last chunk after that has finished, so the chunk alone doesn't
    // prove that it is playing.
    for (int channel = 0; channel < effectsAtOnce; ++channel)
        if (Mix_GetChunk(channel) == effect && Mix_Playing(channel))
            return true;
    return false;
}

bool openDevice()
{
    if (Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0) {
        Mix_AllocateChannels(effectsAtOnce);
        return true;
    }
    logWarning("there is no sound: %s", SDL_GetError());
    return false;
}

} // namespace

struct Sounds::State {
    // Decided once, when the state is made; there is no later attempt to open the device.
    const bool isOpen = openDevice();
    std::string musicData; // the content of the music's file, from which the mixer reads while the music plays
    // Declared after musicData and therefore destroyed before it, so the mixer never reads from a
    // freed buffer.
    Music music;
    float musicVolume = 1;
    std::unordered_map<std::string, Effect> effects; // the loaded sound effects, by the paths of their files
    unsigned uses = 0;

    Mix_Chunk* load(const std::string& name);
    void makeRoom();
};

// Returns the cached effect or loads it. A failed load stays in the cache as null, so later calls
// return null without reading the file again. The returned pointer belongs to the cache.
Mix_Chunk* Sounds::State::load(const std::string& name)
{
    std::string path = Files::instance().find(name).value_or(name);
    auto [place, isNew] = effects.try_emplace(path);
    Effect& effect = place->second;
    effect.lastUse = ++uses;
    if (!isNew)
        return effect.sound.get();
    if (auto data = Files::instance().read(path)) {
        // The mixer decodes into memory of its own, so data may go afterwards. The final 1 makes
        // it free the SDL_RWops as well.
        effect.sound.reset(Mix_LoadWAV_RW(SDL_RWFromConstMem(data->data(), static_cast<int>(data->size())), 1));
        if (!effect.sound)
            reportDamage(name);
    }
    // Can't remove the effect just loaded, because its lastUse equals uses; erasing others leaves
    // the reference to it valid.
    makeRoom();
    return effect.sound.get();
}

// Frees silent effects until the others fit into roomForEffects. Those played longest ago go first; the one used last
// stays, however large it is.
void Sounds::State::makeRoom()
{
    std::size_t taken = 0;
    std::vector<decltype(effects)::iterator> silent;
    for (auto place = effects.begin(); place != effects.end(); ++place) {
        const Effect& effect = place->second;
        if (!effect.sound)
            continue;
        // Effects that are being played count too, although they can't be freed now, so the total
        // may stay above the limit.
        taken += effect.sound->alen;
        if (effect.lastUse != uses && !isHeard(effect.sound.get()))
            silent.push_back(place);
    }
    std::ranges::sort(silent, {}, [](const auto& place) { return place->second.lastUse; });
    // With 18 MiB taken and silent effects of 1 and 3 MiB, oldest first, both go: 17 is still
    // above 16, 14 is not.
    for (auto place = silent.begin(); place != silent.end() && taken > roomForEffects; ++place) {
        taken -= (*place)->second.sound->alen;
        effects.erase(*place);
    }
}

Sounds& Sounds::instance()
{
    static Sounds sounds;
    return sounds;
}

Sounds::Sounds()
    : m_state(std::make_unique<State>())
{
}

Sounds::~Sounds()
{
    if (!m_state->isOpen)
        return;
    // Music and chunks have to be freed while the device is still open, and the channels halted
    // before their chunks go.
    stopMusic();
    stopEffects();
    m_state->effects.clear();
    Mix_CloseAudio();
}

bool Sounds::playMusic(const std::string& name, bool loop)
{
    stopMusic();
    if (!m_state->isOpen)
        return false;
    auto data = Files::instance().read(name);
    if (!data)
        return false;
    // Only now is the old buffer replaced, after stopMusic has freed the music that read from it.
    // The mixer gets the address of the stored string, not of data, whose content has been moved
    // away.
    m_state->musicData = std::move(*data);
    const std::string& kept = m_state->musicData;
    m_state->music.reset(Mix_LoadMUS_RW(SDL_RWFromConstMem(kept.data(), static_cast<int>(kept.size())), 1));
    if (m_state->music && Mix_PlayMusic(m_state->music.get(), loop ? -1 : 1) == 0)
        return true;
    reportDamage(name);
    stopMusic();
    return false;
}

void Sounds::stopMusic()
{
    // Freeing the music also halts it; only then may its buffer be emptied.
    m_state->music = nullptr;
    m_state->musicData.clear();
}

void Sounds::pauseMusic() { Mix_PauseMusic(); }

void Sounds::resumeMusic() { Mix_ResumeMusic(); }

// The mixer counts paused music as playing, hence the extra test.
bool Sounds::isMusicPlaying() const { return m_state->music && Mix_PlayingMusic() && !Mix_PausedMusic(); }

float Sounds::getMusicVolume() const { return m_state->musicVolume; }

void Sounds::setMusicVolume(float volume)
{
    m_state->musicVolume = std::clamp(volume, 0.f, 1.f);
    Mix_VolumeMusic(mixerVolume(volume));
}

unsigned Sounds::playEffect(const std::string& name)
{
    Mix_Chunk* effect = m_state->isOpen ? m_state->load(name) : nullptr;
    // The mixer picks a free channel, or gives -1 if all are busy. Adding 1 turns channel 0 into 1
    // and a failure into 0, whether it comes from loading or from a lack of channels.
    int channel = effect ? Mix_PlayChannel(everyChannel, effect, 0) : -1;
    return static_cast<unsigned>(channel + 1);
}

void Sounds::pauseEffects() { Mix_Pause(everyChannel); }

void Sounds::resumeEffects() { Mix_Resume(everyChannel); }

void Sounds::stopEffects() { Mix_HaltChannel(everyChannel); }

void Sounds::setEffectsVolume(float volume) { Mix_Volume(everyChannel, mixerVolume(volume)); }

bool Sounds::preloadEffect(const std::string& name) { return m_state->isOpen && m_state->load(name); }

} // namespace engine

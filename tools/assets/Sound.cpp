#include "tools/assets/Sound.h"

#include "tools/assets/File.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <map>
#include <numbers>
#include <random>
#include <sstream>
#include <vector>

namespace assets {

namespace {

constexpr int rate = 32000;
constexpr double turn = 2 * std::numbers::pi;

struct Instrument {
    std::string wave = "sine";
    double volume = 1;
    double attack = 0.005; // seconds until the tone is there
    double decay = 0; // seconds in which it dies away by itself; 0: it holds
    double release = 0.05; // seconds in which it ends after its last step
    double slide = 0; // halftones a second
    double vibrato = 0; // halftones
    double detune = 0; // halftones between two voices
};

struct Note {
    double pitch = 0; // in halftones, 69 is the A of 440 Hz
    int start = 0; // in steps
    int length = 1;
};

struct Part {
    Instrument instrument;
    std::vector<Note> notes;
    int steps = 0;
};

struct Score {
    double step = 0.25;
    double volume = 0.7;
    double echo = 0;
    bool loop = false;
    std::map<std::string, Part> parts;

    int steps() const
    {
        int most = 0;
        for (const auto& [name, part] : parts)
            most = std::max(most, part.steps);
        return most;
    }
};

double numberOf(const std::string& text)
{
    char* end = nullptr;
    double value = std::strtod(text.c_str(), &end);
    if (text.empty() || *end)
        throw Fault("\"" + text + "\" isn't a number");
    return value;
}

double pitchOf(const std::string& name)
{
    static const std::string tones = "C D EF G A B";
    auto tone = name.empty() || name[0] == ' ' ? std::string::npos : tones.find(name[0]);
    size_t at = 1;
    double shift = 0;
    if (name.size() > 1 && (name[1] == '#' || name[1] == 'b')) {
        shift = name[1] == '#' ? 1 : -1;
        at = 2;
    }
    if (tone == std::string::npos || at + 1 != name.size() || !std::isdigit(static_cast<unsigned char>(name[at])))
        throw Fault("\"" + name + "\" isn't a note");
    return 12 * (name[at] - '0' + 1) + static_cast<double>(tone) + shift;
}

void readInstrument(std::istringstream& words, Score& score)
{
    static const std::map<std::string, double Instrument::*> properties { { "volume", &Instrument::volume },
        { "attack", &Instrument::attack }, { "decay", &Instrument::decay }, { "release", &Instrument::release },
        { "slide", &Instrument::slide }, { "vibrato", &Instrument::vibrato }, { "detune", &Instrument::detune } };
    std::string name, key, value;
    words >> name;
    Instrument& instrument = score.parts[name].instrument;
    while (words >> key >> value) {
        if (key == "wave")
            instrument.wave = value;
        else if (auto property = properties.find(key); property != properties.end())
            instrument.*property->second = numberOf(value);
        else
            throw Fault("an instrument has no \"" + key + "\"");
    }
}

void readNotes(std::istringstream& words, Part& part)
{
    for (std::string word; words >> word;) {
        if (word == "|")
            continue;
        int step = part.steps++;
        if (word == ".")
            continue;
        if (word == "-") {
            for (Note& note : part.notes) {
                if (note.start + note.length == step)
                    ++note.length;
            }
            continue;
        }
        std::istringstream chord(word);
        for (std::string name; std::getline(chord, name, '+');)
            part.notes.push_back({ pitchOf(name), step, 1 });
    }
}

void readLine(const std::string& line, Score& score)
{
    std::istringstream words(line);
    std::string first, value;
    words >> first;
    const std::map<std::string, double*> settings { { "step", &score.step }, { "volume", &score.volume }, { "echo", &score.echo } };
    if (first.empty() || first[0] == '#')
        return;
    if (first == "loop") {
        score.loop = true;
    } else if (first == "instrument") {
        readInstrument(words, score);
    } else if (first.back() == ':') {
        auto part = score.parts.find(first.substr(0, first.size() - 1));
        if (part == score.parts.end())
            throw Fault("no instrument is called \"" + first.substr(0, first.size() - 1) + "\"");
        readNotes(words, part->second);
    } else if (auto setting = settings.find(first); setting != settings.end()) {
        words >> value;
        *setting->second = numberOf(value);
    } else {
        throw Fault("begins with an unknown word \"" + first + "\"");
    }
}

Score readScore(const std::string& text)
{
    Score score;
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        try {
            readLine(line, score);
        } catch (const Fault& fault) {
            throw Fault("line " + std::to_string(number) + ": " + fault.what());
        }
    }
    if (score.steps() == 0)
        throw Fault("plays no note");
    return score;
}

// One voice: a wave whose pitch may move.
class Oscillator {
public:
    explicit Oscillator(const std::string& wave)
    {
        static const std::map<std::string, Wave> waves { { "sine", &Oscillator::sine }, { "triangle", &Oscillator::triangle },
            { "square", &Oscillator::square }, { "saw", &Oscillator::saw }, { "bell", &Oscillator::bell },
            { "noise", &Oscillator::noise } };
        auto found = waves.find(wave);
        if (found == waves.end())
            throw Fault("no wave is called \"" + wave + "\"");
        m_wave = found->second;
    }

    double next(double frequency)
    {
        m_phase += frequency / rate;
        m_phase -= std::floor(m_phase);
        return (this->*m_wave)(frequency);
    }

private:
    using Wave = double (Oscillator::*)(double frequency);

    double sine(double) { return std::sin(turn * m_phase); }
    double triangle(double) { return 4 * std::abs(m_phase - 0.5) - 1; }
    double square(double) { return m_phase < 0.5 ? 0.5 : -0.5; }
    double saw(double) { return m_phase - 0.5; }

    // A second tone bends the first one, less and less.
    double bell(double frequency)
    {
        m_overtone += 3.5 * frequency / rate;
        m_bend *= 1 - 4.0 / rate;
        return std::sin(turn * m_phase + m_bend * std::sin(turn * m_overtone));
    }

    // The note is how bright the noise is.
    double noise(double frequency)
    {
        double strength = 2 * std::sin(std::numbers::pi * std::min(frequency, rate / 7.0) / rate);
        double white = std::uniform_real_distribution(-1.0, 1.0)(m_random);
        m_low += strength * m_band;
        m_band += strength * (white - m_low - 0.9 * m_band);
        return 1.6 * m_low;
    }

    Wave m_wave;
    double m_phase = 0;
    double m_overtone = 0;
    double m_bend = 1.6;
    double m_low = 0;
    double m_band = 0;
    std::minstd_rand m_random; // the same each time, so that a build can be repeated
};

using Samples = std::vector<double>;

// In a loop what rings on after the end is heard at the beginning.
void mix(Samples& samples, size_t at, double value, bool loop)
{
    if (loop)
        at %= samples.size();
    else if (at >= samples.size())
        samples.resize(at + 1);
    samples[at] += value;
}

double loudness(const Instrument& instrument, double time, double held)
{
    double level = instrument.volume * std::min(1.0, time / std::max(instrument.attack, 0.001));
    if (instrument.decay > 0)
        level *= std::exp(-5 * time / instrument.decay);
    if (time > held)
        level *= 1 - (time - held) / instrument.release;
    return level;
}

void playNote(Samples& samples, const Score& score, const Instrument& instrument, const Note& note, int shift)
{
    Oscillator first(instrument.wave);
    Oscillator second(instrument.wave);
    double held = note.length * score.step;
    auto start = static_cast<size_t>((note.start + shift) * score.step * rate);
    auto count = static_cast<size_t>((held + instrument.release) * rate);
    for (size_t i = 0; i < count; ++i) {
        double time = static_cast<double>(i) / rate;
        double trembling = instrument.vibrato * std::sin(turn * 5 * time) * std::min(1.0, 2 * time);
        double frequency = 440 * std::exp2((note.pitch + instrument.slide * time + trembling - 69) / 12);
        double value = first.next(frequency);
        if (instrument.detune != 0)
            value = 0.6 * (value + second.next(frequency * std::exp2(instrument.detune / 12)));
        mix(samples, start + i, value * loudness(instrument, time, held), score.loop);
    }
}

void addEcho(Samples& samples, const Score& score)
{
    // Uneven distances, as walls have them.
    static constexpr double distances[] = { 0.031, 0.047, 0.073, 0.113, 0.171, 0.257, 0.391, 0.587 };
    Samples dry = samples;
    double level = score.echo;
    for (double distance : distances) {
        for (size_t i = 0; i < dry.size(); ++i)
            mix(samples, i + static_cast<size_t>(distance * rate), dry[i] * level, score.loop);
        level *= 0.78;
    }
}

std::string wavOf(const Samples& samples, double volume)
{
    double peak = 0.001;
    for (double sample : samples)
        peak = std::max(peak, std::abs(sample));

    std::string wav;
    auto put = [&wav](uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i)
            wav += static_cast<char>(value >> (8 * i));
    };
    auto size = static_cast<uint32_t>(samples.size() * 2);
    wav += "RIFF";
    put(36 + size, 4);
    wav += "WAVEfmt ";
    put(16, 4);
    put(1, 2); // plain samples
    put(1, 2); // one channel
    put(rate, 4);
    put(rate * 2, 4);
    put(2, 2);
    put(16, 2);
    wav += "data";
    put(size, 4);
    for (double sample : samples)
        put(static_cast<uint32_t>(std::lround(sample / peak * volume * 32767)), 2);
    return wav;
}

} // namespace

std::string playScore(const std::string& text)
{
    Score score = readScore(text);
    int steps = score.steps();
    Samples samples(static_cast<size_t>(steps * score.step * rate));
    for (const auto& [name, part] : score.parts) {
        // In a loop a short part starts over until the longest one ends.
        for (int shift = 0; part.steps > 0 && shift < (score.loop ? steps : 1); shift += part.steps) {
            for (const Note& note : part.notes)
                playNote(samples, score, part.instrument, note, shift);
        }
    }
    if (score.echo > 0)
        addEcho(samples, score);
    return wavOf(samples, std::clamp(score.volume, 0.0, 1.0));
}

} // namespace assets

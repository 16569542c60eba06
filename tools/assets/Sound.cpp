#include "tools/assets/Sound.h"

#include "tools/assets/File.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <map>
#include <numbers>
#include <random>
#include <sstream>
#include <utility>
#include <vector>

namespace assets {

namespace {

constexpr int rate = 32000;
constexpr double turn = 2 * std::numbers::pi;

struct Instrument {
    std::string wave = "sine";
    double volume = 1;
    double attack = 0.005; // seconds until the tone has its full volume
    double decay = 0; // seconds in which a held tone fades away; 0: a held tone doesn't fade
    double release = 0.05; // seconds in which the tone fades after the note's end
    double slide = 0; // halftones by which the pitch rises each second
    double vibrato = 0; // halftones by which the pitch trembles
    double detune = 0; // halftones between two voices that play the same note; 0: one voice
    double bright = 12000; // overtones fade above this frequency in Hz
    double pan = 0; // from -1 (left) to 1 (right)
};

struct Note {
    double pitch = 0; // in halftones; 69 is the A of 440 Hz
    int start = 0; // the note's first step in its line
    int length = 1;
};

struct Line {
    std::vector<Note> notes;
    int steps = 0;
};

using Section = std::map<std::string, Line>; // the notes of each instrument, by its name

int stepsOf(const Section& section)
{
    int most = 0;
    for (const auto& [name, line] : section)
        most = std::max(most, line.steps);
    return most;
}

struct Score {
    double step = 0.25;
    double volume = 0.7;
    double echo = 0;
    bool loop = false;
    std::map<std::string, Instrument> instruments;
    std::map<std::string, Section> sections { { "", {} } };
    std::string open; // the section that is being read
    std::vector<std::string> order { "" };

    int steps() const
    {
        int sum = 0;
        for (const std::string& name : order)
            sum += stepsOf(sections.at(name));
        return sum;
    }
    bool isStereo() const
    {
        return std::ranges::any_of(instruments, [](const auto& instrument) { return instrument.second.pan != 0; });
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
        { "slide", &Instrument::slide }, { "vibrato", &Instrument::vibrato }, { "detune", &Instrument::detune },
        { "bright", &Instrument::bright }, { "pan", &Instrument::pan } };
    std::string name, key, value;
    words >> name;
    Instrument& instrument = score.instruments[name];
    while (words >> key >> value) {
        if (key == "wave")
            instrument.wave = value;
        else if (auto property = properties.find(key); property != properties.end())
            instrument.*property->second = numberOf(value);
        else
            throw Fault("an instrument has no \"" + key + "\"");
    }
}

void readNotes(std::istringstream& words, Line& line)
{
    for (std::string word; words >> word;) {
        if (word == "|")
            continue;
        int step = line.steps++;
        if (word == ".")
            continue;
        if (word == "-") {
            for (Note& note : line.notes) {
                if (note.start + note.length == step)
                    ++note.length;
            }
            continue;
        }
        std::istringstream chord(word);
        for (std::string name; std::getline(chord, name, '+');)
            line.notes.push_back({ pitchOf(name), step, 1 });
    }
}

void readOrder(std::istringstream& words, Score& score)
{
    score.order.clear();
    for (std::string name; words >> name; score.order.push_back(name)) {
        if (!score.sections.contains(name))
            throw Fault("no section is called \"" + name + "\"");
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
    } else if (first == "section") {
        words >> score.open;
        score.sections[score.open];
    } else if (first == "play") {
        readOrder(words, score);
    } else if (first.back() == ':') {
        std::string name = first.substr(0, first.size() - 1);
        if (!score.instruments.contains(name))
            throw Fault("no instrument is called \"" + name + "\"");
        readNotes(words, score.sections[score.open][name]);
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

// How strong an overtone is in this wave; overtone 1 is the tone itself.
double strengthOf(const std::string& wave, int overtone)
{
    bool isOdd = overtone % 2 == 1;
    if (wave == "sine")
        return overtone == 1 ? 1 : 0;
    if (wave == "triangle")
        return isOdd ? 0.8 / (overtone * overtone) : 0;
    if (wave == "square")
        return isOdd ? 0.6 / overtone : 0;
    return 0.5 / overtone; // the waves "saw", "brass" and "pluck"
}

// Makes the samples of one tone, whose pitch may change.
class Oscillator {
public:
    Oscillator(const Instrument& instrument, double frequency)
    {
        static const std::map<std::string, Wave> waves { { "sine", &Oscillator::tone }, { "triangle", &Oscillator::tone },
            { "square", &Oscillator::tone }, { "saw", &Oscillator::tone }, { "brass", &Oscillator::brass }, { "pluck", &Oscillator::pluck },
            { "bell", &Oscillator::bell }, { "noise", &Oscillator::noise } };
        auto found = waves.find(instrument.wave);
        if (found == waves.end())
            throw Fault("no wave is called \"" + instrument.wave + "\"");
        m_wave = found->second;
        m_bend = 1.6 * std::min(1.0, 700 / frequency);
        constexpr int mostOvertones = 24;
        for (int overtone = 1; overtone <= mostOvertones; ++overtone) {
            double height = (overtone - 1) * frequency / instrument.bright;
            m_strengths.push_back(strengthOf(instrument.wave, overtone) / (1 + height * height));
        }
        while (m_strengths.size() > 1 && m_strengths.back() < 0.002)
            m_strengths.pop_back();
    }

    double next(double frequency)
    {
        m_time += 1.0 / rate;
        m_phase += frequency / rate;
        m_phase -= std::floor(m_phase);
        return (this->*m_wave)(frequency);
    }

private:
    using Wave = double (Oscillator::*)(double frequency);

    // Adds up the overtones, without those that are too high for the file's sample rate, which would sound as false
    // tones.
    template <class Level> double sum(double frequency, Level levelOf)
    {
        double twice = 2 * std::cos(turn * m_phase);
        double before = 0;
        double wave = std::sin(turn * m_phase);
        double value = 0;
        for (size_t i = 0; i < m_strengths.size() && static_cast<double>(i + 1) * frequency < 0.47 * rate; ++i) {
            value += wave * m_strengths[i] * levelOf(static_cast<double>(i));
            before = std::exchange(wave, twice * wave - before);
        }
        return value;
    }

    double tone(double frequency)
    {
        return sum(frequency, [](double) { return 1; });
    }

    // Sounds like brass: the higher an overtone, the later it sets in.
    double brass(double frequency)
    {
        return sum(frequency, [this](double overtone) { return std::min(1.0, m_time / (0.01 + 0.012 * overtone)); });
    }

    // Sounds like a plucked string: the higher an overtone, the sooner it fades.
    double pluck(double frequency)
    {
        double fading = std::exp(-m_time * (1.5 + frequency / 300));
        double level = 1 / fading;
        return sum(frequency, [&](double) { return level *= fading; });
    }

    // Sounds like a bell: a second tone distorts the first one, less and less.
    double bell(double frequency)
    {
        m_overtone += 3.5 * frequency / rate;
        m_bend *= 1 - 4.0 / rate;
        return std::sin(turn * m_phase + m_bend * std::sin(turn * m_overtone));
    }

    // Makes noise, which is brighter the higher the note is.
    double noise(double frequency)
    {
        double strength = 2 * std::sin(std::numbers::pi * std::min(frequency, rate / 7.0) / rate);
        double white = std::uniform_real_distribution(-1.0, 1.0)(m_random);
        m_low += strength * m_band;
        m_band += strength * (white - m_low - 0.9 * m_band);
        return 1.6 * m_low;
    }

    Wave m_wave;
    std::vector<double> m_strengths;
    double m_time = 0;
    double m_phase = 0;
    double m_overtone = 0;
    double m_bend = 0;
    double m_low = 0;
    double m_band = 0;
    std::minstd_rand m_random; // always starts with the same seed, so that each build makes the same file
};

using Samples = std::vector<double>;
using Channels = std::vector<Samples>; // a single channel, or left and right

// Adds a value to a sample. In a loop, tones that last beyond the end are heard at the beginning.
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

void playNote(Channels& channels, const Score& score, const Instrument& instrument, const Note& note, int shift)
{
    auto frequencyAt = [&](double time) {
        double trembling = instrument.vibrato * std::sin(turn * 5 * time) * std::min(1.0, 2 * time);
        return 440 * std::exp2((note.pitch + instrument.slide * time + trembling - 69) / 12);
    };
    Oscillator first(instrument, frequencyAt(0));
    Oscillator second(instrument, frequencyAt(0));
    double held = note.length * score.step;
    // In music, the notes differ a little in volume, as if played by hand.
    double touch = score.loop ? 1 - 0.02 * (7 * (note.start + shift) % 11) : 1;
    auto start = static_cast<size_t>((note.start + shift) * score.step * rate);
    auto count = static_cast<size_t>((held + instrument.release) * rate);
    for (size_t i = 0; i < count; ++i) {
        double time = static_cast<double>(i) / rate;
        double frequency = frequencyAt(time);
        double value = first.next(frequency);
        if (instrument.detune != 0)
            value = 0.6 * (value + second.next(frequency * std::exp2(instrument.detune / 12)));
        value *= loudness(instrument, time, held) * touch;
        for (size_t channel = 0; channel < channels.size(); ++channel)
            mix(channels[channel], start + i, value * (1 + (channel ? 1 : -1) * instrument.pan * (channels.size() - 1)), score.loop);
    }
}

// Plays all lines of a section. In a loop, a short line is repeated until the longest one ends.
void playSection(Channels& channels, const Score& score, const Section& section, int start)
{
    int steps = stepsOf(section);
    for (const auto& [name, line] : section) {
        for (int shift = 0; line.steps > 0 && shift < (score.loop ? steps : 1); shift += line.steps) {
            for (const Note& note : line.notes) {
                if (note.start + shift < steps)
                    playNote(channels, score, score.instruments.at(name), note, start + shift);
            }
        }
    }
}

// Makes an echo like that of a hall, out of delays that are fed with their own output, which loses high tones each
// time.
class Hall {
public:
    explicit Hall(size_t side)
    {
        for (size_t length : { 811, 863, 927, 985, 1033, 1083, 1131, 1175 })
            m_walls.push_back({ Samples(length + 17 * side) });
        for (size_t length : { 404, 321, 247, 163 })
            m_corners.push_back({ Samples(length + 17 * side) });
    }
    double next(double value)
    {
        double sum = 0;
        for (Delay& wall : m_walls) {
            double& old = wall.next();
            sum += old;
            wall.dull += 0.7 * (old - wall.dull);
            old = value + 0.8 * wall.dull;
        }
        for (Delay& corner : m_corners) {
            double& old = corner.next();
            double out = old - 0.5 * sum;
            old = sum + 0.5 * out;
            sum = out;
        }
        return sum / 4;
    }

private:
    struct Delay {
        Samples samples;
        size_t at = 0;
        double dull = 0;

        double& next() { return samples[at = (at + 1) % samples.size()]; }
    };
    std::vector<Delay> m_walls;
    std::vector<Delay> m_corners;
};

void addEcho(Samples& samples, const Score& score, size_t side)
{
    Hall hall(side);
    if (score.loop) {
        for (double sample : samples) // plays the whole loop to the hall once, so that the beginning has the echo of the end
            hall.next(sample);
    } else {
        samples.resize(samples.size() + rate);
    }
    for (double& sample : samples)
        sample += score.echo * hall.next(sample);
}

// Removes tones too low to be heard, which would only move the loudspeaker's membrane to one side.
void center(Samples& samples, bool loop)
{
    double slow = 0;
    for (int round = loop ? 0 : 1; round < 2; ++round) {
        for (double& sample : samples) {
            slow += 0.005 * (sample - slow);
            if (round == 1)
                sample -= slow;
        }
    }
}

// Cuts off the end once it can't be heard any more, and fades out before it.
void cutSilence(Channels& channels, double peak)
{
    size_t length = 0;
    for (const Samples& samples : channels) {
        auto last = std::find_if(samples.rbegin(), samples.rend(), [peak](double sample) { return std::abs(sample) > 0.002 * peak; });
        length = std::max<size_t>(length, last.base() - samples.begin());
    }
    size_t fade = std::min<size_t>(length, rate / 100);
    for (Samples& samples : channels) {
        samples.resize(length);
        for (size_t i = 0; i < fade; ++i)
            samples[length - 1 - i] *= static_cast<double>(i) / static_cast<double>(fade);
    }
}

std::string wavOf(const Channels& channels, double volume)
{
    std::string wav;
    auto put = [&wav](uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i)
            wav += static_cast<char>(value >> (8 * i));
    };
    auto frame = static_cast<uint32_t>(channels.size() * 2);
    auto size = static_cast<uint32_t>(channels[0].size() * frame);
    wav += "RIFF";
    put(36 + size, 4);
    wav += "WAVEfmt ";
    put(16, 4);
    put(1, 2); // the format: samples that aren't compressed
    put(frame / 2, 2);
    put(rate, 4);
    put(rate * frame, 4);
    put(frame, 2);
    put(16, 2);
    wav += "data";
    put(size, 4);
    for (size_t i = 0; i < channels[0].size(); ++i) {
        for (const Samples& samples : channels)
            put(static_cast<uint32_t>(std::lround(samples[i] * volume * 32767)), 2);
    }
    return wav;
}

} // namespace

std::string playScore(const std::string& text)
{
    Score score = readScore(text);
    Channels channels(score.isStereo() ? 2 : 1, Samples(static_cast<size_t>(score.steps() * score.step * rate)));
    int start = 0;
    for (const std::string& name : score.order) {
        playSection(channels, score, score.sections.at(name), start);
        start += stepsOf(score.sections.at(name));
    }
    double peak = 0.001;
    for (size_t side = 0; side < channels.size(); ++side) {
        if (score.echo > 0)
            addEcho(channels[side], score, side);
        center(channels[side], score.loop);
        for (double sample : channels[side])
            peak = std::max(peak, std::abs(sample));
    }
    if (!score.loop)
        cutSilence(channels, peak);
    return wavOf(channels, std::clamp(score.volume, 0.0, 1.0) / peak);
}

} // namespace assets

/*
 * Computes sounds from descriptions. Synthesise reads each voice into timed tones, adds the tones
 * into one buffer of doubles, lays echoes over it and only then rounds to 16 bits. Times stay in
 * seconds until SamplesIn turns them into positions. Writing wraps at the end of the buffer, so
 * its length matters: a loop gets no tail and its endings sound on at the beginning, while other
 * sounds get room for the release and the echoes.
 */
#include "pack/Sounds.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <numbers>
#include <random>
#include <sstream>
#include <stdexcept>
#include <vector>

namespace pack {
namespace {

constexpr double kLongestSound = 60, kReleaseSeconds = 0.06, kEchoSeconds = 0.19;
constexpr int kEchoes = 3;

/// An instrument: how loud its harmonics are, from the first upwards. One without harmonics is noise.
struct Wave {
    std::string_view name;
    std::vector<double> harmonics;
};
// The first entry is the default of SoundVoice. A share of 0 holds the place of a silent harmonic,
// so that those behind it keep their number.
const Wave kWaves[] = {{"sine", {1}},
                       {"flute", {0.85, 0.12, 0.06}},
                       {"harp", {0.65, 0.25, 0.12, 0.05}},
                       {"bell", {0.7, 0, 0.1, 0.22, 0, 0, 0.05}},
                       {"reed", {0.75, 0, 0.25, 0, 0.12, 0, 0.06}},
                       {"brass", {0.5, 0.3, 0.2, 0.13, 0.08, 0.04}},
                       {"noise", {}}};

struct Tone {
    double start = 0, seconds = 0, hertz = 0;
};

struct SoundVoice {
    const Wave* wave = &kWaves[0];
    double volume = 0.3, attack = 0.005, decay = 0, slide = 0;
    /// Up to the end of the last step.
    double seconds = 0;
    std::vector<Tone> tones;
};

void AllowOnlyMembers(const engine::Json& object, std::initializer_list<std::string_view> known) {
    for (const auto& [member, value] : object.items())
        if (std::ranges::find(known, member) == known.end()) throw std::invalid_argument("no such member: " + member);
}

/// Reads a note such as "A4", "F#3" or "Bb5".
double HertzOf(std::string_view note) {
    // The place of a letter is its distance from C in semitones, with dots for the black keys. For
    // "F#3" that is 5 + 1 = 6, so 440 * 2^(-3/12 - 1), about 185 Hz.
    constexpr std::string_view kSemitones = "C.D.EF.G.A.B";
    const bool wellFormed = (note.size() == 2 || (note.size() == 3 && (note[1] == '#' || note[1] == 'b'))) &&
                            note[0] >= 'A' && note[0] <= 'G' && note.back() >= '0' && note.back() <= '8';
    if (!wellFormed) throw std::invalid_argument(fmt::format("\"{}\" is no note", note));
    const int semitone = static_cast<int>(kSemitones.find(note[0])) + (note[1] == '#') - (note[1] == 'b');
    return 440 * std::exp2((semitone - 9) / 12.0 + (note.back() - '4'));
}

SoundVoice ReadVoice(const engine::Json& json, double step) {
    AllowOnlyMembers(json, {"wave", "notes", "step", "volume", "attack", "decay", "slide"});
    SoundVoice voice;
    const std::string wave = json.value("wave", "sine");
    voice.wave = std::ranges::find(kWaves, wave, &Wave::name);
    if (voice.wave == std::end(kWaves)) throw std::invalid_argument("there is no wave " + wave);
    voice.volume = json.value("volume", voice.volume);
    // AddTone divides by the attack, so it must not be 0.
    voice.attack = std::max(json.value("attack", voice.attack), 0.001);
    voice.decay = json.value("decay", voice.decay);
    voice.slide = json.value("slide", voice.slide);
    step = json.value("step", step);
    // The least step also keeps the length of a voice above zero, by which Synthesise divides.
    if (step < 0.001) throw std::invalid_argument("the step is too short");

    const auto& notes = json.at("notes");
    std::string lines;
    for (const auto& line : notes.is_array() ? notes : engine::Json::array({notes}))
        lines += line.get<std::string>() + ' ';

    // Tones from firstHeld on are those that a "-" prolongs. With a step of 0.1, "A4+C5 - . D4"
    // gives A4 and C5 at 0 for 0.2 seconds, silence, and D4 at 0.3 for 0.1. The "." moves
    // firstHeld behind the last tone, so a "-" after it prolongs only the silence. A "|" takes no
    // time.
    size_t firstHeld = 0;
    std::istringstream words(lines);
    for (std::string word; words >> word;) {
        if (word == "|") continue;
        if (word != "-") firstHeld = voice.tones.size();
        if (word != "-" && word != ".") {
            std::istringstream chord(word);
            for (std::string note; std::getline(chord, note, '+');)
                voice.tones.push_back({.start = voice.seconds, .seconds = 0, .hertz = HertzOf(note)});
        }
        for (size_t held = firstHeld; held < voice.tones.size(); ++held) voice.tones[held].seconds += step;
        voice.seconds += step;
    }
    if (voice.tones.empty()) throw std::invalid_argument("a voice needs a note");
    return voice;
}

size_t SamplesIn(double seconds) { return static_cast<size_t>(std::lround(seconds * kSampleRate)); }

/// What reaches beyond the end of the samples goes on at their beginning, which makes a loop seamless.
void AddTone(std::vector<double>& samples, const SoundVoice& voice, const Tone& tone) {
    // The release is added to the written length, so a tone overlaps the next step by 0.06 seconds
    // and count is never 0.
    const size_t first = SamplesIn(tone.start), count = SamplesIn(tone.seconds + kReleaseSeconds);
    // After decay seconds the level is down to 1/e, about 37 percent. The slide is in semitones
    // over the whole tone, so 12 ends an octave higher.
    const double fading = voice.decay > 0 ? std::exp(-1 / (voice.decay * kSampleRate)) : 1;
    const double sliding = std::exp2(voice.slide / 12 / static_cast<double>(count));
    double level = voice.volume, turn = 2 * std::numbers::pi * tone.hertz / kSampleRate, phase = 0, noise = 0;
    std::minstd_rand random(static_cast<unsigned>(first) + 1);
    for (size_t at = 0; at < count; ++at, level *= fading, turn *= sliding, phase += turn) {
        double value = 0, harmonic = 0;
        // Harmonics from half the sample rate upwards would come out as false lower tones, so they
        // are left out: the 7th of 4000 Hz would be 28000, above 22050. The count rises first in
        // the condition, so that a share of 0 is counted too.
        for (const double share : voice.wave->harmonics)
            if (++harmonic * turn < std::numbers::pi && share > 0) value += share * std::sin(harmonic * phase);
        if (voice.wave->harmonics.empty()) {
            // A low-pass filter, which the note opens. The division keeps dull noise as loud as bright noise.
            const double openness = std::min(turn, 1.0);
            noise += openness * (2.0 * static_cast<double>(random()) / std::minstd_rand::max() - 1 - noise);
            value = noise / std::sqrt(openness);
        }
        const double rise = static_cast<double>(at) / (voice.attack * kSampleRate);
        const double fall = static_cast<double>(count - at) / (kReleaseSeconds * kSampleRate);
        samples[(first + at) % samples.size()] += value * level * std::min(rise, 1.0) * std::min(fall, 1.0);
    }
}

void AddEchoes(std::vector<double>& samples, double share) {
    // Echoes are made from this dry copy, not from each other. A share of 0.5 gives levels of 0.5,
    // 0.25 and 0.125.
    const auto dry = samples;
    for (int echo = 1; echo <= kEchoes; ++echo) {
        const size_t delay = SamplesIn(echo * kEchoSeconds);
        const double level = std::pow(share, echo);
        for (size_t at = 0; at < dry.size(); ++at) samples[(at + delay) % samples.size()] += dry[at] * level;
    }
}

} // namespace

std::vector<std::int16_t> Synthesise(const engine::Json& description) {
    AllowOnlyMembers(description, {"voices", "step", "loop", "echo"});
    const bool loop = description.value("loop", false);
    const double echo = description.value("echo", 0.0);
    std::vector<SoundVoice> voices;
    for (const auto& voice : description.at("voices"))
        voices.push_back(ReadVoice(voice, description.value("step", 0.1)));
    if (voices.empty()) throw std::invalid_argument("a sound needs a voice");
    const double seconds = std::ranges::max_element(voices, {}, &SoundVoice::seconds)->seconds;
    if (seconds > kLongestSound) throw std::invalid_argument(fmt::format("it lasts over {} seconds", kLongestSound));

    // With echo and without a loop the tail is 0.06 + 3 * 0.19 = 0.63 seconds.
    const double tail = loop ? 0 : kReleaseSeconds + (echo > 0 ? kEchoes * kEchoSeconds : 0);
    std::vector<double> samples(SamplesIn(seconds + tail));
    for (const auto& voice : voices) {
        // In a loop, shorter voices are repeated beside the longest: 1 second beside 4 gives 4
        // rounds. No voice is longer than the longest, so there is at least one round.
        const long rounds = loop ? std::lround(seconds / voice.seconds) : 1;
        for (long round = 0; round < rounds; ++round) {
            for (Tone tone : voice.tones) {
                tone.start += static_cast<double>(round) * voice.seconds;
                AddTone(samples, voice, tone);
            }
        }
    }
    if (echo > 0) AddEchoes(samples, echo);
    std::vector<std::int16_t> rounded(samples.size()); // peaks are rounded off, not cut
    std::ranges::transform(samples, rounded.begin(), [](double sample) {
        // A sum of 1 becomes 24955, and no sum goes over 32767.
        return static_cast<std::int16_t>(std::lround(std::tanh(sample) * 32767));
    });
    return rounded;
}

} // namespace pack

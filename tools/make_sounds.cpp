// Makes the game's sounds from content/sounds.xml:  make_sounds SOUNDS.xml FOLDER
// The data file's own head says how to write one.
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>
#include "SoundFile.h"
#include "engine/core/Digits.h"

namespace {

// Turns each entry of the XML file into a sound file by adding up computed waves. main() takes the
// elements in order, keeps instruments by name and passes everything else to Make(). That turns
// the voices' text into timed notes, lets Play() add each one to a shared buffer, then adds the
// echo and scales the result to 16 bits. Instruments must therefore stand before the sounds that
// use them. Errors go through Fail() and end the run with the name of the element at hand.
constexpr int kRate = 44100;
constexpr int kTable = 2048;
constexpr double kPi = 3.14159265358979;

struct Instrument {
    std::vector<float> wave;  ///< one period
    // Attack, decay and release are in seconds, vibrato is in percent of the frequency, slide in
    // octaves per second, and noise is the share from 0 to 1 that replaces the tone.
    double attack, decay, sustain, release, volume, vibrato, slide, noise;
};

struct Note {
    double start, length;  ///< seconds
    double pitch;          ///< half tones above A4
};

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what); }

// Splits at blanks and drops bar lines, which are there for the eye only. A bar line must stand
// alone: in "C4|" it stays part of the word.
std::vector<std::string> Words(const char* text) {
    std::istringstream in(text);
    std::vector<std::string> words;
    for (std::string word; in >> word;)
        if (word != "|") words.push_back(word);
    return words;
}

double Number(const std::string& text, const std::string& in) {
    double value = 0;
    // starts_with() gives 0 or 1, so exactly one leading plus is skipped.
    if (!engine::ParseDigits(text.substr(text.starts_with('+')), value))
        Fail("\"" + in + "\" holds no number where one belongs");
    return value;
}

/// The letter and its sign, as half tones above C.
int Degree(const std::string& word, size_t& at) {
    static const std::map<char, int> letters = {{'C', 0}, {'D', 2}, {'E', 4}, {'F', 5},
                                                {'G', 7}, {'A', 9}, {'B', 11}};
    // At the end of the word this reads the closing zero character, which is no letter, so an
    // empty word fails here too.
    auto found = letters.find(word[at]);
    if (found == letters.end()) Fail("\"" + word + "\" is no note");
    int degree = found->second;
    at++;
    if (at < word.size() && word[at] == '#')
        degree++, at++;
    else if (at < word.size() && word[at] == 'b')
        degree--, at++;
    // Not wrapped into one octave: "Cb" gives -1, so Cb4 comes out at the same pitch as B3. The
    // position now points behind the sign, where callers read on.
    return degree;
}

double Pitch(const std::string& word) {
    size_t at = 0;
    int degree = Degree(word, at);
    // 57 is A4 counted from C0: 9 + 12 * 4. So A4 gives 0 and C4 gives 0 + 48 - 57 = -9.
    return degree + 12 * Number(word.substr(at), word) - 57;
}

Instrument ReadInstrument(pugi::xml_node node) {
    Instrument i;
    auto words = Words(node.attribute("overtones").as_string("1"));
    std::vector<double> strengths;
    double sum = 0;
    // Dividing by the sum of the absolute strengths keeps the wave within -1 and 1: "1 0.5"
    // becomes shares of 0.67 and 0.33.
    for (auto& word : words) sum += std::abs(strengths.emplace_back(Number(word, word)));
    // The extra entry repeats the start of the period, so Play() can read index + 1 even at the
    // last place, 2047.
    i.wave.resize(kTable + 1);
    for (int s = 0; s <= kTable; s++)
        for (size_t h = 0; h < strengths.size(); h++)
            i.wave[s] += static_cast<float>(strengths[h] / sum *
                                            std::sin(2 * kPi * static_cast<double>(h + 1) * s / kTable));
    i.attack = node.attribute("attack").as_double(0.01);
    i.decay = node.attribute("decay").as_double(0.3);
    i.sustain = node.attribute("sustain").as_double(0);
    i.release = node.attribute("release").as_double(0.2);
    i.volume = node.attribute("volume").as_double(0.5);
    i.vibrato = node.attribute("vibrato").as_double(0);
    i.slide = node.attribute("slide").as_double(0);
    i.noise = node.attribute("noise").as_double(0);
    return i;
}

/// Adds one note. In a tune that repeats, what rings on after the end is heard at the beginning.
void Play(const Instrument& with, const Note& note, double volume, bool repeats, std::vector<float>& to) {
    auto first = static_cast<size_t>(note.start * kRate);
    // The note sounds on past its length for the time of the release.
    auto count = static_cast<size_t>((note.length + with.release) * kRate);
    double phase = 0, filtered = 0;
    // A fixed start makes the noise, and so the file, the same on each run.
    uint32_t random = 12345;
    double base = 440 * std::pow(2, note.pitch / 12);
    for (size_t s = 0; s < count; s++) {
        size_t at = first + s;
        if (at >= to.size()) {
            if (!repeats) break;
            at %= to.size();
        }
        double t = static_cast<double>(s) / kRate;
        // Rises evenly to 1, then falls towards the sustain level. After one decay time only e^-4,
        // about 2%, of the fall is left.
        double level = t < with.attack ? t / with.attack
                                       : with.sustain + (1 - with.sustain) *
                                                            std::exp(-(t - with.attack) * 4 / with.decay);
        // Fades evenly to zero over the release, reaching it just where the loop ends, so the note
        // stops without a click.
        if (t > note.length) level *= 1 - (t - note.length) / with.release;
        double frequency = base;
        // The swing of 5.5 per second grows to full depth over the first third of a second.
        if (with.vibrato > 0)
            frequency *= 1 + with.vibrato * 0.01 * std::sin(2 * kPi * 5.5 * t) * std::min(1.0, t * 3);
        if (with.slide != 0) frequency *= std::pow(2, with.slide * t);
        // The phase is summed step by step because the frequency may change; computing it from t
        // would make the wave jump. Only the fraction is kept, so the table index stays below
        // kTable.
        phase += frequency / kRate;
        phase -= std::floor(phase);
        double place = phase * kTable, part = place - std::floor(place);
        auto index = static_cast<size_t>(place);
        double sound = with.wave[index] * (1 - part) + with.wave[index + 1] * part;
        if (with.noise > 0) {
            random = random * 1664525u + 1013904223u;
            // The upper 24 bits, scaled to the range from -1 to just under 1.
            double white = static_cast<double>(random >> 8) / (1 << 23) - 1;
            // A low-pass filter that follows the note: at 440 Hz each sample moves about 4% of the
            // way to the new value, so lower notes give duller noise.
            filtered += (white - filtered) * std::min(1.0, frequency * 4 / kRate);
            sound = sound * (1 - with.noise) + filtered * 2 * with.noise;
        }
        to[at] += static_cast<float>(sound * level * with.volume * volume);
    }
}

/// "C4:2 D4 [C4 E4 G4]:1 .:2": notes, chords and rests with their length in beats, which holds on until
/// changed.
std::vector<Note> ReadNotes(const char* text, double beat, double end) {
    std::vector<Note> notes;
    double now = 0, beats = 1;
    auto words = Words(text);
    // Also keeps the remainder by words.size() below from dividing by zero.
    if (words.empty()) return notes;
    // Starts over with the first word until the tune is filled. The small margin stops rounding
    // errors from adding a note at the very end.
    for (size_t i = 0; now < end - 1e-6; i = (i + 1) % words.size()) {
        std::vector<std::string> together;
        std::string word = words[i], whole = word;
        if (word[0] == '[') {
            // Words() has split the chord at its blanks, so its notes are gathered up to the word
            // with the bracket, and i ends on that word. "G4]:1" then becomes "G4:1" and is read
            // for its length like a single note.
            for (word.erase(0, 1); word.find(']') == word.npos; word = words[i]) {
                together.push_back(word);
                if (++i == words.size()) Fail("\"" + whole + "\" has no \"]\"");
            }
            word.erase(word.find(']'), 1);
        }
        if (size_t colon = word.find(':'); colon != word.npos) {
            // Declared outside the loop, so it holds for the words after it: at 120 beats a
            // minute, "C4:2 D4" gives two notes of one second each.
            beats = Number(word.substr(colon + 1), word);
            if (beats <= 0) Fail("\"" + word + "\" has no length");
            word.erase(colon);
        }
        together.push_back(word);
        for (auto& one : together)
            if (one != ".") notes.push_back({now, std::min(beats * beat, end - now), Pitch(one)});
        now += beats * beat;
        // Single sounds pass 1e9 as their end, which means one pass through the words without
        // repeating.
        if (end > 1e8 && i + 1 == words.size()) break;
    }
    return notes;
}

/// Steps through the chords: 1, 2, 3 are a chord's own tones, 4 is the first again an octave higher, and so
/// on.
std::vector<Note> ReadSteps(const char* steps, double length, int octave,
                            const std::vector<std::string>& chords, double beat, double end) {
    std::vector<Note> notes;
    auto words = Words(steps);
    // A length of zero would keep the loop below from moving on, and empty lists would make its
    // remainders divide by zero.
    if (words.empty() || chords.empty() || length <= 0) Fail("steps need chords and a length");
    size_t at = 0;
    for (double now = 0; now < end - 1e-6; now += length * beat, at++) {
        const std::string& word = words[at % words.size()];
        if (word == ".") continue;
        // Each chord lasts four beats. The margin keeps a time just short of a boundary through
        // rounding from picking the chord before.
        const std::string& chord = chords[static_cast<size_t>(now / beat / 4 + 1e-6) % chords.size()];
        size_t sign = 0;
        int root = Degree(chord, sign);
        // Degree() has moved sign past the root, so "Am" has its "m" here and gets a third of 3
        // half tones instead of 4.
        bool minor = sign < chord.size() && chord[sign] == 'm';
        int tones[] = {0, minor ? 3 : 4, 7};
        int step = static_cast<int>(Number(word, word)) - 1;
        if (step < 0) Fail("steps count from 1");
        // Step 4 on "Am" in octave 3: step is 3, so 9 + 0 + 12 * (1 + 3) - 57 = 0, which is A4.
        notes.push_back({now, length * beat,
                         static_cast<double>(root + tones[step % 3] + 12 * (step / 3 + octave) - 57)});
    }
    return notes;
}

/// A small room.
void AddEcho(std::vector<float>& sound, float strength, bool repeats) {
    if (strength <= 0) return;
    // Echoes are taken from this untouched copy; reading from sound would echo the echoes already
    // added.
    std::vector<float> dry = sound;
    for (double seconds : {0.031, 0.047, 0.083, 0.131, 0.211}) {
        auto delay = static_cast<size_t>(seconds * kRate);
        // Later echoes are weaker: 0.35 gives 0.28, then 0.224, and so on.
        strength *= 0.8f;
        // In a tune that repeats, the first samples take their echo from its end. The delay is
        // reduced by the size first, so the unsigned subtraction can't fall below zero in a very
        // short tune.
        for (size_t i = 0; i < sound.size(); i++) {
            if (i >= delay)
                sound[i] += dry[i - delay] * strength;
            else if (repeats)
                sound[i] += dry[(i + sound.size() - delay % sound.size()) % sound.size()] * strength;
        }
    }
}

std::vector<int16_t> Samples(const std::vector<float>& sound, double loudness) {
    // Not zero, so that silence is divided by something and stays silent.
    float peak = 1e-6f;
    for (float s : sound) peak = std::max(peak, std::abs(s));
    std::vector<int16_t> samples;
    // Brings each sound to the same peak whatever its number of voices: a loudness of 0.6 peaks at
    // 19200. Values above about 1.02 would leave the 16-bit range.
    for (float s : sound) samples.push_back(static_cast<int16_t>(s / peak * loudness * 32000));
    return samples;
}

void Make(pugi::xml_node node, const std::map<std::string, Instrument>& instruments,
          const std::string& folder) {
    bool isTune = std::string(node.name()) == "tune";
    double beat = 60 / node.attribute("tempo").as_double(120);
    auto chords = Words(node.attribute("chords").as_string());
    // A tune's length follows from its chords: 4 chords at 120 beats a minute make 4 * 4 * 0.5 = 8
    // seconds. A tune without chords fails just below.
    double length =
        isTune ? static_cast<double>(chords.size()) * 4 * beat : node.attribute("seconds").as_double(0.5);
    if (length <= 0) Fail("no length");
    std::vector<float> sound(static_cast<size_t>(length * kRate));
    for (auto voice : node.children("voice")) {
        auto found = instruments.find(voice.attribute("instrument").as_string());
        if (found == instruments.end())
            Fail(std::string("no instrument \"") + voice.attribute("instrument").as_string() + "\"");
        // With steps a voice follows the chords, otherwise it plays its own notes. In a single
        // sound these are not cut to its length here; Play() stops at the end of the buffer.
        auto notes =
            voice.attribute("steps")
                ? ReadSteps(voice.attribute("steps").as_string(), voice.attribute("length").as_double(1),
                            voice.attribute("octave").as_int(4), chords, beat, length)
                : ReadNotes(voice.attribute("notes").as_string(), beat, isTune ? length : 1e9);
        for (auto& note : notes)
            Play(found->second, note, voice.attribute("volume").as_double(1), isTune, sound);
    }
    AddEcho(sound, node.attribute("echo").as_float(isTune ? 0.35f : 0.15f), isTune);
    const auto samples = Samples(sound, node.attribute("volume").as_double(isTune ? 0.6 : 0.8));
    // Tunes are long enough to be worth packing; a hit has to be heard at once.
    const std::string file = folder + "/" + node.attribute("name").as_string();
    // Removes what an earlier run wrote if the entry has since changed between tune and sound, so
    // that the folder doesn't keep both. A file that isn't there is no error.
    std::filesystem::remove(file + (isTune ? ".wav" : ".flac"));
    if (!WriteSound(file + (isTune ? ".flac" : ".wav"), samples)) Fail("can't write into " + folder);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) return std::fprintf(stderr, "make_sounds SOUNDS.xml FOLDER\n"), 2;
    // The name in work is declared outside the try block so that the message can tell which
    // element failed.
    std::string file = arguments[1], folder = arguments[2], now;
    try {
        pugi::xml_document document;
        auto read = document.load_file(file.c_str());
        if (!read) Fail(read.description());
        std::filesystem::create_directories(folder);
        std::map<std::string, Instrument> instruments;
        for (auto node : document.document_element()) {
            now = node.attribute("name").as_string();
            if (std::string(node.name()) == "instrument")
                instruments[now] = ReadInstrument(node);
            else
                Make(node, instruments, folder);
        }
    } catch (const std::exception& e) {
        return std::fprintf(stderr, "%s: %s: %s\n", file.c_str(), now.c_str(), e.what()), 1;
    }
}

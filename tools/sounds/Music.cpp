/*
 * Composes looping pieces of music from scores written as text. ParseChords and ParseTune turn a
 * Score into chords and notes timed in beats; a Band keeps both, checks that they last equally
 * long, and its methods lay parts on a Tape, with Seconds turning beats into time. Each Play
 * function makes a Band, takes tapes from Empty, adds the parts, applies reverb last and returns
 * named Layers, which ComposeMusic collects. Tapes from one Band are equally long, and small
 * random changes of force and time keep repeated notes from sounding alike.
 */
#include "Music.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <sstream>
#include <stdexcept>

namespace sounds {

namespace {

// ---- The scores. Chords: bars between |, a bar's chords share it evenly. Tunes: note/beats, - for
// a rest. Grooves: a bar in eighths, X loud, x soft, . silent.

struct Score {
  double tempo;
  int beats;     // in a bar
  double swing;  // where the second eighth of a beat falls; 0.5 is straight
  std::string chords;
  std::string tune;
};

// 16 bars of 4 beats at 96 a minute: 64 * 60 / 96 = 40 seconds. The two lines of chords join into
// one string, so the first must end in a bar line.
const Score kMain{96, 4, 0.58,
                  "F | Dm7 | Gm7 | C7 | F | Am7 | Bbmaj7 | C7 F |"
                  "Bbmaj7 | Am7 | Gm7 | C7 | F | Dm7 | Gm7 C7 | F C7",
                  "C5/.5 F5/.5 A5/1 G5/.5 F5/.5 C5/1    D5/.5 F5/.5 A5/1 G5/.5 F5/.5 D5/1 "
                  "D5/.5 G5/.5 Bb5/1 A5/.5 G5/.5 F5/1   E5/1.5 F5/.5 G5/1 -/1 "
                  "C5/.5 F5/.5 A5/1 G5/.5 F5/.5 C5/1    C5/.5 E5/.5 G5/1 F5/.5 E5/.5 C5/1 "
                  "D5/.5 F5/.5 Bb5/1 A5/.5 G5/.5 F5/1   G5/.5 A5/.5 G5/.5 E5/.5 F5/1.5 -/.5 "
                  "D6/1.5 C6/.5 Bb5/1 F5/1              C6/1.5 A5/.5 G5/1 E5/1 "
                  "Bb5/1.5 A5/.5 G5/1 D5/1              G5/.5 F5/.5 E5/.5 D5/.5 C5/1 -/1 "
                  "C5/.5 F5/.5 A5/1 G5/.5 F5/.5 C5/1    D5/.5 F5/.5 A5/1 C6/.5 A5/.5 F5/1 "
                  "Bb5/.5 A5/.5 G5/1 E5/.5 F5/.5 G5/1   F5/2 -/2"};

const Score kAerobics{128, 4, 0.5,
                      "G | D | Em7 | C D | G | D | Em7 | C D |"
                      "C | D | Bm7 | Em7 | C | D | G | D7",
                      "B4/.5 D5/.5 G5/.5 D5/.5 B5/1 G5/1       A5/.5 F#5/.5 D5/.5 F#5/.5 A5/2 "
                      "G5/.5 B5/.5 E5/.5 G5/.5 B5/1 A5/.5 G5/.5 E5/.5 G5/.5 C6/1 B5/.5 A5/.5 F#5/1 "
                      "B4/.5 D5/.5 G5/.5 D5/.5 B5/1 G5/1       A5/.5 F#5/.5 D5/.5 F#5/.5 A5/2 "
                      "G5/.5 B5/.5 E5/.5 G5/.5 B5/1 A5/.5 G5/.5 E5/.5 G5/.5 C6/1 A5/.5 F#5/.5 D5/1 "
                      "E6/1 D6/.5 C6/.5 G5/1 E5/1              F#5/1 A5/.5 D6/.5 A5/2 "
                      "D6/1 B5/.5 A5/.5 F#5/1 D5/1             G5/1 B5/.5 E6/.5 B5/2 "
                      "C6/.5 C6/.5 G5/.5 E5/.5 C6/1 E6/1       D6/.5 D6/.5 A5/.5 F#5/.5 D6/1 C6/1 "
                      "B5/1 G5/.5 B5/.5 D6/2                   C6/.5 A5/.5 F#5/.5 A5/.5 D5/1 -/1"};

const Score kCooking{
    112, 4, 0.64,
    "C | A7 | Dm7 | G7 | C | A7 | Dm7 G7 | C |"
    "F | F#dim | C | A7 | Dm7 | G7 | C A7 | Dm7 G7",
    "E5/.5 G5/.5 E5/.5 C5/.5 D5/.5 E5/.5 G4/1    C#5/.5 E5/.5 G5/.5 E5/.5 A5/1 G5/1 "
    "F5/.5 A5/.5 F5/.5 D5/.5 E5/.5 F5/.5 A4/1    B4/.5 D5/.5 F5/.5 D5/.5 G5/2 "
    "E5/.5 G5/.5 E5/.5 C5/.5 D5/.5 E5/.5 G5/1    A5/.5 G5/.5 E5/.5 C#5/.5 E5/1 A4/1 "
    "D5/.5 F5/.5 A5/1 B5/.5 A5/.5 F5/.5 D5/.5    C5/1 E5/.5 G5/.5 C6/1 -/1 "
    "A5/1.5 C6/.5 A5/1 F5/1                      A5/1.5 C6/.5 A5/1 F#5/1 "
    "G5/1.5 C6/.5 G5/1 E5/1                      G5/.5 E5/.5 C#5/.5 E5/.5 A5/2 "
    "F5/1 A5/.5 D6/.5 C6/1 A5/1                  B5/1 G5/.5 F5/.5 D5/1 B4/1 "
    "C5/.5 E5/.5 G5/1 A5/.5 G5/.5 E5/1           F5/.5 E5/.5 D5/1 G5/1 -/1"};

const Score kImpostor{
    100, 4, 0.6, "Am | Am | Dm | E7 | Am | F | Bdim E7 | Am | Dm | Am | F | E7",
    "A4/.5 -/.5 C5/.5 -/.5 E5/.5 D#5/.5 E5/1  A4/.5 -/.5 C5/.5 -/.5 B4/.5 Bb4/.5 A4/1 "
    "D5/.5 -/.5 F5/.5 -/.5 A5/.5 G#5/.5 A5/1  G#5/.5 -/.5 E5/.5 -/.5 D5/.5 B4/.5 G#4/1 "
    "A4/.5 -/.5 C5/.5 -/.5 E5/.5 D#5/.5 E5/1  A5/.5 -/.5 F5/.5 -/.5 C5/.5 B4/.5 C5/1 "
    "D5/.5 F5/.5 B4/1 E5/.5 D5/.5 B4/1        A4/1 -/1 E5/.5 D#5/.5 E5/1 "
    "F5/1.5 E5/.5 D5/1 A4/1                   E5/1.5 D5/.5 C5/1 A4/1 "
    "C5/.5 F5/.5 A5/1 G5/.5 F5/.5 C5/1        B4/.5 D5/.5 G#5/1 E5/1 -/1"};

// Three beats to a bar, so a figure for one bar has six marks here instead of eight.
const Score kHouse{
    90, 3, 0.5,
    "Bb | Gm7 | Cm7 | F7 | Bb | Dm7 | Ebmaj7 | F7 |"
    "Gm7 | Dm7 | Ebmaj7 | Bb | Cm7 | F7 | Bb | F7",
    "F5/1 Bb5/1 D6/1   D6/1.5 C6/.5 Bb5/1  G5/1 C6/1 Eb6/1          Eb6/1.5 D6/.5 C6/1 "
    "F5/1 Bb5/1 D6/1   F6/1.5 D6/.5 A5/1   G5/1 Bb5/.5 C6/.5 D6/1   C6/2 -/1 "
    "Bb5/1 D6/1 Bb5/1  A5/2 F5/1           G5/1 Bb5/1 G5/1          F5/2 D5/1 "
    "Eb5/1 G5/1 C6/1   A5/1 C6/.5 Eb6/.5 C6/1   Bb5/2 F5/1          A5/1 F5/1 -/1"};

const Score kPond{72, 4, 0.5,
                  "Dmaj7 | Gmaj7 | Dmaj7 | Gmaj7 | Bm7 | Em7 | Gmaj7 | A7sus |"
                  "Dmaj7 | F#m7 | Gmaj7 | A7sus",
                  "F#5/2 A5/2   B5/3 A5/1   F#5/2 E5/1 D5/1   D5/3 -/1 "
                  "D5/1 F#5/1 B5/2   G5/2 F#5/1 E5/1   D5/2 B4/2   E5/3 -/1 "
                  "A5/2 F#5/2   C#6/2 A5/2   B5/2 G5/1 F#5/1   E5/3 -/1"};

const Score kLobby{96, 4, 0.58, "F | Dm7 | Gm7 | C7",
                   "A5/2 C6/1 A5/1   F5/3 -/1   Bb5/2 A5/1 G5/1   E5/3 -/1"};

// ---- Reading them.

struct Chord {
  double beat, length;
  int root;                // 0 is C
  std::vector<int> steps;  // above the root
};

struct Note {
  double beat, length;
  int pitch;
};

// A # or b after the letter belongs to the root, and the rest must match a kind in full: Bbmaj7
// splits into Bb and maj7, with root 10. Position and length stay 0 until ParseChords sets them.
Chord ParseChord(const std::string& name) {
  size_t end = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
  static const std::vector<std::pair<std::string, std::vector<int>>> kKinds{
      {"", {0, 4, 7}},         {"m", {0, 3, 7}},      {"7", {0, 4, 7, 10}},   {"m7", {0, 3, 7, 10}},
      {"maj7", {0, 4, 7, 11}}, {"dim", {0, 3, 6, 9}}, {"7sus", {0, 5, 7, 10}}};
  for (const auto& [kind, steps] : kKinds) {
    if (name.substr(end) == kind) return {0, 0, Pitch(name.substr(0, end) + "0") % 12, steps};
  }
  throw std::invalid_argument("unknown chord " + name);
}

std::vector<Chord> ParseChords(const Score& score) {
  std::vector<Chord> chords;
  std::istringstream bars(score.chords);
  double beat = 0;
  for (std::string bar; std::getline(bars, bar, '|'); beat += score.beats) {
    std::istringstream names(bar);
    std::vector<Chord> inBar;
    for (std::string name; names >> name;) inBar.push_back(ParseChord(name));
    // The bar "C7 F", the eighth of kMain, starts at beat 28 and gives each chord 4 / 2 = 2 beats,
    // so F begins at 30. Chords come out sorted by beat, which ChordAt needs.
    double length = score.beats / static_cast<double>(inBar.size());
    for (size_t i = 0; i < inBar.size(); ++i) {
      inBar[i].beat = beat + length * static_cast<double>(i);
      inBar[i].length = length;
      chords.push_back(inBar[i]);
    }
  }
  return chords;
}

std::vector<Note> ParseTune(const std::string& tune) {
  std::vector<Note> notes;
  std::istringstream words(tune);
  double beat = 0;
  for (std::string word; words >> word;) {
    size_t slash = word.find('/');
    double length = std::strtod(word.c_str() + slash + 1, nullptr);
    if (word[0] != '-') notes.push_back({beat, length, Pitch(word.substr(0, slash))});
    beat += length;
  }
  // An end marker: its beat is the length of the tune, rests included, which Band compares with
  // the chords and then removes so that it is not played.
  notes.push_back({beat, 0, 0});
  return notes;
}

// ---- Playing them.

// The first beat comes this late, so that the loop's seam lies in the quiet before it.
constexpr double kLeadIn = 0.05;

using Instrument = std::function<Sound(int pitch, float velocity, float seconds)>;

// Instruments that take no duration are wrapped to fit Instrument and ignore the seconds; Flute
// and Clarinet are passed as they are.
Sound PlayMarimba(int pitch, float velocity, float) {
  return Marimba(pitch, velocity);
}
Sound PlayKalimba(int pitch, float velocity, float) {
  return Kalimba(pitch, velocity);
}
Sound PlayCelesta(int pitch, float velocity, float) {
  return Celesta(pitch, velocity);
}
Sound PlayPizzicato(int pitch, float velocity, float) {
  return Pluck(pitch, velocity, 0.45f);
}
Sound PlayUkulele(int pitch, float velocity, float) {
  return Pluck(pitch, velocity, 0.9f);
}

class Band {
 public:
  explicit Band(const Score& score)
      : _score(score), _chords(ParseChords(score)), _tune(ParseTune(score.tune)) {
    _beats = _chords.back().beat + _chords.back().length;
    // Comparing doubles exactly works because the scores use whole and half beats, which binary
    // holds exactly; a bar shared by three chords could miss by a rounding error.
    if (_tune.back().beat != _beats)
      throw std::invalid_argument("tune and chords differ in length");
    _tune.pop_back();
  }

  Tape Empty() const { return Tape(_beats * 60 / _score.tempo, true); }

  /// The tune between two bars, `shift` half-tones off, the end of each note cut by `gap`.
  void Tune(Tape& tape, const Instrument& play, float gain, float pan, int shift = 0,
            int firstBar = 0, int lastBar = 1000) {
    for (const Note& note : _tune) {
      // Bars count from 0; firstBar is included and lastBar is not, so 8, 12 means the ninth to
      // the twelfth bar.
      int bar = static_cast<int>(note.beat) / _score.beats;
      if (bar < firstBar || bar >= lastBar) continue;
      // The first beat of a bar is strongest at 0.88, other beats get 0.74, and notes between
      // beats 0.64.
      float accent = std::fmod(note.beat, _score.beats) == 0 ? 0.88f : 0.74f;
      if (std::fmod(note.beat, 1) != 0) accent -= 0.1f;
      // Notes sound for 86 percent of their written length, which sets neighbours apart: one beat
      // at 96 gives 0.5375 seconds instead of 0.625.
      float seconds = static_cast<float>(note.length * 0.86 * 60 / _score.tempo);
      Strike(tape, note.beat, play(note.pitch + shift, Human(accent), seconds), gain, pan);
    }
  }

  /// The chords held, each voice moving as little as it can.
  void Pads(Tape& tape, float gain, int centre) {
    for (const Chord& chord : _chords) {
      auto seconds = static_cast<float>(chord.length * 60 / _score.tempo);
      // With four voices the third drops an octave: Dm7 around 62 is 57, 60, 62, 65 and becomes
      // 57, 60, 50, 65.
      std::vector<int> voices = Voicing(chord, centre);
      // Opened up, so that no two voices rub.
      if (voices.size() == 4) voices[2] -= 12;
      for (size_t i = 0; i < voices.size(); ++i) {
        float pan = -0.5f + static_cast<float>(i) / static_cast<float>(voices.size() - 1);
        // Strings start 0.12 seconds ahead of the beat. For the first chord this is 0.05 - 0.12 =
        // -0.07, so Tape::Add is given a negative start.
        double early = Seconds(chord.beat) - 0.12;
        tape.Add(early, Strings(voices[i], Human(0.7f), seconds), gain, pan);
        tape.Add(early, Strings(voices[i], Human(0.7f), seconds), gain, -pan);
      }
    }
  }

  /// `figure` gives for each eighth of a bar the chord's tone, from the lowest, 0, up; . is a rest.
  void Broken(Tape& tape, const Instrument& play, const std::string& figure, float gain, float pan,
              int centre) {
    EachEighth(figure, [&](double beat, char mark) {
      std::vector<int> voices = Voicing(ChordAt(beat), centre);
      auto tone = static_cast<size_t>(mark - '0');
      // Tones past the top voice go on an octave higher: 4 is voice 1 plus 12 in a triad, but
      // voice 0 plus 12 in a chord of four.
      int pitch = voices[tone % voices.size()] + 12 * static_cast<int>(tone / voices.size());
      float accent = std::fmod(beat, 1) == 0 ? 0.7f : 0.55f;
      Strike(tape, beat, play(pitch, Human(accent), 0.4f), gain, pan);
    });
  }

  void Strum(Tape& tape, const std::string& groove, float gain, float pan, int centre) {
    EachEighth(groove, [&](double beat, char mark) {
      std::vector<int> voices = Voicing(ChordAt(beat), centre);
      // Between beats the stroke runs from the highest tone to the lowest, like a hand coming back
      // up.
      if (std::fmod(beat, 1) != 0) std::ranges::reverse(voices);
      double delay = 0;
      for (int pitch : voices) {
        // Added directly and not through Strike, whose random shift for each note would blur the
        // even 11 ms between strings.
        tape.Add(Seconds(beat) + delay, Pluck(pitch, Human(Loudness(mark)), 0.55f), gain, pan);
        delay += 0.011;
      }
    });
  }

  /// `figure` names each eighth's tone: 1 the root, 3, 5, 8 the octave; . lets the last one ring.
  void BassLine(Tape& tape, const std::string& figure, float gain) {
    EachEighth(figure, [&](double beat, char mark) {
      const Chord& chord = ChordAt(beat);
      int root = 36 + chord.root;
      // Keeps roots between 32 and 43: F is 36 + 5 = 41, while A would be 45 and drops to 33.
      if (root > 43) root -= 12;
      // Third and fifth come from the chord itself, so 3 gives a minor third in Gm7 and 5 a flat
      // fifth in a dim chord.
      int step = mark == '3' ? chord.steps[1] : mark == '5' ? chord.steps[2] : mark == '8' ? 12 : 0;
      size_t at = static_cast<size_t>(std::fmod(beat, _score.beats) * 2);
      size_t next = figure.find_first_not_of('.', at + 1);
      size_t eighths = (next == std::string::npos ? figure.size() : next) - at;
      auto seconds = static_cast<float>(static_cast<double>(eighths) * 27 / _score.tempo);
      Strike(tape, beat, Bass(root + step, Human(mark == '1' ? 0.85f : 0.72f), seconds), gain, 0);
    });
  }

  void Drum(Tape& tape, const std::function<Sound(float velocity)>& play, const std::string& groove,
            float gain, float pan) {
    EachEighth(groove, [&](double beat, char mark) {
      Strike(tape, beat, play(Human(Loudness(mark))), gain, pan);
    });
  }

 private:
  static float Loudness(char mark) { return mark == 'X' ? 0.85f : 0.5f; }
  static float Human(float velocity) { return velocity * Random(0.9f, 1.08f); }

  double Seconds(double beat) const {
    // Swing moves the middle of a beat and stretches both halves to fit: with 0.58 at 96 a minute,
    // beat 1.5 falls at 0.05 + 1.58 * 0.625 = 1.0375 seconds. With 0.5 the beats pass unchanged.
    double whole = std::floor(beat), part = beat - whole;
    double swung =
        part < 0.5 ? part * 2 * _score.swing : _score.swing + (part - 0.5) * 2 * (1 - _score.swing);
    return kLeadIn + (whole + swung) * 60 / _score.tempo;
  }

  void Strike(Tape& tape, double beat, const Sound& sound, float gain, float pan) const {
    // The shift reaches at most 5 ms back, less than kLeadIn, so even the first beat does not
    // start before 0.
    tape.Add(Seconds(beat) + Random(-0.005f, 0.007f), sound, gain, pan);
  }

  /// The figure may span several bars.
  void EachEighth(const std::string& figure, const std::function<void(double, char)>& visit) const {
    // A beat has two eighths. The figure starts over when it runs out, so its length must divide
    // the piece's eighths evenly to end whole at the loop's seam, and it must not be empty.
    for (size_t i = 0; i < static_cast<size_t>(_beats * 2); ++i) {
      char mark = figure[i % figure.size()];
      if (mark != '.') visit(static_cast<double>(i) / 2, mark);
    }
  }

  const Chord& ChordAt(double beat) const {
    // upper_bound finds the first chord that starts after the beat, so the one before it is
    // sounding; a beat right on a change gets the new chord. As the first chord starts at 0, beats
    // from 0 on have one before them.
    return *std::prev(std::ranges::upper_bound(_chords, beat, {}, &Chord::beat));
  }

  /// The chord's tones in the octave around `centre`, lowest first.
  static std::vector<int> Voicing(const Chord& chord, int centre) {
    std::vector<int> voices;
    for (int step : chord.steps) {
      // In C++ % keeps the sign of a negative number, so 12 is added and the remainder taken
      // again. Tones land between centre - 5 and centre + 6, which keeps successive chords close:
      // C around 62 becomes 60, 64, 67.
      int above = ((chord.root + step - centre) % 12 + 12) % 12;
      voices.push_back(centre + (above > 6 ? above - 12 : above));
    }
    std::ranges::sort(voices);
    return voices;
  }

  // Held by reference, so a Score must outlive its Band, as the constants above do.
  const Score& _score;
  std::vector<Chord> _chords;
  std::vector<Note> _tune;
  double _beats;
};

Layers PlayMain() {
  Band band(kMain);
  Tape pads = band.Empty(), bass = band.Empty(), melody = band.Empty();
  Tape percussion = band.Empty(), sparkle = band.Empty();

  band.Pads(pads, 0.11f, 62);
  band.Strum(pads, "..x..xx.", 0.14f, -0.3f, 67);
  // The filter and the reverb work on what is already on the tape, so they come after the last
  // part, and the strumming is dulled along with the strings.
  pads.LowPass(3800);
  pads.Reverb(0.3f, 0.8f);

  band.BassLine(bass, "1...5.3.1..15...", 0.62f);
  bass.Reverb(0.05f);

  band.Tune(melody, PlayMarimba, 0.5f, 0.12f);
  band.Tune(melody, PlayMarimba, 0.16f, -0.25f, -12);
  band.Tune(melody, Flute, 0.17f, 0.2f, 0, 8, 12);
  melody.Reverb(0.22f);

  band.Drum(percussion, Shaker, "xxXxxxXx", 0.28f, 0.35f);
  band.Drum(percussion, Kick, "X...x...X..xx...", 0.55f, 0);
  band.Drum(percussion, Brush, "..X...X.", 0.42f, -0.1f);
  band.Drum(
      percussion, [](float v) { return WoodBlock(880, v); }, "...x.......x..x.", 0.3f, -0.45f);
  percussion.Reverb(0.12f, 0.6f);

  band.Broken(sparkle, PlayKalimba, "0.213.2.", 0.26f, -0.35f, 74);
  // The 32 marks span four bars, and the celesta answers only in the second half of the second
  // one.
  band.Broken(sparkle, PlayCelesta, "............4.53................", 0.2f, 0.45f, 79);
  sparkle.Reverb(0.35f, 0.82f);

  return {{"Main_Pads", pads},
          {"Main_Bass", bass},
          {"Main_Melody", melody},
          {"Main_Percussion", percussion},
          {"Main_Sparkle", sparkle}};
}

Layers PlayAerobics() {
  Band band(kAerobics);
  Tape tape = band.Empty();
  band.Pads(tape, 0.05f, 64);
  band.Strum(tape, ".x.x.x.x", 0.11f, -0.35f, 67);
  band.BassLine(tape, "1.8.1.85", 0.5f);
  band.Tune(tape, PlayMarimba, 0.42f, 0.1f);
  band.Tune(tape, PlayCelesta, 0.12f, 0.4f, 12, 8, 16);
  band.Drum(tape, Kick, "X.X.X.X.", 0.45f, 0);
  band.Drum(tape, Clap, "..X...X.", 0.17f, 0.1f);
  band.Drum(tape, Shaker, "xXxXxXxX", 0.14f, 0.4f);
  tape.Reverb(0.14f, 0.65f);
  return {{"Aerobics_Loop", tape}};
}

Layers PlayCooking() {
  Band band(kCooking);
  Tape tape = band.Empty();
  band.Strum(tape, "..x...x.", 0.15f, -0.3f, 64);
  band.BassLine(tape, "1...5...", 0.55f);
  // Clarinet and marimba share the tune, the one for the first eight bars and the other for the
  // last eight, while the pizzicato plays throughout.
  band.Tune(tape, Clarinet, 0.24f, 0.15f, 0, 0, 8);
  band.Tune(tape, PlayPizzicato, 0.3f, -0.1f);
  band.Tune(tape, PlayMarimba, 0.36f, 0.2f, 0, 8, 16);
  band.Drum(tape, Brush, "..X..xX.", 0.2f, 0.1f);
  band.Drum(tape, [](float v) { return WoodBlock(1150, v); }, "x..x..x.", 0.1f, 0.45f);
  band.Drum(tape, [](float v) { return WoodBlock(760, v); }, ".......x....x.x.", 0.12f, -0.45f);
  tape.Reverb(0.15f, 0.65f);
  return {{"Cooking_Loop", tape}};
}

Layers PlayImpostor() {
  Band band(kImpostor);
  Tape tape = band.Empty();
  band.Pads(tape, 0.035f, 57);
  band.BassLine(tape, "1.5.8.5.", 0.4f);
  band.Tune(tape, PlayPizzicato, 0.8f, 0.1f);
  band.Tune(tape, Clarinet, 0.16f, -0.2f, -12, 8, 12);
  band.Broken(tape, PlayMarimba, ".......2......3.", 0.25f, 0.4f, 72);
  band.Drum(tape, Snap, "..X...X.", 0.2f, -0.2f);
  band.Drum(tape, Shaker, "x.xxx.xx", 0.1f, 0.4f);
  tape.Reverb(0.25f, 0.75f);
  return {{"Impostor_Loop", tape}};
}

Layers PlayHouse() {
  Band band(kHouse);
  Tape tape = band.Empty();
  band.Pads(tape, 0.06f, 62);
  band.BassLine(tape, "1.....", 0.42f);
  // Both ukulele lines strike on beats two and three, first voices 1 and 0, then 2 and 1, and so
  // make small chords of two notes.
  band.Broken(tape, PlayUkulele, "..1.2.", 0.2f, -0.35f, 65);
  band.Broken(tape, PlayUkulele, "..0.1.", 0.16f, -0.25f, 65);
  band.Tune(tape, PlayCelesta, 0.36f, 0.15f);
  band.Tune(tape, PlayMarimba, 0.16f, -0.1f, -12, 8, 16);
  tape.Reverb(0.28f, 0.8f);
  return {{"House_Loop", tape}};
}

Layers PlayPond() {
  Band band(kPond);
  Tape tape = band.Empty();
  band.Pads(tape, 0.07f, 61);
  band.BassLine(tape, "1.......", 0.36f);
  // Each chord of kPond has four tones, so 4 is the lowest one an octave higher and the figure
  // climbs and returns.
  band.Broken(tape, PlayKalimba, "01234321", 0.24f, -0.3f, 66);
  band.Tune(tape, Flute, 0.24f, 0.2f);
  // Small waves against the dock.
  for (int wave = 0; wave < 10; ++wave) {
    tape.Add(wave * 4.0 + Random(-0.4f, 0.4f), Puff(250, 900, 0.9f, 0.6f), 0.035f,
             Random(-0.6f, 0.6f));
  }
  tape.Reverb(0.35f, 0.84f);
  return {{"Pond_Loop", tape}};
}

/// A quiet and a busy form of one loop, which can take each other's place at any moment.
Layers PlayLobby() {
  Band band(kLobby);
  Tape quiet = band.Empty();
  band.Pads(quiet, 0.08f, 62);
  band.Broken(quiet, PlayKalimba, "0.213.2.", 0.26f, -0.3f, 69);
  // Copied rather than played again, so that both forms share the very same random shifts in pads
  // and kalimba. The copy must come before the reverb, which differs between them.
  Tape busy = quiet;
  band.BassLine(busy, "1...5.3.", 0.5f);
  band.Tune(busy, PlayMarimba, 0.42f, 0.15f);
  band.Drum(busy, Shaker, "xxXxxxXx", 0.2f, 0.35f);
  quiet.Reverb(0.3f, 0.8f);
  busy.Reverb(0.2f, 0.8f);
  return {{"Adaptive01", quiet}, {"Adaptive02", busy}};
}

}  // namespace

// PlayMain and PlayLobby return several tapes of equal length; the others return one.
std::vector<Layers> ComposeMusic() {
  return {PlayMain(),  PlayAerobics(), PlayCooking(), PlayImpostor(),
          PlayHouse(), PlayPond(),     PlayLobby()};
}

}  // namespace sounds

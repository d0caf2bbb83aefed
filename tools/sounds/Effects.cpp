/*
 * Mixes short sound effects out of synthesized instruments and noise. Each effect is a function
 * that lays sounds on a Tape at times in seconds, with a gain and often a place between the two
 * sides; Run sets out series of notes for many of them, while Blow, Blender and Pet compute waves
 * sample by sample. kRecipes ties each function to a name, a loudness and a length. MakeEffects
 * plays every recipe on a tape of its own, adds reverb, trims it and returns the results in table
 * order.
 */
#include "Effects.h"

#include <array>
#include <cmath>
#include <string_view>

namespace sounds {

namespace {

/// A few notes one after the other.
void Run(Tape& tape, Sound (*play)(int, float), std::initializer_list<std::string_view> notes,
         double start, double step, float gain = 0.6f) {
  // Each note is struck a little harder than the one before: 0.7, 0.75, 0.8 and so on, until the
  // sixth reaches the cap of 0.95.
  float velocity = 0.7f;
  for (std::string_view note : notes) {
    tape.Add(start, play(Pitch(note), velocity), gain, 0.1f);
    start += step;
    velocity = std::min(velocity + 0.05f, 0.95f);
  }
}

void Button(Tape& tape) {
  tape.Add(0, Marimba(Pitch("G5"), 0.6f), 0.5f);
  tape.Add(0, WoodBlock(620, 0.7f), 0.4f);
}

void MenuOpen(Tape& tape) {
  tape.Add(0, Puff(500, 2500, 0.08f, 0.05f), 0.08f);
  Run(tape, Marimba, {"C5", "G5"}, 0.02, 0.075);
}

// The notes of MenuOpen in reverse order, so that closing falls where opening rises.
void MenuClose(Tape& tape) {
  tape.Add(0, Puff(400, 1800, 0.05f, 0.05f), 0.07f);
  Run(tape, Marimba, {"G5", "C5"}, 0, 0.075);
}

void CoinsReceived(Tape& tape) {
  tape.Add(0, WoodBlock(1500, 0.4f), 0.2f);
  Run(tape, Celesta, {"B5", "E6"}, 0, 0.07);
}

void CoinsSpent(Tape& tape) {
  Run(tape, Celesta, {"E6", "B5"}, 0, 0.07, 0.4f);
  tape.Add(0.1, Marimba(Pitch("E5"), 0.7f), 0.5f);
  tape.Add(0.1, WoodBlock(900, 0.5f), 0.3f);
}

void GemsReceived(Tape& tape) {
  Run(tape, Celesta, {"E5", "B5", "E6", "G#6", "B6"}, 0, 0.055, 0.5f);
}

void GemsSpent(Tape& tape) {
  Run(tape, Celesta, {"B6", "G#6", "E6"}, 0, 0.06, 0.45f);
  tape.Add(0.18, Kalimba(Pitch("E5"), 0.8f), 0.6f);
}

void ReputationReceived(Tape& tape) {
  Run(tape, Marimba, {"F4", "A4", "C5"}, 0, 0.03);
  Run(tape, Kalimba, {"F5", "A5"}, 0.14, 0.1);
}

void TicketReceived(Tape& tape) {
  tape.Add(0, Puff(1800, 6000, 0.03f, 0.02f), 0.2f, -0.2f);
  tape.Add(0.06, Puff(1800, 6000, 0.02f, 0.02f), 0.15f, 0.2f);
  Run(tape, Kalimba, {"A5", "D6"}, 0.06, 0.08);
}

void TicketSpent(Tape& tape) {
  // Seven clicks, 18 ms apart and growing from 0.4 to 0.7, end at 0.108, before the kalimba enters
  // at 0.13.
  for (int tooth = 0; tooth < 7; ++tooth) {
    tape.Add(tooth * 0.018, Snap(0.4f + 0.05f * static_cast<float>(tooth)), 0.35f);
  }
  Run(tape, Kalimba, {"D6", "A5"}, 0.13, 0.07, 0.5f);
}

void GuestArriving(Tape& tape) {
  // The dock's bell, and the boat's bow in the water.
  tape.Add(0, Celesta(Pitch("G5"), 0.9f), 0.5f, -0.1f);
  tape.Add(0, Kalimba(Pitch("G4"), 0.6f), 0.4f, -0.1f);
  tape.Add(0.28, Celesta(Pitch("G5"), 0.7f), 0.4f, 0.1f);
  tape.Add(0.05, Puff(300, 1200, 0.25f, 0.16f), 0.14f);
}

void NewGuest(Tape& tape) {
  Run(tape, Marimba, {"E5", "C5"}, 0, 0.22);
  Run(tape, Kalimba, {"E5", "C5"}, 0, 0.22, 0.35f);
  Run(tape, Marimba, {"G5"}, 0.42, 0.1, 0.4f);
}

void GarbagePoof(Tape& tape) {
  tape.Add(0, Puff(120, 900, 0.02f, 0.11f), 0.7f);
  tape.Add(0.03, Puff(800, 3000, 0.05f, 0.09f), 0.2f);
  tape.Add(0, Kick(0.6f), 0.4f);
  tape.Add(0.1, Marimba(Pitch("C6"), 0.4f), 0.2f);
}

/// A pea whistle, blown gently.
void Blow(Tape& tape, double start, float seconds, float hertz) {
  // The extra 0.05 seconds hold the fade, so it begins only once the full length asked for has
  // passed.
  Sound sound(static_cast<size_t>((seconds + 0.05f) * kRate));
  float phase = 0;
  for (size_t i = 0; i < sound.size(); ++i) {
    float t = static_cast<float>(i) / kRate;
    float pea = std::sin(2 * kPi * 27 * t);
    // The pitch wavers, so the phase is summed sample by sample; multiplying a changing pitch by t
    // would make the wave jump. At 1850 hertz the pea moves it between about 1785 and 1915.
    phase += hertz * (1 + 0.035f * pea) / kRate;
    // Rises over the first 20 ms and falls to zero over the last 50 ms, which keeps both ends free
    // of clicks.
    float swell = std::min(t / 0.02f, 1.0f) * std::min((seconds + 0.05f - t) / 0.05f, 1.0f);
    sound[i] = swell * (0.75f + 0.25f * pea) *
               (std::sin(2 * kPi * phase) + 0.1f * std::sin(4 * kPi * phase));
  }
  tape.Add(start, sound, 0.4f);
  tape.Add(start, Puff(2000, 5000, 0.02f, seconds / 3), 0.05f);
}

void Whistle(Tape& tape) {
  Blow(tape, 0, 0.42f, 1850);
}

void WhistleAerobics(Tape& tape) {
  // Each short blow lasts 0.1 + 0.05 = 0.15 seconds, so starts 0.17 apart leave 20 ms between
  // them.
  Blow(tape, 0, 0.1f, 1750);
  Blow(tape, 0.17, 0.1f, 1750);
  Blow(tape, 0.34, 0.3f, 1950);
}

void Maracas(Tape& tape) {
  tape.Add(0, Shaker(0.6f), 0.6f, -0.2f);
  tape.Add(0.09, Shaker(0.9f), 0.9f, 0.2f);
  tape.Add(0.09, WoodBlock(700, 0.3f), 0.1f);
}

void Roulette(Tape& tape) {
  // A wooden wheel running out.
  double step = 0.05;
  // The gaps grow by 6 percent each time, from 0.05 to about 0.19 seconds, which makes 25 clicks,
  // the last near 2.54. The comma matters: at moves on by the old step before step grows.
  for (double at = 0; at < 2.6; at += step, step *= 1.06) {
    tape.Add(at, WoodBlock(740 + Random(-30, 30), 0.7f), 0.5f, Random(-0.2f, 0.2f));
    tape.Add(at, Marimba(Pitch("C5"), 0.3f), 0.2f);
  }
}

void Win(Tape& tape) {
  Run(tape, Marimba, {"C5", "E5", "G5", "C6"}, 0, 0.1);
  // At 0.4 a fifth note of the marimba's run would fall; the three celesta notes, only 0.02 apart,
  // sound there as one chord with the shaker and the kick.
  Run(tape, Celesta, {"G5", "C6", "E6"}, 0.4, 0.02, 0.35f);
  tape.Add(0.4, Shaker(0.8f), 0.2f);
  tape.Add(0.4, Kick(0.7f), 0.4f);
}

void Fail(Tape& tape) {
  constexpr std::array<std::string_view, 4> kNotes{"G4", "F#4", "F4", "E4"};
  double at = 0;
  for (std::string_view note : kNotes) {
    // The comparison goes by the note's name, so the last name must not occur earlier in the list.
    // That note is held for 0.55 seconds instead of 0.14.
    bool last = note == kNotes.back();
    tape.Add(at, Clarinet(Pitch(note), 0.7f, last ? 0.55f : 0.14f), 0.35f);
    tape.Add(at, Pluck(Pitch(note) - 12, 0.7f, 0.5f), 0.4f);
    at += 0.19;
  }
}

void LevelUp(Tape& tape) {
  Run(tape, Marimba, {"C5", "F5", "A5", "C6"}, 0, 0.12);
  // The third note falls at 0.6 + 2 * 0.15 = 0.9, together with the kalimba chord, the last bass
  // note and the last shaker.
  Run(tape, Marimba, {"A5", "C6", "F6"}, 0.6, 0.15);
  Run(tape, Kalimba, {"F4", "A4", "C5", "F5"}, 0.9, 0.02, 0.4f);
  Run(tape, Celesta, {"C6", "F6", "A6", "C7"}, 1.0, 0.07, 0.3f);
  tape.Add(0, Bass(Pitch("F2"), 0.8f, 0.5f), 0.5f);
  tape.Add(0.48, Bass(Pitch("C2"), 0.8f, 0.4f), 0.5f);
  tape.Add(0.9, Bass(Pitch("F2"), 0.9f, 1), 0.5f);
  for (std::string_view note : {"A4", "C5", "F5"}) {
    tape.Add(0.7, Strings(Pitch(note), 0.8f, 0.9f), 0.1f);
  }
  for (double at : {0.0, 0.24, 0.48, 0.72, 0.9}) tape.Add(at, Shaker(0.7f), 0.12f, 0.3f);
}

void Splash(Tape& tape) {
  Run(tape, Kalimba, {"C5", "F5", "G5", "A5"}, 0, 0.16);
  Run(tape, Marimba, {"C6"}, 0.68, 0.1);
  for (std::string_view note : {"F4", "A4", "C5"}) {
    tape.Add(0.2, Strings(Pitch(note), 0.8f, 1.2f), 0.12f);
  }
  tape.Add(0.68, Bass(Pitch("F2"), 0.8f, 1), 0.4f);
}

void Blender(Tape& tape) {
  Sound motor(kRate * 6 / 10);
  float phase = 0;
  for (size_t i = 0; i < motor.size(); ++i) {
    float t = static_cast<float>(i) / kRate;
    // One curve shapes both pitch and loudness: it climbs for 0.15 seconds, stays at 1 until 0.4
    // and sinks to 0 at 0.6, taking the motor from 90 to 200 hertz and back.
    float speed = std::min(t / 0.15f, 1.0f) * std::min((0.6f - t) / 0.2f, 1.0f);
    phase += (90 + 110 * speed) / kRate;
    motor[i] = speed * (std::sin(2 * kPi * phase) + 0.4f * std::sin(4 * kPi * phase) +
                        0.25f * std::sin(6 * kPi * phase));
  }
  tape.Add(0, motor, 0.25f);
  tape.Add(0, Puff(300, 1500, 0.25f, 0.08f), 0.3f);
  for (double at : {0.1, 0.19, 0.31, 0.4}) tape.Add(at, WoodBlock(500, 0.4f), 0.15f);
}

void Typing(Tape& tape) {
  tape.Add(0, Marimba(Pitch("D6"), 0.35f), 0.5f);
}

void Fever(Tape& tape) {
  Run(tape, Marimba, {"F5", "A5", "C6", "F6", "C6", "F6", "A6", "C7"}, 0, 0.09);
  // The eight notes before take 8 * 0.09 = 0.72 seconds, so chord, bass and clap land on the beat
  // that follows them.
  Run(tape, Celesta, {"F6", "A6", "C7"}, 0.72, 0.03, 0.35f);
  for (int beat = 0; beat < 8; ++beat) {
    tape.Add(beat * 0.09, Shaker(beat % 2 ? 0.5f : 0.9f), 0.25f, beat % 2 ? 0.2f : -0.2f);
    if (beat % 2 == 0) tape.Add(beat * 0.09, Kick(0.7f), 0.4f);
  }
  tape.Add(0.72, Bass(Pitch("F2"), 0.9f, 0.7f), 0.5f);
  tape.Add(0.72, Clap(0.9f), 0.3f);
}

/// A hamster has something to say.
void Pet(Tape& tape) {
  double at = 0;
  for (float from : {1500.0f, 1900.0f}) {
    Sound squeak(kRate * 9 / 100);
    float phase = 0;
    for (size_t i = 0; i < squeak.size(); ++i) {
      // Here t runs from 0 to 1 over the squeak, not in seconds, so half a sine bends the first
      // pitch from 1500 up to 2025 and back, and also fades both ends.
      float t = static_cast<float>(i) / static_cast<float>(squeak.size());
      phase += from * (1 + 0.35f * std::sin(kPi * t)) / kRate;
      squeak[i] =
          std::sin(kPi * t) * (std::sin(2 * kPi * phase) + 0.2f * std::sin(4 * kPi * phase));
    }
    tape.Add(at, squeak, 0.4f);
    at += 0.11;
  }
}

/// Furniture is put down.
void Place(Tape& tape) {
  tape.Add(0, WoodBlock(240, 0.9f), 0.6f);
  tape.Add(0, Kick(0.5f), 0.5f);
  tape.Add(0.05, WoodBlock(310, 0.4f), 0.3f);
}

/// A soft bump on the nose.
void Hit(Tape& tape) {
  tape.Add(0, Kick(0.8f), 0.6f);
  tape.Add(0, WoodBlock(420, 0.6f), 0.3f);
  tape.Add(0.02, Marimba(Pitch("E4"), 0.6f), 0.4f);
}

struct Recipe {
  std::string_view name;
  float loudness;
  float longest;
  void (*play)(Tape&);
};

// A shutter that opens and closes, and the photo that slides out.
void Camera(Tape& tape) {
  tape.Add(0, Snap(0.9f));
  tape.Add(0.01, WoodBlock(1900, 0.5f));
  tape.Add(0.07, Snap(0.6f));
  tape.Add(0.075, WoodBlock(1400, 0.45f));
  tape.Add(0.16, Puff(900, 2600, 0.12f, 0.2f), 0.35f);
}

// The order here is the order of the effects returned. The array's size follows from its entries,
// so an effect is added with one line and no count to adjust.
constexpr std::array kRecipes{
    Recipe{"button_SFX", -3, 0.3f, Button},
    Recipe{"MENU_OPEN", -2, 0.5f, MenuOpen},
    Recipe{"MENU_CLOSE", -3, 0.5f, MenuClose},
    Recipe{"camera_SFX", -3, 0.7f, Camera},
    Recipe{"softCurrencyReceived_SFX", -3, 0.6f, CoinsReceived},
    Recipe{"softCurrencySpent_SFX", -1, 0.7f, CoinsSpent},
    Recipe{"Hard_Currency_Received_SFX", -1, 1, GemsReceived},
    Recipe{"Hard_Currency_Spent_SFX", -1, 0.9f, GemsSpent},
    Recipe{"Reputation_Received_SFX", -1, 1, ReputationReceived},
    Recipe{"adTicketReceived", -1, 0.8f, TicketReceived},
    Recipe{"adTicketSpent", -1, 0.8f, TicketSpent},
    Recipe{"Guest_Arriving_SFX", -3, 1.4f, GuestArriving},
    Recipe{"New_Guest_SFX", -1, 1.2f, NewGuest},
    Recipe{"garbagePoof_SFX", -1, 0.7f, GarbagePoof},
    Recipe{"Whistle_SFX", -3, 0.7f, Whistle},
    Recipe{"WhistleAerobics_SFX", -3, 1, WhistleAerobics},
    Recipe{"maracas1_SFX", -3, 0.4f, Maracas},
    Recipe{"Roulette_SFX", -2, 3, Roulette},
    Recipe{"Win_SFX", 0, 1.8f, Win},
    Recipe{"Fail_SFX", -1, 1.4f, Fail},
    Recipe{"Level_Up_JGL", 0, 3, LevelUp},
    Recipe{"Splash_JGL", 0, 2.6f, Splash},
    Recipe{"Blender_SFX", -3, 0.8f, Blender},
    Recipe{"Typing_SFX", -6, 0.12f, Typing},
    Recipe{"Fever_JGL", 0, 2, Fever},
    Recipe{"Hit_SFX", -4, 0.3f, Hit},
    Recipe{"Pet_SFX", -5, 0.4f, Pet},
    Recipe{"Place_SFX", -4, 0.3f, Place},
};

}  // namespace

std::vector<Effect> MakeEffects() {
  std::vector<Effect> effects;
  for (const Recipe& recipe : kRecipes) {
    Tape tape(5, false);
    recipe.play(tape);
    // Reverb comes first, so that the trim also acts on its tail.
    tape.Reverb(0.1f, 0.55f);
    tape.Trim(recipe.longest);
    effects.push_back({std::string(recipe.name), recipe.loudness, std::move(tape)});
  }
  return effects;
}

}  // namespace sounds

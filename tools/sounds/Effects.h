#pragma once

#include <string>
#include <vector>

#include "Synth.h"

namespace sounds {

struct Effect {
  std::string name;
  float loudness;  // in decibels against the others
  Tape tape;
};

std::vector<Effect> MakeEffects();

}  // namespace sounds

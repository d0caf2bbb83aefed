#pragma once

#include <string>
#include <string_view>
#include <vector>

// The short form of a play's lines:
//
//   Pip: Welcome!             Pip says it; a text of capitals (PIP_HELLO) is a key of the texts
//   Pip happy: PIP_HELLO      with the portrait "happy"
//   ? PIP_YES -> Bed          a choice that leads to the block "Bed"
//   -> Bed                    goes on there
//   = Bed                     here begins the block "Bed"
//   if Rich, if not Rich, if Coins >= 3 ... else ... end
//   wait 0.5
namespace flowkit::play {

// The JSON of the command that the line stands for; empty when it is none of these.
std::string LongForm(std::string_view line);

struct Speech {
  std::string character, portrait, text;
};
// "Pip happy: text"; without a speaker when there is no colon after one or two words.
Speech ReadSpeech(std::string_view line);

// The commands that speeches and choices become.
void SetSpeakers(std::string say, std::string menu);

}  // namespace flowkit::play

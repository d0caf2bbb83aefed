#pragma once

#include <string>

namespace inn {

// A one-shot of the folder "SFX". Silent without an audio manager.
void PlaySfx(const std::string& name);

}  // namespace inn

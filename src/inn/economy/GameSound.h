#pragma once

#include <string>

namespace inn {

// A one-shot of the folder "SFX". Ten coins at once sound like one. Silent without an audio
// manager.
void PlaySfx(const std::string& name);

}  // namespace inn

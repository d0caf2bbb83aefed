#pragma once

#include <string>

namespace engine {

// What the player owns is for their eyes: other users of the machine can't read it.

// With the folders on the way. True when it's there.
bool MakeFolder(const std::string& path);
// Makes an empty file, or closes the one that is there to others.
void MakePrivate(const std::string& path);

}  // namespace engine

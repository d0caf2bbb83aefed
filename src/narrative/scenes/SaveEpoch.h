#pragma once

namespace narrative {

// Another number after every save that took the place of the one before it. Whoever remembers what
// a save holds reads it anew then.
int SaveEpoch();

}  // namespace narrative

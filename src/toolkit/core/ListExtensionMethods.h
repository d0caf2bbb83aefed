#pragma once

#include <utility>

#include "engine/core/Random.h"

namespace toolkit {

template <class List>
void Swap(List& list, int itemA, int itemB) {
  std::swap(list[static_cast<size_t>(itemA)], list[static_cast<size_t>(itemB)]);
}

// Any order is equally likely. The first `keep` elements stay where they are.
template <class List>
void Shuffle(List& list, int keep = 0) {
  for (int last = static_cast<int>(list.size()) - 1; last > keep; --last) {
    Swap(list, engine::Random::Range(keep, last + 1), last);
  }
}

}  // namespace toolkit

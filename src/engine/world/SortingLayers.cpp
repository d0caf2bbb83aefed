/*
 * Translates between the names of sorting layers and their ids. An id is the name's place in the
 * settings' list, counted from "Default": in Back, Default, Front the ids are -1, 0 and 1. The
 * list is read anew on each call, so ids held elsewhere shift in meaning if it is reordered.
 */
#include "engine/world/SortingLayers.h"

#include <algorithm>

#include "engine/core/Layers.h"
#include "engine/core/Type.h"
#include "engine/platform/Log.h"

namespace engine {

namespace {

const std::string kDefault = "Default";

int IndexOf(std::string_view name) {
  const auto& names = Layers::Settings().sortingLayers;
  auto it = std::find(names.begin(), names.end(), name);
  return it == names.end() ? -1 : static_cast<int>(it - names.begin());
}

// If the list lacks "Default", its first layer counts as 0.
int DefaultIndex() {
  return std::max(0, IndexOf(kDefault));
}

}  // namespace

ENGINE_TYPE(SortingLayerId) {
  ENGINE_FIELDS(id);
  // Lets a layer be authored as plain text; an unknown name is reported as a failure.
  type.FromText([](void* record, std::string_view text) {
    return SortingLayers::Find(text, *static_cast<SortingLayerId*>(record));
  });
}

bool SortingLayers::Find(std::string_view name, SortingLayerId& layer) {
  int index = IndexOf(name);
  if (index < 0) return false;
  layer.id = index - DefaultIndex();
  return true;
}

int SortingLayers::Id(std::string_view name) {
  // Starts at 0, which `Find` leaves alone when it fails; that is how an unknown name becomes
  // "Default".
  SortingLayerId layer;
  if (!Find(name, layer)) Log::Warning("There is no sorting layer \"{}\"", name);
  return layer.id;
}

const std::string& SortingLayers::Name(int id) {
  const auto& names = Layers::Settings().sortingLayers;
  // A place before the list wraps to a huge number, so one comparison catches both ends: with
  // "Default" at 1, id -5 gives -4 and falls back to "Default".
  size_t index = static_cast<size_t>(id + DefaultIndex());
  return index < names.size() ? names[index] : kDefault;
}

}  // namespace engine

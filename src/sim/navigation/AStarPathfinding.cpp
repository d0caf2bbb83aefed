#include "sim/navigation/AStarPathfinding.h"

#include <algorithm>
#include <unordered_map>

#include "engine/core/GameRun.h"
#include "sim/navigation/Area.h"

namespace sim {

namespace {

struct Searches {
  uint64_t last = 0;
  // Guests walk the same few ways all day, and a hall that joins a thousand rooms is slow to
  // search.
  std::unordered_map<uint64_t, std::vector<engine::Ref<Area>>> known;
};

// Rounding may make a detour seem that much shorter than a straight way of the same length.
constexpr float kRounding = 0.001f;

uint64_t KeyOf(const Area* start, const Area* target) {
  return start->Id() << 32 | (target->Id() & 0xffffffff);
}

}  // namespace

float AStarPathfinding::GetDistance(const Area* a, const Area* b) {
  engine::Vec3 way = b->Owner()->Position() - a->Owner()->Position();
  float dx = std::abs(way.x), dy = std::abs(way.y);
  return std::min(dx, dy) * 1.4f + std::abs(dx - dy);
}

void AStarPathfinding::ForgetPaths() {
  engine::State<Searches>().known.clear();
}

std::vector<Area*> AStarPathfinding::FindPath(Area* start, Area* target) {
  if (!start || !target) return {};
  if (start == target) return {start};
  auto [entry, isNew] = engine::State<Searches>().known.try_emplace(KeyOf(start, target));
  if (isNew) {
    std::vector<Area*> path = Search(start, target);
    entry->second.assign(path.begin(), path.end());
  }
  return {entry->second.begin(), entry->second.end()};
}

std::vector<Area*> AStarPathfinding::Search(Area* start, Area* target) {
  // An area's note is of this search only when it bears its number.
  const uint64_t search = ++engine::State<Searches>().last;
  std::vector<Area*> open{start};
  start->_note = {.search = search};
  while (!open.empty()) {
    // Of equals the one found first.
    auto best = open.begin();
    for (auto it = open.begin() + 1; it != open.end(); ++it) {
      const Area::Note &a = (*it)->_note, &b = (*best)->_note;
      if (a.cost + a.estimate < b.cost + b.estimate) best = it;
    }
    Area* current = *best;
    open.erase(best);
    if (current == target) break;
    current->_note.isClosed = true;

    for (Area* next : current->_additionalConnectedAreas) {
      if (!next) continue;
      Area::Note& note = next->_note;
      bool isKnown = note.search == search;
      if (isKnown && note.isClosed) continue;
      float cost = current->_note.cost + GetDistance(current, next);
      if (isKnown && cost >= note.cost - kRounding) continue;
      note = {search, cost, isKnown ? note.estimate : GetDistance(next, target), current, false};
      if (!isKnown) open.push_back(next);
    }
  }

  if (target->_note.search != search) return {};
  std::vector<Area*> path;
  for (Area* area = target; area; area = area->_note.parent) path.push_back(area);
  std::reverse(path.begin(), path.end());
  return path;
}

}  // namespace sim

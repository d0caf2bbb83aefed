/*
 * Holds edited values of save variables aside until they are stored or dropped. Each variable,
 * known by its address, has at most one entry. Every operation that alters the list fires
 * `Changed`, even when nothing matched, so that views can redraw from it.
 */
#include "devtools/menu/PendingVariables.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "framework/save/SaveController.h"

namespace devtools {
namespace {
bool IsIn(const PendingVariables::Change& change, const std::string& collection) {
  return collection.empty() || change.variable->NameCollection() == collection;
}
}  // namespace

PendingVariables& PendingVariables::Current() {
  return engine::State<PendingVariables>();
}

void PendingVariables::Set(framework::VariableBase& variable, std::string value) {
  auto known = std::ranges::find(_changes, &variable, &Change::variable);
  if (known == _changes.end()) {
    _changes.push_back({&variable, std::move(value)});
  } else {
    known->value = std::move(value);
  }
  Changed.Invoke();
}

void PendingVariables::Drop(const framework::VariableBase& variable) {
  std::erase_if(_changes, [&](const Change& change) { return change.variable == &variable; });
  Changed.Invoke();
}

void PendingVariables::DropAll(const std::string& collection) {
  std::erase_if(_changes, [&](const Change& change) { return IsIn(change, collection); });
  Changed.Invoke();
}

// Writes the values first and removes them afterwards, since erasing inside the loop would break
// the iteration. `DropAll` uses the same test, so exactly what was stored goes, with one `Changed`
// for the lot.
void PendingVariables::StoreAll(const std::string& collection) {
  for (const Change& change : _changes) {
    if (!IsIn(change, collection)) continue;
    framework::SaveController::SetVariableValue(change.variable->IdVariable(), change.value);
  }
  DropAll(collection);
}

// Points into the vector, so the result holds only until the next change of the list.
const std::string* PendingVariables::Find(const framework::VariableBase& variable) const {
  auto known = std::ranges::find(_changes, &variable, &Change::variable);
  return known == _changes.end() ? nullptr : &known->value;
}

bool PendingVariables::Has(const std::string& collection) const {
  return std::ranges::any_of(_changes,
                             [&](const Change& change) { return IsIn(change, collection); });
}

}  // namespace devtools

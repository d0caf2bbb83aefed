/*
 * Works out how loud each group is from two decibel values, its own volume and a snapshot's
 * offset, multiplied by the gains of its parents. The constructor builds the tree and checks the
 * snapshots' group names, which `TransitionTo` relies on later. `TransitionTo` sets both ends of a
 * fade, `Update` moves the offsets along it, and `Gain` computes from the values of the moment.
 */
#include "engine/audio/AudioMixer.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/Math.h"

namespace engine {

constexpr float kMute = -80;

// -20 gives 0.1, while -80 gives exactly 0 instead of 0.0001.
float DecibelsToGain(float decibels) {
  return decibels > kMute ? std::pow(10.0f, decibels / 20) : 0.0f;
}

float AudioGroup::Gain() const {
  float gain = DecibelsToGain(_volume) * DecibelsToGain(_snapshot);
  return _parent ? gain * _parent->Gain() : gain;
}

AudioMixer::AudioMixer(const std::vector<Group>& groups, std::vector<Snapshot> snapshots)
    : _snapshots(std::move(snapshots)) {
  for (const Group& group : groups) {
    auto added = std::make_shared<AudioGroup>();
    added->_name = group.name;
    // Only groups already added are found, so a parent must come earlier in the list; this also
    // rules out rings, in which `Gain` would never end.
    added->_parent = FindGroup(group.parent);
    if (!group.parent.empty() && !added->_parent) {
      throw std::invalid_argument("mixer group " + group.name + " has no parent " + group.parent);
    }
    _groups.push_back(std::move(added));
  }
  for (const Snapshot& snapshot : _snapshots) {
    for (const auto& [group, decibels] : snapshot.decibels) {
      if (!FindGroup(group)) {
        throw std::invalid_argument("mixer snapshot " + snapshot.name + " has no group " + group);
      }
    }
  }
}

std::shared_ptr<AudioGroup> AudioMixer::FindGroup(std::string_view name) const {
  auto found = std::ranges::find(_groups, name, [](const auto& group) { return group->Name(); });
  return found == _groups.end() ? nullptr : *found;
}

bool AudioMixer::SetFloat(std::string_view parameter, float decibels) {
  auto group = FindGroup(parameter);
  if (group) group->_volume = decibels;
  return group != nullptr;
}

std::optional<float> AudioMixer::GetFloat(std::string_view parameter) const {
  auto group = FindGroup(parameter);
  return group ? std::optional(group->_volume) : std::nullopt;
}

bool AudioMixer::TransitionTo(std::string_view name, float seconds) {
  auto snapshot = std::ranges::find(_snapshots, name, &Snapshot::name);
  if (snapshot == _snapshots.end()) return false;
  for (const auto& group : _groups) {
    // Starting from the present offset keeps a fade that interrupts another from jumping.
    group->_snapshotFrom = group->_snapshot;
    group->_snapshotTo = 0;
  }
  for (const auto& [group, decibels] : snapshot->decibels) {
    // Can't be null, since the constructor has looked up each of these names.
    FindGroup(group)->_snapshotTo = decibels;
  }
  _transitionTime = 0;
  _transitionLength = std::max(seconds, 0.0f);
  Update(0);
  return true;
}

void AudioMixer::Update(float seconds) {
  _transitionTime = std::min(_transitionTime + seconds, _transitionLength);
  // A length of zero counts as done, which avoids 0/0 and lets `TransitionTo` apply a snapshot at
  // once.
  float done = _transitionLength > 0 ? _transitionTime / _transitionLength : 1;
  for (const auto& group : _groups) {
    group->_snapshot = Lerp(group->_snapshotFrom, group->_snapshotTo, done);
  }
}

}  // namespace engine

#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// 0 at -80 dB and below.
float DecibelsToGain(float decibels);

/// A named output of voices; its gain counts in every group below it.
class AudioGroup {
 public:
  const std::string& Name() const { return _name; }
  /// The product of this group's and its parents' gains.
  float Gain() const;

 private:
  friend class AudioMixer;

  std::string _name;
  std::shared_ptr<const AudioGroup> _parent;
  float _volume = 0;
  float _snapshot = 0;
  float _snapshotFrom = 0;
  float _snapshotTo = 0;
};

/// A tree of groups. Each group exposes its volume as a float parameter of its own name, in
/// decibels. Snapshots add to these volumes, so a player's setting outlives any snapshot.
class AudioMixer {
 public:
  struct Group {
    std::string name;
    std::string parent;  // an earlier group, or empty
  };
  struct Snapshot {
    std::string name;
    std::vector<std::pair<std::string, float>> decibels;  // by group; the others get 0
  };

  /// Throws std::invalid_argument when a parent or a snapshot's group is not among the groups.
  explicit AudioMixer(const std::vector<Group>& groups, std::vector<Snapshot> snapshots = {});

  const std::vector<std::shared_ptr<AudioGroup>>& Groups() const { return _groups; }
  /// None when there is no group of that name.
  std::shared_ptr<AudioGroup> FindGroup(std::string_view name) const;

  /// False when no parameter has that name.
  bool SetFloat(std::string_view parameter, float decibels);
  std::optional<float> GetFloat(std::string_view parameter) const;

  /// Moves to the snapshot over `seconds`, from wherever the mixer is. False when it has none of
  /// that name.
  bool TransitionTo(std::string_view snapshot, float seconds);
  /// To be called once a frame with the unscaled time passed.
  void Update(float seconds);

 private:
  std::vector<std::shared_ptr<AudioGroup>> _groups;
  std::vector<Snapshot> _snapshots;
  float _transitionTime = 0;
  float _transitionLength = 0;
};

}  // namespace engine

/*
 * Counts how often the save's contents were replaced, by loading or by restoring a backup.
 */
#include "narrative/scenes/SaveEpoch.h"

#include "engine/core/GameRun.h"
#include "framework/save/SaveManager.h"

namespace narrative {

namespace {

struct Epoch : engine::Tracked {
  Epoch() {
    framework::SaveManager::OnDeserializeSave().Add(this, &Epoch::Next);
    framework::SaveManager::OnSaveRestoreBackUp().Add(this, &Epoch::Next);
  }
  void Next() { ++number; }
  // Starts at 1, so a reader that remembers 0 reads at first use.
  int number = 1;
};

}  // namespace

int SaveEpoch() {
  return engine::State<Epoch>().number;
}

}  // namespace narrative

#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/platform/DateTime.h"
#include "narrative/scenes/NSceneController.h"

namespace narrative {

// Shows one narrative scene at a time, over the inn. Activities that are asked for are forced into
// the scene; the camera turns to the first of them.
struct NSceneManager {
  static constexpr float kFadeInSeconds = 0.4f, kFadeOutSeconds = 0.5f;

  // Learns the scenes of the database.
  static void Initialize();
  // The templates of their controllers, by the scenes' ids.
  static const std::map<int, engine::Ref<NSceneController>>& Scenes();
  // None while the player is in the inn.
  static NSceneController* CurrentScene();

  static void ChangeToScene(int id, const ActivityIds& activities = {});
  static void ChangeToSceneWithoutTransition(int id, const ActivityIds& activities,
                                             bool focusActivity);
  static void ReloadCurrentScene(const ActivityIds& activities = {});
  static void ReloadCurrentSceneWithoutTransition(const ActivityIds& activities,
                                                  bool focusActivity);
  // Back to the inn.
  static void LeaveCurrentScene();

  static std::map<int, NSceneData*> GetUnlockedScenes();
  static std::map<int, NSceneController*> GetSameRegionScenes(RegionType region);
  // Of the current scene's region; none without one.
  static std::map<int, NSceneController*> GetSameRegionScenes();

  // Of the scenes that the player may see; 1 before the first.
  static int LastLoadedSceneId();
  static void SetLastLoadedSceneId(int id);
  static engine::DateTime LastSceneShuffleDate();
  static void SetLastSceneShuffleDate(engine::DateTime date);
  // Up to the full hour after that date.
  static engine::TimeSpan LeftTimeForSceneShuffle();
  static engine::DateTime LastLoadedSceneDate();
  // One of the scene's objects has asked for it.
  static bool SceneObjectLockingAutomaticDiaries();

  // With the scene's id and what is forced into it, which listeners may change.
  static engine::Event<int, ActivityIds&>& OnSceneLoadStart();
  static engine::Event<NSceneController*, const ActivityIds&>& OnSceneLoadEnd();
  // Another scene took the place of one, behind the fade.
  static engine::Event<>& OnSceneIsReady();
  // The player is back in the inn.
  static engine::Event<>& OnSceneLeft();
};

}  // namespace narrative

/*
 * Builds a small scene database as JSON assets in the game's folder and runs the scene's activity
 * filter over it. Author writes five files that refer to one another by asset path, from the
 * activities up to the database that lists the scene. A test calls it first, since Scene, Rules
 * and Select look up by id what those files define.
 */
#pragma once

#include <string>
#include <vector>

#include "narrative/DialogueGame.h"
#include "narrative/scenes/NActivityDatabase.h"
#include "narrative/scenes/NSceneManager.h"
#include "narrative/scenes/SceneRuntime.h"

namespace narrative {

// A narrative scene with activities of the test's own, in which the clock stands at noon of a
// Thursday.
class SceneGame : public DialogueGame {
 protected:
  using Runtime = NSceneController::RuntimeData;
  static constexpr int kScene = 3;

  SceneGame() { SetTime({2026, 1, 1, 12}); }
  void SetTime(engine::DateTime time) { platform->Manual()->SetUtcNow(time); }

  // Each entry is `"Name": {fields}`; they are characters, there at every hour, and get the ids
  // 3001, 3002 and so on.
  void Author(const std::vector<std::string>& entries, const std::string& scene = "") {
    std::string data, templates, paths;
    // With no scene text, the entry `"Dance": {"x": 2}` in first place becomes `"Dance":
    // {"localId": 1, "activityControllerPrefabPathInResources": "Three/Dance", "x": 2}`. The
    // entry's own closing brace ends the object.
    for (size_t i = 0; i < entries.size(); ++i) {
      // An entry has to begin with its quote, as the name is taken from the second character up to
      // the next quote.
      std::string name = entries[i].substr(1, entries[i].find('"', 1) - 1);
      std::string comma = i ? ", " : "";
      size_t fields = entries[i].find('{') + 1;
      // For `"Dance": {}` the first character after the brace that is no space is the closing
      // brace itself. The comma is then left out, as JSON allows none before a brace.
      bool isEmpty = entries[i].find_first_not_of(' ', fields) == entries[i].rfind('}');
      data += comma + "\"" + name + R"(": {"localId": )" + std::to_string(i + 1) +
              R"(, "activityControllerPrefabPathInResources": "Three/)" + name + "\"" +
              (isEmpty ? "" : ", ") + entries[i].substr(fields);
      templates += comma + "\"" + name +
                   R"(": {"NActivityController": {"data": "ActivityDatabase/Three/)" + name +
                   R"("}})";
      paths += comma + "\"ActivityDatabase/Three/" + name + "\"";
    }
    Write("data/ActivityDatabase/Three",
          R"({"$each": {"$type": "NCharacterActivityData",
                        "exclusions": {"timeInterval": [{"executionRange": [0, 23]}]}},
              "$assets": {)" +
              data + "}}");
    Write("templates/Three", R"({"$assets": {)" + templates + "}}");
    Write("templates/ThreeController",
          R"({"NSceneController": {"sceneData": "ActivityDatabase/ThreeScene"}})");
    // The record of the game's own scene serves.
    Write("data/ActivityDatabase/ThreeScene",
          R"({"$type": "NBasicSceneData", "id": 3, "sceneController": "ThreeController",
              "runtimeData": {"guid": "cc4fa499-0a19-59d8-9698-01b99439206c"}, "activities": [)" +
              paths + "]" + (scene.empty() ? "" : ", " + scene) + "}");
    Write("data/ActivityDatabase/ActivityDatabase",
          R"({"$type": "NActivityDatabase", "scenes": ["ActivityDatabase/ThreeScene"]})");
  }
  // The stream is a temporary that closes at the end of the statement, so the file is complete
  // when Write returns. A stream makes no directories, so the folder has to be there already.
  void Write(const std::string& path, const std::string& text) {
    std::ofstream(folder.path + "/assets/" + path + ".json") << text;
  }

  static NSceneData& Scene() { return *NActivityDatabase::GetSceneById(kScene); }
  // Hands out a reference, so a test can change the rules in place before it calls Select.
  static NNarrativeActivityExclusions& Rules(int activity) {
    return NActivityDatabase::GetActivityById(activity)->Exclusions();
  }
  template <class List>
  static std::vector<std::string> Names(const List& activities) {
    std::vector<std::string> names;
    for (const NActivityData* activity : activities) names.push_back(activity->Name());
    return names;
  }
  // Initializes the runtime data before each filtering and gives the names in the filter's order.
  std::vector<std::string> Select(const ActivityIds& forced = {}, bool onlyForced = false) {
    Runtime::Initialize();
    return Names(NActivitiesFilter(Scene(), forced, true).AutomaticFilter(onlyForced));
  }
};

}  // namespace narrative

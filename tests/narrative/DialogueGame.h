/*
 * Gives each test its own copy of the game's data and templates, so that plays can be written to
 * disk as JSON and loaded like any other asset. Play writes a flowchart, instantiates it and runs
 * its first block for a tenth of a second; Wait and TapAnywhere then move it on, and Shown reads
 * what the player would see. The asset root is global, so it is swapped on construction and put
 * back on destruction.
 */
#pragma once

#include <filesystem>
#include <fstream>

#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "engine/world/Camera.h"
#include "flowkit/MenuDialog.h"
#include "framework/InterfaceGame.h"
#include "narrative/dialogue/NarrativeAssets.h"

namespace narrative {

using engine::LogLevel;
using engine::SceneObject;
using flowkit::Flowchart;

// A test that writes plays as their authors do, on the game's own dialogs.
class DialogueGame : public framework::InterfaceGame {
 protected:
  DialogueGame() : _rootBefore(engine::Assets::Root()) {
    std::filesystem::create_directory(folder.path + "/assets");
    for (const char* part : {"data", "templates"}) {
      std::filesystem::copy(_rootBefore + "/" + part, folder.path + "/assets/" + part,
                            std::filesystem::copy_options::recursive);
    }
    // Sounds are linked, not copied, so a test must not write into that folder.
    std::filesystem::create_directory_symlink(_rootBefore + "/sounds",
                                              folder.path + "/assets/sounds");
    engine::Assets::SetRoot(folder.path + "/assets");
    auto* camera = (new SceneObject("Camera"))->Add<engine::Camera>();
    camera->Owner()->SetPosition({0, 0, -10});
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(10);
  }
  // Runs before the base class is taken down, so the root doesn't point into the test's folder any
  // longer than needed.
  ~DialogueGame() override { engine::Assets::SetRoot(_rootBefore); }

  // `lines` are the play's JSON list without its brackets.
  Flowchart* Play(const std::string& lines, const std::string& variables = "") {
    // Numbered from 1, so the first play of a test is templates/Play1.json, the name that its
    // errors carry.
    std::string name = "Play" + std::to_string(++_plays);
    std::ofstream(folder.path + "/assets/templates/" + name + ".json")
        << "{\"TovraFlowchart\": {\"play\": [" << lines << "], \"variables\": [" << variables
        << "]}}";
    auto* play = engine::Instantiate(engine::Assets::Load<Flowchart>(name));
    play->Blocks().front()->Execute();
    InterfaceGame::Play(0.1);
    return play;
  }
  void Wait(double seconds) { InterfaceGame::Play(seconds); }
  // What stands in the dialog now, as far as it is written.
  static std::string Shown() {
    auto* dialog = engine::FindFirst<flowkit::SayDialog>();
    if (!dialog) return "";
    int count = dialog->StoryText()->visibleCharacters;
    const std::string& text = dialog->StoryText()->Text();
    // A negative count means that the whole text is visible.
    return count < 0 ? text : text.substr(0, static_cast<size_t>(count));
  }
  void TapAnywhere() {
    engine::Pointer::Tap({400, 700});
    Wait(0.1);
  }

 private:
  std::string _rootBefore;
  int _plays = 0;
};

}  // namespace narrative

/*
 * Declares the flowchart commands, and two components, through which a dialogue acts on the rest
 * of the game. A command's described fields hold its settings, and in some cases the variables
 * that take its results. OnEnter reads them when the flow arrives and has to let the flow go on,
 * at once or later, while GetSummary only puts the settings into words. AdAvailability and ShowAd
 * share one enum, so a dialogue can ask first and show afterwards. The flow does not enter the two
 * components at the end; their public methods are there to be called from outside.
 */
#pragma once

#include <string>
#include <vector>

#include "flowkit/FlowCommands.h"
#include "flowkit/SayCommands.h"

// Bridges from a dialogue to the rest of the game.
namespace narrative {

class TovraDebugLog final : public flowkit::DebugLog {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;

 private:
  ENGINE_DESCRIBED(TovraDebugLog);
  std::string _logMessage;
};

// Supplies only the text, the speakers and their dialogs; running the conversation is left to the
// base class.
class TovraConversation final : public flowkit::Conversation {
 public:
  std::string GetSummary() const override { return "\"" + Script() + "\""; }

 protected:
  std::string Script() const override;
  flowkit::Character* FindCharacter(const std::string& name) const override;
  // Takes null as well, and then gives the dialog that all share.
  flowkit::SayDialog* FindDialog(flowkit::Character* character) const override;

 private:
  ENGINE_DESCRIBED(TovraConversation);
  std::string conversationsTexts;
};

class TovraSetLanguage final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override { return engine::ToText(_languageCode); }

 private:
  ENGINE_DESCRIBED(TovraSetLanguage);
  // Passed on to SelectLanguage as it is, without a range check here.
  int _languageCode = 0;
};

// Names variables; the save stores them by itself.
class TovraSavePersistetData final : public flowkit::Command {
 public:
  std::string GetSummary() const override;

 private:
  ENGINE_DESCRIBED(TovraSavePersistetData);
  // The summary looks up a name in the save only when it is the sole one; for several it gives
  // their number.
  std::vector<std::string> variables;
};

class TovraStopBlockAndResetActiveDialog final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override { return blockName; }

 private:
  ENGINE_DESCRIBED(TovraStopBlockAndResetActiveDialog);
  engine::Ref<flowkit::Flowchart> flowchart;  // none: its own
  // Left empty, the command stops nothing and resets no dialog.
  std::string blockName;
  // Whose dialog is reset; empty means the shared one.
  std::string character;
};

// A named value for an event; an entry with an empty name is not sent. A further value type needs
// its own type description in the source, as string, int and float have.
template <class T>
struct NamedData {
  std::string name;
  flowkit::Data<T> value;
};

class SendFirebaseAnalitics final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;

 private:
  ENGINE_DESCRIBED(SendFirebaseAnalitics);
  // Holds a value or the variable that will supply it; the summary shows the variable's name while
  // the value is empty.
  flowkit::StringData eventName;
  std::vector<NamedData<std::string>> stringParameters;
  std::vector<NamedData<int>> intParameters;
  std::vector<NamedData<float>> floatParameters;
};

class SendVantorAnalitic final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;

 private:
  ENGINE_DESCRIBED(SendVantorAnalitic);
  flowkit::StringData eventName;
};

// Of a service that the game no longer tells anything.
class SendAdjustAnalitics final : public flowkit::Command {
 public:
  std::string GetSummary() const override;

 private:
  ENGINE_DESCRIBED(SendAdjustAnalitics);
  flowkit::StringData eventName, eventGoogleID, eventAppleID;
  std::vector<NamedData<std::string>> partnerParameters;
};

// The summaries print these names. A new kind also needs a place in the ENGINE_ENUM list and a
// branch in ShowAd, which otherwise just goes on.
enum class DialogueAd { Interstitial, Offerwall, Video };

class AdAvailability final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override { return engine::EnumName(AdMode) + " Availability"; }

 private:
  ENGINE_DESCRIBED(AdAvailability);
  DialogueAd AdMode = DialogueAd::Interstitial;
  // A result: OnEnter writes the answer to the flowchart here.
  flowkit::BooleanData availability;
};

// Goes on once the ad is over, or at once when there is none to show.
class ShowAd final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;

 private:
  ENGINE_DESCRIBED(ShowAd);
  std::string Placement() const;
  // Goes on once the player has closed it.
  engine::Routine SeeOfferwall();

  DialogueAd AdMode = DialogueAd::Interstitial;
  // When true, the name comes from the activity's controller and inPlacementName is not read.
  bool placementNameAuto = false;
  flowkit::StringData inPlacementName;
  // Results, cleared on each entry. Completed tells whether a video was seen or an interstitial
  // shown; after an offerwall it stays false.
  flowkit::BooleanData Completed;
  flowkit::StringData PlacementNameReturn, RewardNameReturn;
  flowkit::IntegerData RewardReturn;

  // Set by the service's callback and polled by SeeOfferwall, so it has to outlive OnEnter.
  bool _hasOfferwallAnswered = false;
};

class BlockCamera final : public flowkit::Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(BlockCamera);
  bool blockCamera = false;
};

// For bound events: shows and hides an object, with sounds.
class EnableDisableSceneNode final : public engine::Component {
 public:
  void EnableGO() { SetShown(true); }
  void DisableGO() { SetShown(false); }
  void EnterSound() { Play(openSFX); }
  void ExitSound() { Play(closeSFX); }

 private:
  ENGINE_DESCRIBED(EnableDisableSceneNode);
  void SetShown(bool shown);
  static void Play(const std::string& sound);
  engine::Ref<engine::SceneObject> objectToChange;
  // An empty name means no sound.
  std::string openSFX, closeSFX;
};

// Raises one of its events by number.
class VantorEventSummoner final : public engine::Component {
 public:
  void RaiseEventWithIndex(int index);

 private:
  ENGINE_DESCRIBED(VantorEventSummoner);
  // Callers know an event only by its place, so inserting or reordering entries changes which one
  // a number raises.
  std::vector<engine::BoundEvent<>> events;
};

}  // namespace narrative

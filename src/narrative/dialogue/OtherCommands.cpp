/*
 * Carries a dialogue's commands out to logging, language, analytics, ads, the camera and sound.
 * Each OnEnter does its work and then lets the flowchart go on, through Continue() at once or, for
 * an ad, through a continuation called when the ad is done. Where a service such as the ads or the
 * camera drag is absent, the command skips its work and still goes on. The summaries only describe
 * a command as text. The type descriptions at the end list the fields and methods that the engine
 * is to know by name.
 */
#include "narrative/dialogue/OtherCommands.h"

#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"
#include "framework/texts/Localization.h"
#include "framework/tools/Tovra.h"
#include "monetisation/ToolAdsManager.h"
#include "narrative/dialogue/NarrativeAssets.h"
#include "narrative/dialogue/SubstituteText.h"
#include "narrative/dialogue/TovraFlowchart.h"
#include "online/TNAnalyticsAdapter.h"
#include "services/CCPA.h"
#include "services/OfferwallService.h"
#include "toolkit/audio/ToolAudioManager.h"
#include "toolkit/camera/CameraDrag.h"

namespace narrative {

using framework::Tovra;
using online::TNAnalyticsAdapter;

// --- Words --------------------------------------------------------------------------------------

void TovraDebugLog::OnEnter() {
  // Variables are filled in on entry, so the log shows their values at this point of the dialogue.
  std::string message = SubstituteText::SubstituteVariables(_logMessage, GetFlowchart());
  engine::LogLevel level = logType == DebugLogType::Error     ? engine::LogLevel::Error
                           : logType == DebugLogType::Warning ? engine::LogLevel::Warning
                                                              : engine::LogLevel::Info;
  engine::Log::Write(level, message);
  Continue();
}

std::string TovraDebugLog::GetSummary() const {
  // Info reads as "Log", as in Log : "Hello"; the other kinds go by their enum name.
  std::string kind = logType == DebugLogType::Info ? "Log" : engine::EnumName(logType);
  return kind + " : \"" + SubstituteText::SubstituteVariables(_logMessage, GetFlowchart()) + "\"";
}

std::string TovraConversation::Script() const {
  // The summary uses this text too, so it shows the variables' present values and not their names.
  return SubstituteText::SubstituteVariables(conversationsTexts, GetFlowchart());
}

flowkit::Character* TovraConversation::FindCharacter(const std::string& name) const {
  // A line may have no speaker. Asking for an empty name would also leave an empty entry in the
  // live characters.
  return name.empty() ? nullptr : NarrativeAssets::GetCharacter(name);
}

// The character's own dialog, or the one that all share.
static flowkit::SayDialog* DialogOf(const flowkit::Character* character) {
  // Only the name of the character's dialog is used; the live copy comes from GetSayDialogue,
  // which makes a default one if no template bears that name.
  auto* own = character ? character->SetSayDialog() : nullptr;
  return NarrativeAssets::GetSayDialogue(own ? own->Name() : NarrativeAssets::kDefaultSay);
}

flowkit::SayDialog* TovraConversation::FindDialog(flowkit::Character* character) const {
  return DialogOf(character);
}

void TovraSetLanguage::OnEnter() {
  // Without a Localization instance the language stays as it is, and the dialogue goes on.
  if (auto* texts = framework::Localization::Instance()) texts->SelectLanguage(_languageCode);
  Continue();
}

std::string TovraSavePersistetData::GetSummary() const {
  // Three names give "3 variables", a single one its full path in the save, or the bare name if
  // the save does not know it, and none an empty text.
  if (variables.size() > 1) return engine::ToText(variables.size()) + " variables";
  if (variables.empty()) return "";
  auto* saved = framework::SaveManager::GetPersistentVariableBase(variables.front());
  return saved ? saved->FullPath() : variables.front();
}

void TovraStopBlockAndResetActiveDialog::OnEnter() {
  flowkit::Flowchart* target = flowchart ? flowchart.Get() : GetFlowchart();
  // An empty or unknown block name leaves nothing to stop, and then the dialog is not touched
  // either.
  flowkit::Block* block = blockName.empty() ? nullptr : target->FindBlock(blockName);
  // The reset depends on the block still running. Characters can share a dialog, so resetting it
  // for a block that has already ended could cut off what another block is writing.
  if (block && block->IsExecuting()) {
    block->Stop();
    // Without a character, or with one that is not found, the shared dialog is reset.
    auto* speaks = character.empty() ? nullptr : NarrativeAssets::GetCharacter(character);
    auto* dialog = DialogOf(speaks);
    if (dialog && dialog->GetWriter()) dialog->GetWriter()->Reset();
  }
  Continue();
}

// --- Analytics ----------------------------------------------------------------------------------

// The variable stands for a value that is yet to come.
static std::string NameOf(const flowkit::StringData& event) {
  // Serves the summaries only; the events themselves are sent with the value that Get finds in the
  // flowchart.
  return event.value.empty() ? event.variable : event.value;
}

void SendFirebaseAnalitics::OnEnter() {
  TNAnalyticsAdapter::Parameters parameters;
  // One generic lambda serves the three lists, whose value types differ. Each value is read from
  // the flowchart at this moment, and an entry without a name is not sent.
  auto add = [&](const auto& list, auto&& convert) {
    for (const auto& each : list) {
      if (!each.name.empty()) {
        parameters.emplace_back(each.name, convert(each.value.Get(GetFlowchart())));
      }
    }
  };
  add(stringParameters, [](const std::string& value) { return value; });
  add(intParameters, [](int value) { return value; });
  // Floats go out as text, while ints are handed over as they are.
  add(floatParameters, [](float value) { return engine::ToText(value); });
  TNAnalyticsAdapter::SendEvent(eventName.Get(GetFlowchart()), std::move(parameters));
  Continue();
}

std::string SendFirebaseAnalitics::GetSummary() const {
  return NameOf(eventName);
}

void SendVantorAnalitic::OnEnter() {
  // Uses the same adapter as SendFirebaseAnalitics, but sends the name without parameters.
  TNAnalyticsAdapter::SendEvent(eventName.Get(GetFlowchart()));
  Continue();
}

std::string SendVantorAnalitic::GetSummary() const {
  return NameOf(eventName);
}

std::string SendAdjustAnalitics::GetSummary() const {
  return NameOf(eventName);
}

// --- Ads ----------------------------------------------------------------------------------------

void AdAvailability::OnEnter() {
  auto* ads = Tovra::Ads();
  // Only Video and Interstitial can come out true. Offerwall, or a game without ads, sets false.
  bool isThere = ads && ((AdMode == DialogueAd::Video && ads->IsAdAvaible()) ||
                         (AdMode == DialogueAd::Interstitial && ads->IsInterstitialAvaible()));
  availability.Set(GetFlowchart(), isThere);
  Continue();
}

std::string ShowAd::Placement() const {
  // A fixed name is read from the flowchart; an automatic one is worked out below, and
  // inPlacementName is then ignored.
  if (!placementNameAuto) return inPlacementName.Get(GetFlowchart());
  // Named for the activity that the dialogue belongs to.
  auto* flowchart = dynamic_cast<const TovraFlowchart*>(GetFlowchart());
  // Goes up one level only: a flowchart with a parent takes the name from the parent's controller,
  // not from its own.
  if (flowchart && flowchart->ParentFlowchart()) flowchart = flowchart->ParentFlowchart();
  // The name is empty if the flowchart is of another type or its controller is no IPlacementOwner.
  auto* owner = flowchart ? dynamic_cast<IPlacementOwner*>(flowchart->OwnerController()) : nullptr;
  return owner ? owner->PlacementName() : "";
}

void ShowAd::OnEnter() {
  flowkit::Flowchart* flowchart = GetFlowchart();
  // Read before the results are cleared, since inPlacementName and PlacementNameReturn may be tied
  // to the same variable.
  std::string placement = Placement();
  // Cleared on every entry, so a dialogue that gets no ad finds false, 0 and empty names instead
  // of the results of an earlier one.
  PlacementNameReturn.Set(flowchart, "");
  RewardNameReturn.Set(flowchart, "");
  RewardReturn.Set(flowchart, 0);
  Completed.Set(flowchart, false);

  auto* ads = Tovra::Ads();
  // Every path has to lead to a continuation in the end, or the dialogue stays at this command.
  auto goOn = Continuation();
  if (ads && AdMode == DialogueAd::Video && ads->IsAdAvaible()) {
    ads->ShowVideoAd(
        {this,
         [this, flowchart, goOn](const monetisation::PlacementReward& reward, bool seen) {
           // The results are written before goOn, because the commands that follow may read them
           // at once.
           Completed.Set(flowchart, seen);
           if (!reward.PlacementName.empty()) {
             PlacementNameReturn.Set(flowchart, reward.PlacementName);
           }
           RewardNameReturn.Set(flowchart, reward.Type);
           // The result is a whole number, so the cast drops any fraction of the amount.
           RewardReturn.Set(flowchart, static_cast<int>(reward.Amount));
           engine::Log::Info("Video Reward Placement: {} Reward: {} Amount: {}",
                             reward.PlacementName, reward.Type, reward.Amount);
           goOn();
         }},
        placement);
  } else if (ads && AdMode == DialogueAd::Interstitial && ads->IsInterstitialAvaible()) {
    // An interstitial reports only whether it was shown; the reward results keep their cleared
    // values.
    ads->ShowInterstitial({this,
                           [this, flowchart, goOn](bool shown) {
                             Completed.Set(flowchart, shown);
                             engine::Log::Info("Interstitial completed: {}", shown);
                             goOn();
                           }},
                          placement);
  } else if (ads && AdMode == DialogueAd::Offerwall && !services::CCPA::isMinor()) {
    // Cleared before the call, because an answer might arrive while ShowOfferwall is still
    // running; clearing it afterwards would lose that answer and cost the full wait. Minors do not
    // get here: for them the dialogue goes on at once.
    _hasOfferwallAnswered = false;
    ads->ShowOfferwall({this, [this] { _hasOfferwallAnswered = true; }});
    StartRoutine(SeeOfferwall());
  } else {
    // No ad is ready, the service is absent or the player may not see the offerwall.
    goOn();
  }
}

// Waits twice: first for an answer or the end of patience, then until the wall is closed. Entered
// at second 100 without an answer, it goes on at 105 if no wall is open. If the answer comes at
// 101 and the wall stays open until 130, it goes on at 130.
engine::Routine ShowAd::SeeOfferwall() {
  // The sponsors say nothing when they have nothing to offer.
  constexpr double kPatience = 5;
  auto goOn = Continuation();
  double patienceEnds = engine::Time::SinceStartup() + kPatience;
  co_await engine::Until([this, patienceEnds] {
    return _hasOfferwallAnswered || engine::Time::SinceStartup() >= patienceEnds;
  });
  // Passes immediately when no wall has opened.
  co_await engine::Until([] { return !engine::State<services::OfferwallService>().IsOpen(); });
  goOn();
}

std::string ShowAd::GetSummary() const {
  // The placement is shown for videos only, though interstitials are given one too.
  return engine::EnumName(AdMode) +
         (AdMode == DialogueAd::Video ? " \"" + Placement() + "\"" : std::string());
}

// --- The scene ----------------------------------------------------------------------------------

void BlockCamera::OnEnter() {
  if (auto* drag = Tovra::CameraDrag()) {
    using Direction = toolkit::CameraDrag::DragDirection;
    // Unblocking allows every direction, whatever was allowed before the block.
    drag->SetDraggableDirection(blockCamera ? Direction::None : Direction::All);
  }
  Continue();
}

void EnableDisableSceneNode::SetShown(bool shown) {
  // An unset object is ignored, so a node may be used for its sounds alone.
  if (objectToChange) objectToChange->SetActive(shown);
}

void EnableDisableSceneNode::Play(const std::string& sound) {
  auto* audio = Tovra::AudioManager();
  if (audio && !sound.empty()) audio->PlaySoundOneShotByName(sound);
}

void VantorEventSummoner::RaiseEventWithIndex(int index) {
  // With three events, 0 to 2 raise one, while -1 and 3 do nothing. The test for negatives comes
  // before the cast, which would turn -1 into a huge index.
  if (index >= 0 && index < static_cast<int>(events.size())) {
    events[static_cast<size_t>(index)].Invoke();
  }
}

ENGINE_ENUM(DialogueAd, Interstitial, Offerwall, Video);

// Describes the two fields once for all value types; each instantiation below adds only its own
// name.
template <class T>
static void DescribeNamed(engine::TypeBuilder<NamedData<T>>& type, const char* name) {
  type.Name(name);
  type.Field("name", &NamedData<T>::name);
  type.Field("value", &NamedData<T>::value);
}
ENGINE_TYPE_AS(NamedData<std::string>, engineType_NamedString) {
  DescribeNamed(type, "NamedString");
}
ENGINE_TYPE_AS(NamedData<int>, engineType_NamedInteger) {
  DescribeNamed(type, "NamedInteger");
}
ENGINE_TYPE_AS(NamedData<float>, engineType_NamedFloat) {
  DescribeNamed(type, "NamedFloat");
}

ENGINE_TYPE(TovraDebugLog) {
  type.Base<flowkit::DebugLog>();
  ENGINE_FIELDS(_logMessage);
}
ENGINE_TYPE(TovraConversation) {
  type.Base<flowkit::Conversation>();
  ENGINE_FIELDS(conversationsTexts);
}
ENGINE_TYPE(TovraSetLanguage) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(_languageCode);
}
ENGINE_TYPE(TovraSavePersistetData) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(variables);
}
ENGINE_TYPE(TovraStopBlockAndResetActiveDialog) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(flowchart, blockName, character);
}
ENGINE_TYPE(SendFirebaseAnalitics) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(eventName, stringParameters, intParameters, floatParameters);
}
ENGINE_TYPE(SendVantorAnalitic) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(eventName);
}
ENGINE_TYPE(SendAdjustAnalitics) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(eventName, eventGoogleID, eventAppleID, partnerParameters);
}
ENGINE_TYPE(AdAvailability) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(AdMode, availability);
}
// _hasOfferwallAnswered is not listed: it belongs to one showing of the wall and is not a setting.
ENGINE_TYPE(ShowAd) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(AdMode, placementNameAuto, inPlacementName, Completed, PlacementNameReturn,
                RewardNameReturn, RewardReturn);
}
ENGINE_TYPE(BlockCamera) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(blockCamera);
}
ENGINE_TYPE(EnableDisableSceneNode) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(objectToChange, openSFX, closeSFX);
  // Listed so that bound events can reach these methods; a new one meant for them belongs here as
  // well.
  ENGINE_METHODS(EnableGO, DisableGO, EnterSound, ExitSound);
}
ENGINE_TYPE(VantorEventSummoner) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(events);
  ENGINE_METHODS(RaiseEventWithIndex);
}

}  // namespace narrative

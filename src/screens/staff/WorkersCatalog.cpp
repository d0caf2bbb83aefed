/*
 * Holds separate components around the staff catalog. A request message opens the catalog and can
 * pick one manager in it; StaffCatalogView moves the recruit button in and out as tabs change; the
 * last two write the cost and the chances of recruiting. Those two follow the RecruitStaff
 * statistic only as a signal: they ignore its value and read the present state from the workers
 * controller or the catalog.
 */
#include "screens/staff/WorkersCatalog.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "sim/staff/WorkersController.h"
#include "toolkit/records/StatisticsController.h"

namespace screens {

using engine::Tween;
using toolkit::EventBus;
using toolkit::StatisticsController;

ENGINE_TYPE(WorkersCatalogListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _managersCatalog);
}

ENGINE_TYPE(OpenWorkersCatalogMessenger) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OpenWorkersCatalogClicked);
}

ENGINE_TYPE(StaffCatalogView) {
  type.Base<CatalogSelection>();
  ENGINE_FIELDS(_containerInPosition, _containerOutPosition, _outCurve, _inCurve,
                _recruitButtonContainer, _recruitButton);
  ENGINE_METHODS(OnTabChanged);
}

ENGINE_TYPE(StaffCostDisplayer) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtCost);
}

ENGINE_TYPE(StaffProbabilityView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtRankings, _staffCatalog);
}

namespace {

// The tab that has the recruit button; a change to another one slides it out.
constexpr int kStaffTab = 1;
// On the way in, the container slides for 0.3 s and then the button pops for 0.15 s, 0.45 s in
// all. On the way out both overlap: the button shrinks from 0 to 0.15 s, the container moves from
// 0.1 to 0.4 s.
constexpr float kSlideSeconds = 0.3f, kPopSeconds = 0.15f, kSlideOutDelay = 0.1f;
constexpr const char* kRecruitStatistic = "RecruitStaff";

// While the view is enabled. The listener is called at once, too.
template <class View>
void FollowRecruits(View* view, void (View::*listener)(const std::string&, double)) {
  StatisticsController::Instance()->SubscribeToStatistic(kRecruitStatistic, WhileEnabled(view),
                                                         listener);
}

}  // namespace

// --- Opening -------------------------------------------------------------------------------------

void WorkersCatalogListener::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  EventBus::Instance().SubscribeListener(this, &WorkersCatalogListener::OnOpenRequested);
}

void WorkersCatalogListener::OnOpenRequested(toolkit::IEventPublisher*,
                                             const inn::OpenWorkersCatalogRequested& request) {
  PopUps::Push("WorkersCatalog");
  // A request without a manager, as OpenWorkersCatalogMessenger sends it, only opens the catalog.
  if (!request.SelectedManager) return;
  // Picks the manager by the same call as a click on the item; a manager without an item here
  // changes nothing.
  if (auto* item = _managersCatalog->GetItemByProduct(request.SelectedManager)) {
    item->OnItemClicked();
  }
}

void OpenWorkersCatalogMessenger::OpenWorkersCatalogClicked() {
  EventBus::Instance().PublishEvent(this, inn::OpenWorkersCatalogRequested{});
}

// --- The recruit button --------------------------------------------------------------------------

void StaffCatalogView::OnTabChanged(int tab) {
  auto* workers = inn::HotelController::Instance()->WorkersController();
  if (tab == kStaffTab && workers->HasAvailableLockedStaff()) {
    SlideIn();
  } else {
    SlideOut();
  }
}

// Puts the button at once where SlideOut would bring it. Running tweens are killed first, or they
// would go on moving it from there.
void StaffCatalogView::PutAway() {
  Tween::KillAll(_recruitButton);
  Tween::KillAll(_recruitButtonContainer->Owner());
  float y = _recruitButtonContainer->AnchoredPosition().y;
  _recruitButtonContainer->SetAnchoredPosition({_containerOutPosition, y});
  _recruitButton->SetLocalScale({0, 0, 0});
  _recruitButton->SetActive(false);
}

void StaffCatalogView::SlideIn() {
  // A SlideOut still under way would shrink the button and switch it off at its end. Its two
  // tweens sit on different objects, so both are killed.
  Tween::KillAll(_recruitButton);
  Tween::KillAll(_recruitButtonContainer->Owner());
  // The present height is kept; only x changes.
  float y = _recruitButtonContainer->AnchoredPosition().y;
  Tween::MoveAnchored(_recruitButtonContainer, {_containerInPosition, y}, kSlideSeconds)
      .SetEase(engine::Ease::InOutSine)
      .OnComplete(this, &StaffCatalogView::PopUpButton);
}

void StaffCatalogView::PopUpButton() {
  _recruitButton->SetActive(true);
  // A SlideOut that was cut short can leave the button at some size in between, so the pop starts
  // from nothing.
  _recruitButton->SetLocalScale({0, 0, 0});
  Tween::Scale(_recruitButton, 1, kPopSeconds).SetEase(_inCurve);
}

void StaffCatalogView::SlideOut() {
  Tween::KillAll(_recruitButton);
  Tween::KillAll(_recruitButtonContainer->Owner());
  Tween::Scale(_recruitButton, 0, kPopSeconds).SetEase(_outCurve).OnComplete(this, [this] {
    // Switched off only once it has shrunk, so that the shrinking can be seen.
    _recruitButton->SetActive(false);
  });
  float y = _recruitButtonContainer->AnchoredPosition().y;
  Tween::MoveAnchored(_recruitButtonContainer, {_containerOutPosition, y}, kSlideSeconds)
      .SetDelay(kSlideOutDelay)
      .SetEase(engine::Ease::InOutSine);
}

// --- Cost and chances ----------------------------------------------------------------------------

void StaffCostDisplayer::OnEnable() {
  FollowRecruits(this, &StaffCostDisplayer::OnRecruited);
}

void StaffCostDisplayer::OnRecruited(const std::string&, double) {
  auto* workers = inn::HotelController::Instance()->WorkersController();
  if (workers) _txtCost->SetText(engine::PlainNumber(workers->StaffCost()));
}

std::string StaffProbabilityView::GetPercentageString(int members, int remaining) {
  // Needs remaining above 0. OnRecruited sees to that by calling only for a rank with members,
  // each of whom is also counted in remaining. 3 of 8 give 37.5%.
  float share = static_cast<float>(members) / static_cast<float>(remaining) * 100;
  return engine::FormatNumber(share, "0.##") + "%";
}

void StaffProbabilityView::OnEnable() {
  FollowRecruits(this, &StaffProbabilityView::OnRecruited);
}

// Sorts the staff into ranks by tip and shows each rank's part of those still locked. With 4 at
// one tip, one of them unlocked, and 2 at another, remaining is 5 and the labels read 60% and 40%.
void StaffProbabilityView::OnRecruited(const std::string&, double) {
  struct Rank {
    float tip;
    int members;
  };
  std::vector<Rank> ranks;
  int remaining = 0;
  for (auto* staff : _staffCatalog->ProductsOf<inn::CharacterData>()) {
    // The first level is read, not the current one, so that an upgrade doesn't move anybody to
    // another rank.
    float tip = staff->UpgradeData().ProgressionData().at(0).SkillData().Percentage();
    auto rank = std::ranges::find(ranks, tip, &Rank::tip);
    // The rank is added before unlocked staff are skipped, so a rank recruited to the last keeps
    // its label and shows 0%. Ranks stand in the order in which the catalog first names them, and
    // the labels must follow it.
    if (rank == ranks.end()) rank = ranks.insert(ranks.end(), {tip, 0});
    if (staff->UnlockData().IsUnlocked()) continue;
    ++remaining;
    ++rank->members;
  }
  // Ranks beyond the labels aren't shown, and labels beyond the ranks keep their text.
  for (size_t i = 0; i < std::min(ranks.size(), _txtRankings.size()); ++i) {
    int members = ranks[i].members;
    _txtRankings[i]->SetText(members > 0 ? GetPercentageString(members, remaining) : "0%");
  }
}

}  // namespace screens

/*
 * Keeps the lists of active managers and staff in step with the characters' use state, and takes
 * managers' skills through runs and cooldowns. Hiring changes the character's own data; the
 * handlers subscribed in OnCreate then update the lists, figures and skills. One routine checks
 * the timed skills every half second, while a fever starts them all and suspends their time
 * limits. Staff members are lent out through PutStaffToWork until PutStaffToRest, and each has one
 * pooled figure, parked out of sight between visits.
 */
#include "sim/staff/WorkersController.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/Random.h"
#include "framework/save/SaveManager.h"
#include "framework/texts/Localization.h"
#include "inn/messages/GameplayMessages.h"
#include "inn/messages/ViewMessages.h"
#include "toolkit/core/PoolManager.h"
#include "toolkit/records/StatisticsController.h"

namespace sim {

using framework::SaveManager;
using inn::CharacterData;
using toolkit::EventBus;
using SkillStatus = CharacterData::SkillStatus;

ENGINE_TYPE(WorkersController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_workers, _visualContainerPrefab);
}

namespace {

constexpr float kSkillCheckSeconds = 0.5f;
constexpr engine::Vec3 kOutOfSight{100, 100, 100};
constexpr const char* kReservedStaff = "Recruitment:ReservedStaff";

engine::DateTime UtcNow() {
  return engine::Platform::Current().clock->UtcNow();
}

double SecondsSince(engine::DateTime date) {
  return (UtcNow() - date).TotalSeconds();
}

const inn::SkillData& SkillOf(CharacterData* worker) {
  return worker->UpgradeData().GetCurrentLevelData().SkillData();
}

// Without a duration and a cooldown a skill runs as long as its manager is employed.
bool IsTimed(CharacterData* manager) {
  return SkillOf(manager).Duration() > 0 || SkillOf(manager).CoolDown() > 0;
}

bool IsWorking(CharacterData* worker) {
  return worker->UnlockData().IsUnlocked() && worker->UseData().IsInUse();
}

bool Contains(const WorkersController::Workers& list, const CharacterData* worker) {
  return std::any_of(list.begin(), list.end(),
                     [&](CharacterData* other) { return other == worker; });
}

void Remove(WorkersController::Workers& list, const CharacterData* worker) {
  std::erase_if(list, [&](CharacterData* other) { return other == worker; });
}

}  // namespace

void WorkersController::OnCreate() {
  for (inn::ProductsCatalogData* catalog : _workers->Catalogs()) {
    // Done for all catalogs before the loops below read the unlock and use state.
    for (auto* worker : catalog->ProductsOf<CharacterData>()) worker->Initialize();
  }
  for (CharacterData* manager : Catalog(kManagers)) {
    manager->CharacterUnlocked.Add(this, &WorkersController::ManagerUnlocked);
    manager->UseStateChanged.Add(this, &WorkersController::OnManagerUseChanged);
    // Must come before EnableManager, which may start the skill at once and looks for the executor
    // in _skills.
    CreateSkillExecutor(manager);
    if (IsWorking(manager)) EnableManager(manager);
  }
  for (CharacterData* staff : Catalog(kStaff)) {
    staff->UseStateChanged.Add(this, &WorkersController::OnStaffUseChanged);
    if (IsWorking(staff)) AddActiveStaff(staff);
  }
  EventBus::Instance().SubscribeListener(this, &WorkersController::OnFeverStarted);
  EventBus::Instance().SubscribeListener(this, &WorkersController::OnFeverFinished);
}

// The number of the kind is the index of its catalog, so the order of the catalogs in _workers
// must match Kind. A missing catalog gives an empty list.
std::vector<CharacterData*> WorkersController::Catalog(Kind kind) const {
  std::vector<inn::ProductsCatalogData*> catalogs = _workers->Catalogs();
  size_t index = static_cast<size_t>(kind);
  if (index >= catalogs.size()) return {};
  return catalogs[index]->ProductsOf<CharacterData>();
}

// ---- Hiring

int WorkersController::GetUnlockedStaffCount() const {
  std::vector<CharacterData*> staff = Catalog(kStaff);
  return static_cast<int>(std::count_if(staff.begin(), staff.end(), [](CharacterData* member) {
    return member->UnlockData().IsUnlocked();
  }));
}

bool WorkersController::HasAvailableLockedStaff() const {
  return GetUnlockedStaffCount() < static_cast<int>(Catalog(kStaff).size());
}

CharacterData* WorkersController::GetRandomLockedStaff() const {
  std::vector<CharacterData*> locked = Catalog(kStaff);
  std::erase_if(locked, [](CharacterData* staff) { return staff->UnlockData().IsUnlocked(); });
  if (locked.empty()) return nullptr;
  // Relies on the upper bound being excluded: with three members locked the index may be 0, 1 or
  // 2.
  return locked[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(locked.size())))];
}

CharacterData* WorkersController::ReserveStaff() {
  CharacterData* staff = GetRandomLockedStaff();
  if (staff) {
    // The choice is kept in the save by item name until HireReservedStaff takes it up. A new
    // reservation replaces the last; when nobody is locked the old one stays.
    SaveManager::SetPersistentVariable(kReservedStaff, staff->UnlockData().InventoryItemName());
  }
  return staff;
}

CharacterData* WorkersController::HireReservedStaff() {
  auto id = SaveManager::GetPersistentVariable<std::string>(kReservedStaff);
  if (id.empty()) return nullptr;
  // Cleared before the lookup, so a reservation counts once, even if its member has been unlocked
  // in another way and null is returned.
  SaveManager::SetPersistentVariable(kReservedStaff, std::string());
  CharacterData* staff = FindLocked(kStaff, id);
  if (staff) UnlockStaff(staff);
  return staff;
}

CharacterData* WorkersController::FindLocked(Kind kind, std::string_view id) const {
  for (CharacterData* worker : Catalog(kind)) {
    const inn::UnlockData& unlock = worker->UnlockData();
    // The first match by name decides, so callers get the same null for a worker already unlocked
    // as for an unknown id.
    if (unlock.InventoryItemName() == id) return unlock.IsUnlocked() ? nullptr : worker;
  }
  return nullptr;
}

bool WorkersController::UnlockStaff(std::string_view id) {
  CharacterData* staff = FindLocked(kStaff, id);
  if (staff) UnlockStaff(staff);
  return staff;
}

void WorkersController::UnlockStaff(CharacterData* staff) {
  staff->SetUnlocked();
  // With a full team the new member is unlocked but stays out of use. Putting it to use here would
  // only make OnStaffUseChanged refuse it.
  if (_activeStaff.size() < kMaxActiveStaff) staff->SetUsing(true, true);
  toolkit::StatisticsController::Instance()->ReportStatistic("RecruitStaff", 1);
  toolkit::StatisticsController::Instance()->ReportPersistentStatistic("AchievementHireStaff", 1);
}

bool WorkersController::UnlockManager(std::string_view id) {
  CharacterData* manager = FindLocked(kManagers, id);
  if (manager) UnlockManager(manager);
  return manager;
}

void WorkersController::UnlockManager(CharacterData* manager) {
  manager->SetUnlocked();
  manager->SetUsing(true, true);
  toolkit::StatisticsController::Instance()->ReportPersistentStatistic("AchievementHireStaff", 1);
}

// ---- Managers and their skills

void WorkersController::CreateSkillExecutor(CharacterData* manager) {
  if (!manager->SkillExecutor()) return;
  auto* executor = Instantiate(manager->SkillExecutor(), Owner())->Get<SkillExecutor>();
  executor->Initialize(manager);
  _skills[manager] = executor;
}

void WorkersController::ManagerUnlocked(CharacterData* manager) {
  EventBus::Instance().PublishEvent(this, inn::WorkerUnlocked{.Worker = manager});
}

void WorkersController::EnableManager(CharacterData* manager) {
  // The runner skips untimed skills, so they start here. A timed one is left to the runner, unless
  // a fever is on and it has to join in.
  if (!IsTimed(manager) || _forceExecuteAll) StartSkill(manager);
  _activeManagers.push_back(manager);
  ManagerEnabled.Invoke(manager);
}

void WorkersController::OnManagerUseChanged(CharacterData* manager) {
  if (!manager->UseData().IsInUse()) {
    manager->SetSkillStatus(SkillStatus::None);
    Remove(_activeManagers, manager);
    // Leaving the job brings no progress, hence the false.
    StopSkill(manager, false);
  } else if (!Contains(_activeManagers, manager)) {
    // Reached only when the manager is not in the list yet, so a repeated notice neither restarts
    // the skill nor enters the manager twice.
    EnableManager(manager);
  }
  CheckSkillRunner();
}

// Keeps at most one runner, and only while some manager is active; to be called after each change
// to _activeManagers.
void WorkersController::CheckSkillRunner() {
  if (_activeManagers.empty()) {
    StopRoutine(_skillsRunner);
  } else if (!_skillsRunner.IsRunning() && IsActiveAndEnabled()) {
    _skillsRunner = StartRoutine(SkillsRunnerCoroutine());
  }
}

engine::Routine WorkersController::SkillsRunnerCoroutine() {
  co_await engine::EndOfFrame();
  while (true) {
    // Works on a copy, because starting or stopping a skill notifies other code, which may change
    // _activeManagers during the loop.
    Workers managers = _activeManagers;
    for (CharacterData* manager : managers) {
      if (IsTimed(manager)) CheckSkillStatus(manager);
    }
    co_await engine::Seconds(kSkillCheckSeconds);
  }
}

// Takes a timed skill at most one step per check. With a duration of 10 and a cooldown of 30 a
// full round lasts 40 seconds, and each change can come up to about half a second late.
void WorkersController::CheckSkillStatus(CharacterData* manager) {
  // The device's clock may have been set back.
  if (manager->LastTimeSkillFinished() > UtcNow()) manager->SetLastTimeSkillFinished(UtcNow());
  // A start in the future would make SecondsSince negative and keep the skill running until the
  // clock had caught up.
  if (manager->LastTimeSkillStarted() > UtcNow()) manager->SetLastTimeSkillStarted(UtcNow());
  const inn::SkillData& skill = SkillOf(manager);
  switch (manager->GetSkillStatus()) {
    case SkillStatus::Cooling:
      // In a fever all run; one that cools waits for something of its own.
      if (!_forceExecuteAll && SecondsSince(manager->LastTimeSkillFinished()) >= skill.CoolDown()) {
        StartSkill(manager);
      }
      break;
    case SkillStatus::Executing:
      // Without a duration the skill ends by itself.
      if (!_forceExecuteAll && skill.Duration() > 0 &&
          SecondsSince(manager->LastTimeSkillStarted()) >= skill.Duration()) {
        StopSkill(manager, true);
      }
      break;
    case SkillStatus::None:
      // A skill without a status has to sit through a full cooldown before its first run, counted
      // from now.
      manager->SetSkillStatus(SkillStatus::Cooling);
      manager->SetLastTimeSkillFinished(UtcNow());
      break;
  }
}

void WorkersController::StartSkill(CharacterData* manager) {
  manager->SetLastTimeSkillStarted(UtcNow());
  // A manager without an executor gets an empty entry here; its times, status and event still
  // change as usual.
  if (auto& executor = _skills[manager]) executor->StartExecution();
  manager->SetSkillStatus(SkillStatus::Executing);
  EventBus::Instance().PublishEvent(this, inn::WorkerManagerSkillActivated{.Manager = manager});
}

void WorkersController::StopSkill(CharacterData* manager, bool countProgress) {
  // Set before the status, so that whoever hears of the cooldown already finds the new finish
  // time.
  manager->SetLastTimeSkillFinished(UtcNow());
  if (countProgress) {
    inn::UpgradeData& upgrade = manager->UpgradeData();
    upgrade.SetCurrentProgress(upgrade.CurrentProgress() + 1);
  }
  if (auto& executor = _skills[manager]) executor->StopExecution();
  manager->SetSkillStatus(SkillStatus::Cooling);
}

void WorkersController::OnFeverStarted(toolkit::IEventPublisher*,
                                       const inn::FeverMessages::FeverStarted&) {
  // From here on CheckSkillStatus ends no run by its duration and starts none after its cooldown.
  _forceExecuteAll = true;
  Workers managers = _activeManagers;
  for (CharacterData* manager : managers) {
    // Skills already running are started again too, with a new start time; untimed ones run anyway
    // and are left alone.
    if (IsTimed(manager)) StartSkill(manager);
  }
}

void WorkersController::OnFeverFinished(toolkit::IEventPublisher*,
                                        const inn::FeverMessages::FeverFinished&) {
  _forceExecuteAll = false;
  Workers managers = _activeManagers;
  for (CharacterData* manager : managers) {
    // Each timed skill gains one progress and begins a full cooldown, also one that was running
    // before the fever.
    if (IsTimed(manager)) StopSkill(manager, true);
  }
}

// ---- Staff

void WorkersController::OnStaffUseChanged(CharacterData* staff) {
  if (!staff->UseData().IsInUse()) {
    Remove(_activeStaff, staff);
    UnloadStaffVisuals(staff);
  } else if (_activeStaff.size() < kMaxActiveStaff && !Contains(_activeStaff, staff)) {
    AddActiveStaff(staff);
  } else {
    // The team is full, so the member is put out of use again and a message is requested.
    staff->SetUsing(false, true);
    EventBus::Instance().PublishEvent(
        this, inn::CentralMessageRequested{.Message = framework::Localization::Get(StaffMessage)});
  }
}

void WorkersController::AddActiveStaff(CharacterData* staff) {
  CreateStaffVisuals(staff);
  if (!Contains(_activeStaff, staff)) _activeStaff.push_back(staff);
  StaffEnabled.Invoke(staff);
}

VisualContainer* WorkersController::CreateStaffVisuals(CharacterData* staff) {
  engine::Ref<VisualContainer>& visuals = _staffVisuals[staff];
  // An existing figure is used again, so calls from AddActiveStaff and GetStaffVisuals share one
  // per member.
  if (visuals) return visuals;
  engine::SceneObject* holder = toolkit::PoolManager::Instance()->GetRecycledObject(
      _visualContainerPrefab->Name(), _visualContainerPrefab, Owner());
  holder->SetPosition(kOutOfSight);
  visuals = holder->Get<VisualContainer>();
  visuals->LoadVisuals(*staff);
  return visuals;
}

void WorkersController::UnloadStaffVisuals(CharacterData* staff) {
  // Copied out first, since erasing the entry destroys the reference that is still needed for
  // recycling.
  engine::Ref<VisualContainer> visuals = _staffVisuals[staff];
  _staffVisuals.erase(staff);
  if (visuals) visuals->Get<toolkit::RecycledObject>()->Recycle();
}

VisualContainer* WorkersController::GetStaffVisuals(CharacterData* staff) {
  VisualContainer* visuals = CreateStaffVisuals(staff);
  visuals->Owner()->SetActive(true);
  return visuals;
}

void WorkersController::HideStaffVisuals(CharacterData* staff) {
  // Looks the figure up without creating one: a member dismissed during a visit has had its figure
  // recycled, and nothing is left to hide.
  auto found = _staffVisuals.find(staff);
  if (found == _staffVisuals.end() || !found->second) return;
  found->second->Owner()->SetPosition(kOutOfSight);
  found->second->Owner()->SetActive(false);
}

// Picks at random among the active members who are not at work, or returns null when there are
// none. The caller has to hand the member back through PutStaffToRest, or it will not be chosen
// again.
CharacterData* WorkersController::PutStaffToWork() {
  std::vector<CharacterData*> free;
  for (CharacterData* staff : _activeStaff) {
    if (!Contains(_workingStaff, staff)) free.push_back(staff);
  }
  if (free.empty()) return nullptr;
  CharacterData* chosen =
      free[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(free.size())))];
  _workingStaff.push_back(chosen);
  return chosen;
}

void WorkersController::PutStaffToRest(CharacterData* staff) {
  // Touches only _workingStaff, so it also works for a member who has left the team in the
  // meantime.
  Remove(_workingStaff, staff);
}

// Looks at all active members, at work or not: percentages of 10, 20 and 30 give 30 here and 20 in
// GetAverageStaffTip. Without staff it is 0.
float WorkersController::GetTopStaffTip() const {
  float top = 0;
  for (CharacterData* staff : _activeStaff) top = std::max(top, SkillOf(staff).Percentage());
  return top;
}

float WorkersController::GetAverageStaffTip() const {
  // Guards the division below, as an empty team would make it zero by zero.
  if (_activeStaff.empty()) return 0;
  float sum = 0;
  for (CharacterData* staff : _activeStaff) sum += SkillOf(staff).Percentage();
  return sum / static_cast<float>(_activeStaff.size());
}

}  // namespace sim

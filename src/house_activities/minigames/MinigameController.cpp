/*
 * Opens mini-games in a pop-up, one at a time, and restores music and camera when they close. A
 * request comes as an event or a direct call to OpenMiniGame, which prepares the view and the
 * camera's render target before it lets the game itself start. The closing event leads to Close,
 * which clears the open flag and so allows the next game. Apart from that, a routine started at
 * creation announces the games that are ready.
 */
#include "house_activities/minigames/MinigameController.h"

#include "engine/core/Random.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/world/Camera.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "house_activities/minigames/MinigameView.h"
#include "inn/HotelController.h"
#include "inn/Neighbours.h"
#include "toolkit/audio/LayeredMusicPlayer.h"

namespace house_activities {
namespace {

// Kept in the engine's state rather than in the controller, so the static IsMiniGameOpen can
// answer without an instance.
struct Open {
  bool isOpen = false;
};

}  // namespace

ENGINE_TYPE(MinigameController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_camera, _minTimeToShowAlert, _maxTimeToShowAlert, _minigames);
}

bool MinigameController::IsMiniGameOpen() {
  return engine::State<Open>().isOpen;
}

void MinigameController::OnCreate() {
  for (MiniGameData* game : _minigames) game->Initialize();
  _camera->Owner()->SetActive(false);
  auto& bus = toolkit::EventBus::Instance();
  bus.SubscribeListener(this, &MinigameController::OnOpenTriggered);
  bus.SubscribeListener(this, &MinigameController::OnClosed);
  inn::Neighbours::Current().isMiniGameOpen = &IsMiniGameOpen;
  StartRoutine(AnnounceOnce());
}

engine::Routine MinigameController::AnnounceOnce() {
  while (!inn::HotelController::IsInstanceAvailable()) co_await engine::Seconds(1);
  while (!inn::Neighbours::Current().isTutorialFinished("Main")) co_await engine::Seconds(1);
  // The delay starts only once the hotel exists and the main tutorial is finished; by default it
  // lies between 15 and 30 seconds.
  co_await engine::RealSeconds(engine::Random::Range(_minTimeToShowAlert, _maxTimeToShowAlert));
  for (MiniGameData* game : _minigames) {
    // Readiness is looked at once, after the delay; a game that becomes ready later is not
    // announced by this routine.
    if (game->IsReady()) game->OnRequested();
  }
}

void MinigameController::OnOpenTriggered(toolkit::IEventPublisher*,
                                         const OpenMiniGameTriggered& message) {
  OpenMiniGame(message.MiniGame);
}

void MinigameController::OpenMiniGame(MiniGameData* game) {
  // A request that comes while a game is open or cooling down is dropped, not queued.
  if (IsMiniGameOpen() || !game || game->IsCooling()) return;
  auto* popUps = framework::Tovra::PopUp();
  auto* popUp = popUps->GetPopup<framework::ModalWithClosePopup>(game->MiniGameScreen());
  if (!popUp) return;
  auto* music = toolkit::LayeredMusicPlayer::Instance();
  // Has to be read before the calls below change the music, since Close goes back to this track.
  _formerTrack = music->CurrentTrack();
  // Without a track of its own the game keeps the current one and only changes the variant.
  if (game->MusicTrack().empty()) {
    music->PlayVariant(game->MusicVariant());
  } else {
    music->SelectTrack(game->MusicTrack(), game->MusicVariant());
  }
  // Set only after the pop-up was found; otherwise a failed lookup would block later requests, as
  // only Close clears the flag.
  engine::State<Open>().isOpen = true;
  popUps->PresentNavigationItem(popUp);
  auto* view = popUp->GetInChildren<MinigameView>(true);
  view->Initialize(game);
  engine::Vec2 size = view->PictureSize();
  _camera->SetTarget(
      std::make_shared<engine::RenderTarget>(static_cast<int>(size.x), static_cast<int>(size.y)));
  // Has to come after the view's Initialize, which clears the load-failed mark that OnLoadFailed
  // sets.
  if (!game->OnOpen(*this)) view->OnLoadFailed();
}

void MinigameController::Close() {
  engine::State<Open>().isOpen = false;
  auto* music = toolkit::LayeredMusicPlayer::Instance();
  // "Main" stands in when no track was playing under a name at the time of opening.
  music->SelectTrack(_formerTrack.empty() ? "Main" : _formerTrack);
  music->PlayRandomVariant();
  _camera->Owner()->SetActive(false);
  _camera->SetTarget(nullptr);
}

}  // namespace house_activities

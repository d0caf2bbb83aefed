/*
 * Fits the dragged camera and the music to the current zone, which it looks up in _views; a zone
 * without an entry leaves both as they were. A zone change updates camera and music, an unlocking
 * only the music, and a screen change the camera's size and then its drag bounds. Each view must
 * have its zone set before the start.
 */
#include "screens/zones/ZoneViews.h"

#include <algorithm>

#include "inn/HotelController.h"
#include "toolkit/audio/LayeredMusicPlayer.h"
#include "toolkit/camera/CameraSizeChanger.h"

namespace screens {

ENGINE_TYPE_AS(ZoneViews::View, ZoneViewType) {
  type.Field("zone", &ZoneViews::View::zone);
  type.Field("settings", &ZoneViews::View::settings);
  type.Field("music", &ZoneViews::View::music);
}
ENGINE_TYPE(ZoneViews) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_views);
  ENGINE_METHODS(ShowCurrentZone);
}

using inn::HotelController;
using toolkit::LayeredMusicPlayer;

void ZoneViews::OnStart() {
  HotelController::Instance()->CurrentZoneChanged.Add(this, &ZoneViews::OnZoneChanged);
  for (const View& view : _views) {
    view.zone->UnlockData().UnlockStateChanged.Add(this, &ZoneViews::OnUnlockChanged);
  }
  toolkit::ScreenChangesReporter::Instance();
  toolkit::EventBus::Instance().SubscribeListener(this, &ZoneViews::OnScreenChanged);
  // Only the camera is set here; the music waits for the first zone change or unlocking.
  ShowCurrentZone();
}

void ZoneViews::OnScreenChanged(toolkit::IEventPublisher*,
                                const toolkit::ScreenChangesReporter::ScreenChanged&) {
  Get<toolkit::CameraSizeChanger>()->RefreshCameraSize();
  Get<toolkit::CameraDrag>()->RefreshBounds();
}

// The result points into _views, so it holds only as long as that vector isn't changed.
const ZoneViews::View* ZoneViews::CurrentView() const {
  auto found = std::ranges::find(_views, HotelController::Instance()->CurrentZone(),
                                 [](const View& view) { return view.zone.Get(); });
  return found == _views.end() ? nullptr : &*found;
}

void ZoneViews::OnZoneChanged() {
  ShowCurrentZone();
  ChooseMusic();
}

void ZoneViews::ShowCurrentZone() {
  if (const View* view = CurrentView()) Get<toolkit::CameraDrag>()->Initialize(view->settings);
}

void ZoneViews::ChooseMusic() {
  const View* view = CurrentView();
  if (!view) return;
  // A track of its own needs both a name and an unlocked zone. A locked zone with the track "Bar",
  // for example, plays "Main" until its unlocking brings OnUnlockChanged here again.
  bool hasOwn = !view->music.empty() && view->zone->UnlockData().IsUnlocked();
  std::string track = hasOwn ? view->music : "Main";
  auto* music = LayeredMusicPlayer::Instance();
  // Moving between two zones that both use "Main" doesn't select it a second time.
  if (music->CurrentTrack() != track) music->SelectTrack(track);
}

}  // namespace screens

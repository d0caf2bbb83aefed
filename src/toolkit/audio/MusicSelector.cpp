/*
 * Hands a track name to LayeredMusicPlayer without a variant, so its variants follow by chance.
 */
#include "toolkit/audio/MusicSelector.h"

#include "toolkit/audio/LayeredMusicPlayer.h"

namespace toolkit {

ENGINE_TYPE(MusicSelector) {
  type.Base<engine::Component>();
  ENGINE_METHODS(Select);
}

void MusicSelector::Select(const std::string& track) {
  LayeredMusicPlayer::Instance()->SelectTrack(track);
}

}  // namespace toolkit

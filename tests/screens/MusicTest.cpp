/*
 * Listens to the samples that the audio mix produces and judges them by loudness. One test selects
 * zones and checks that each is audible and plays the expected track; the other compares the peak
 * of one chime with that of many.
 */
#include <cmath>

#include "ScreenGame.h"
#include "inn/economy/GameSound.h"
#include "toolkit/audio/LayeredMusicPlayer.h"

namespace screens {
namespace {

class MusicTest : public ScreenGame {
 protected:
  // Of what is heard in the next second; 0 is silence.
  double Loudness() {
    // Fifty frames of 0.02 seconds make the second. The result is the mean of the absolute
    // samples, so positive and negative swings do not cancel.
    double sum = 0, count = 0;
    for (int i = 0; i < 50; ++i) {
      Frame();
      for (float sample : platform->audio.Update(0.02)) {
        sum += std::fabs(double(sample));
        ++count;
      }
    }
    return sum / count;
  }
};

TEST_F(MusicTest, EveryPlaceHasItsOwn) {
  struct Case {
    const char *zone, *track;
  };
  for (const Case& c : {Case{"Rooms", "Main"}, Case{"Pond", "Pond"},
                        Case{"03 Burrowell House Zone", "House"}, Case{"Cafe", "Main"}}) {
    auto* zone = engine::Assets::Load<inn::ZoneData>(std::string("inn/Zones/") + c.zone);
    zone->SetUnlocked();
    hotel->SelectZone(zone);
    EXPECT_GT(Loudness(), 1e-3) << c.zone;
    EXPECT_EQ(toolkit::LayeredMusicPlayer::Instance()->CurrentTrack(), c.track);
  }
}

TEST_F(MusicTest, ManyChimesRingHardlyLouderThanOne) {
  // Music would hide the chimes in the peak, so it is turned down first.
  platform->mixer.SetFloat("MUSIC", -80);
  Play(1);
  auto peak = [this](int chimes) {
    float highest = 0;
    // One chime begins per frame, so fifty of them overlap within the first second of two.
    for (int i = 0; i < 100; ++i) {
      if (i < chimes) inn::PlaySfx("Reputation_Received_SFX");
      Frame();
      for (float sample : platform->audio.Update(0.02)) highest = std::max(highest, sample);
    }
    return highest;
  };
  float one = peak(1);
  EXPECT_GT(one, 0);
  EXPECT_LT(peak(50), 2 * one);
}

}  // namespace
}  // namespace screens

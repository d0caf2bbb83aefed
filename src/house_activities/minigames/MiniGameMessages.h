/*
 * Messages for the event bus about the life of a mini-game, each with the object it concerns.
 */
#pragma once

#include "toolkit/core/EventBus.h"

namespace house_activities {

class MiniGameData;
class MiniGameRunner;

struct MiniGameAvailableTriggered : toolkit::IEvent {
  engine::Ref<MiniGameData> MiniGame;
};
// Sent when the cooldown begins, so the game can't be played for now.
struct MiniGameExpired : toolkit::IEvent {
  engine::Ref<MiniGameData> MiniGame;
};
struct OpenMiniGameTriggered : toolkit::IEvent {
  engine::Ref<MiniGameData> MiniGame;
};
struct MiniGameLoaded : toolkit::IEvent {
  engine::Ref<MiniGameRunner> GameRunner;
};
struct MiniGameCompleted : toolkit::IEvent {
  engine::Ref<MiniGameData> MiniGame;
};
// Sent on every close, whether or not the last stage was reached.
struct MiniGameClosed : toolkit::IEvent {
  engine::Ref<MiniGameData> MiniGame;
};

}  // namespace house_activities

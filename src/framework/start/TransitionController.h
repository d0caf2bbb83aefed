#pragma once

#include <functional>
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"

namespace engine {
class ScreenWipe;
}

namespace framework {

// Covers and uncovers the whole screen with a wipe, `Tovra::Transitions()`; the interface takes no
// touches meanwhile. Beside a ScreenWipe.
class TransitionController final : public engine::Component {
 public:
  engine::Event<> EndFadeIn, EndFadeOut;

  // Covers the screen over `seconds`. A fade that runs is stopped without a word.
  void FadeIn(float seconds, std::function<void()> finished = {});
  void FadeOut(float seconds, std::function<void()> finished = {});
  // Covered at once.
  void ForceTransition();
  // 0 is clear, 1 covered.
  float FadeValue() const { return _fadeValue; }

  const std::shared_ptr<engine::Material>& FadeMaterial() const { return _material; }
  void SetFadeMaterial(std::shared_ptr<engine::Material> material);
  void SetTransitionTexture(std::shared_ptr<engine::Texture> texture);
  void SetPatternTexture(std::shared_ptr<engine::Texture> texture);
  void SetFadeBorder(float border);
  void SetNegative(bool negative);
  void SetTransitionColor(engine::Color color);
  void SetUseColor(bool use);

  void OnCreate() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(TransitionController);
  void Start(bool covers, float seconds, std::function<void()> finished);
  engine::Routine Fade(bool covers, float seconds, std::function<void()> finished);
  void SetFadeValue(float value);
  void ReturnInput();

  std::shared_ptr<engine::Material> _material;
  // The cover opens the way it closed.
  bool _pingPong = true;
  float _fadeBorder = 0.1f;
  engine::Color _transitionColor{1, 1, 1, 1};
  bool _useColor = false;

  engine::RoutineHandle _fadeCoroutine;
  engine::Ref<engine::SceneObject> _eventSystem;
  bool _holdsInput = false;
  float _fadeValue = 0;
};

}  // namespace framework

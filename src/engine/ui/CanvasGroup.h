#pragma once

#include "engine/ui/CanvasPainter.h"

namespace engine {

// Gates everything below it.
class CanvasGroup final : public Component, public CanvasModifier {
 public:
  float alpha = 1;
  // When off, widgets below take no input; they still keep touches from what is behind them.
  bool interactable = true;
  // When off, touches pass through to what is behind.
  bool blocksPointer = true;
  bool ignoreParentGroups = false;

  // Whether all groups above the object let its widgets work.
  static bool Allows(const SceneObject* object);
  // What all groups above the object and on it leave of its alpha.
  static float AlphaOf(const SceneObject* object);

  void BeginDraw(CanvasPainter& painter) override;
};

}  // namespace engine

#pragma once

#include <string>
#include <vector>

#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"

namespace engine {

// Offers a list of texts when tapped. `_list` is an inactive object that holds one inactive row, a
// Button with a Label; copies of both are shown over the rest of the canvas.
class Dropdown final : public Selectable, public IPointerClick {
 public:
  // Only for another choice.
  BoundEvent<int> onChanged;

  const std::vector<std::string>& Options() const { return _options; }
  // Keeps the choice where it still exists.
  void SetOptions(std::vector<std::string> options);
  int Value() const { return _value; }
  void SetValue(int value) { Set(value, true); }
  void SetValueWithoutNotice(int value) { Set(value, false); }

  bool IsOpen() const { return _shown != nullptr; }
  void Open();
  void Close();
  void Pick(int value);

  void OnEnable() override;
  void OnDisable() override;
  void OnPointerClick(PointerEvent&) override;

 private:
  ENGINE_DESCRIBED(Dropdown);
  void Set(int value, bool notice);

  std::vector<std::string> _options;
  int _value = 0;
  Ref<Label> _caption;
  Ref<SceneObject> _list, _row;
  Ref<SceneObject> _shown;  // behind it all, it catches taps beside the list
};

}  // namespace engine

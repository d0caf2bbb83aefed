#pragma once

#include "toolkit/screens/UIScreen.h"

namespace toolkit {

// The usual screen: shows and hides itself through its tweeners. While one of them fades it can
// neither be opened nor closed.
class UIDefaultScreen : public UIScreen {
 public:
  bool Open() override;
  bool Close(bool force) override;
  bool CanBeClosed() const override;
  bool CanBeOpen() const override;
  void ScreenOnFocus() override;
  void ScreenOutFocus() override;
};

}  // namespace toolkit

#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/ui/Button.h"

// A log of items, page by page. A game derives its window, page and slot:
//
//   class FishSlot : public ItemLogCore {...};
//   class FishLog;
//   class FishPage : public ItemLogPageCore<FishLog, FishSlot> {...};
//   class FishLog : public ItemLogGridWindow<FishPage> {...};
//   ENGINE_TYPE(FishPage) { FishPage::Describe(type); }
namespace toolkit {

// Shows one item.
class ItemLogCore : public engine::Component {
 public:
  // The item of place `slot` on a page whose first item is number `first`.
  virtual void Configure(int slot, int first) = 0;
  virtual void DisableSlot() = 0;
};

class ItemLogPageBase : public engine::Component {
 public:
  virtual int PageLimit() const = 0;  // the last page
  virtual int TotalSlots() const = 0;
  virtual int TotalItems() const = 0;

  int CurrentPage() const { return _CurrentPage; }
  // Beyond one end it goes on at the other.
  void SetCurrentPage(int page) {
    _CurrentPage = page > PageLimit() ? 0 : page < 0 ? PageLimit() : page;
  }

  engine::Event<int> OnPageChanged;

 private:
  int _CurrentPage = 0;
};

class ItemLogWindowCore : public engine::Component {
 public:
  virtual int TotalOrderedItems() const = 0;

  int mainPage = -1;  // in the middle of the view
};

// One of two pages side by side. Dragged out on one side, it comes back on the other with the
// items that follow there.
template <class Window, class SlotView>
class ItemLogPageCore : public ItemLogPageBase {
 public:
  using WindowType = Window;

  int TotalSlots() const override { return static_cast<int>(Slots().size()); }
  int TotalItems() const override { return parentWindow ? parentWindow->TotalOrderedItems() : 0; }
  int PageLimit() const override {
    return TotalSlots() > 0 ? std::max(0, (TotalItems() - 1) / TotalSlots()) : 0;
  }

  const std::vector<SlotView*>& Slots() const {
    if (_slots.empty() && SlotsParent)
      _slots = SlotsParent->template GetAllInChildren<SlotView>(true);
    return _slots;
  }
  Window* ParentWindow() const { return parentWindow; }
  void SetParentWindow(Window* window) { parentWindow = window; }

  // Turns the page where it is.
  void ForceToPage(int direction) {
    SetCurrentPage(CurrentPage() + direction);
    if (parentWindow) OnPageHasChenged(parentWindow->mainPage);
  }
  // Becomes the neighbour of the other page.
  virtual void MoveToPage(int direction) {
    if (LinkedPage) SetCurrentPage(LinkedPage->CurrentPage() + direction);
    DrawItems();
  }
  virtual void OnPageHasChenged(int page) {}
  virtual void DrawItems() {
    int count = TotalSlots();
    for (int i = 0; i < count; ++i) {
      SlotView* slot = Slots()[static_cast<size_t>(i)];
      if (CurrentPage() * count + i < TotalItems()) {
        slot->Configure(i, CurrentPage() * count);
      } else {
        slot->DisableSlot();
      }
    }
  }

  void OnFixedStep() override {
    engine::SceneObject* parent = Owner()->Parent();
    engine::SceneObject* strip = parent ? parent->Parent() : nullptr;
    if (!strip) return;
    float way = Owner()->Position().x - strip->Position().x;
    if (way > horizontalOffset) {
      Follow(-1);
    } else if (way < -horizontalOffset) {
      Follow(1);
    }
    if (!parentWindow || parentWindow->mainPage == CurrentPage()) return;
    if (Distance(Owner()->Position().XY(), strip->Position().XY()) > 1) return;
    parentWindow->mainPage = CurrentPage();
    OnPageChanged.Invoke(CurrentPage());
    OnPageHasChenged(CurrentPage());
  }

  template <class Page>
  static void Describe(engine::TypeBuilder<Page>& type) {
    type.template Base<engine::Component>();
    type.Field("LinkedPage", &Page::LinkedPage);
    type.Field("SlotsParent", &Page::SlotsParent);
    type.Field("horizontalOffset", &Page::horizontalOffset);
    type.Field("positionXOffset", &Page::positionXOffset);
  }

  engine::Ref<ItemLogPageBase> LinkedPage;
  engine::Ref<engine::SceneObject> SlotsParent;
  float horizontalOffset = 3;    // in the world, from the strip's middle
  float positionXOffset = 1000;  // between the two pages

 private:
  void Follow(int direction) {
    if (LinkedPage) {
      engine::Vec3 place = Owner()->LocalPosition();
      place.x =
          LinkedPage->Owner()->LocalPosition().x + positionXOffset * static_cast<float>(direction);
      Owner()->SetLocalPosition(place);
    }
    MoveToPage(direction);
  }

  engine::Ref<Window> parentWindow;
  mutable std::vector<SlotView*> _slots;
};

// The window around the pages, with arrows and a row of dots.
template <class Page>
class ItemLogGridWindow : public ItemLogWindowCore {
 public:
  virtual void Configure() {
    if (isInitialized) return;
    isInitialized = true;
    for (Page* page : pages) {
      page->OnPageChanged.Add(this, &ItemLogGridWindow::UpdatePageCounter);
      page->SetParentWindow(static_cast<typename Page::WindowType*>(this));
    }
  }
  virtual void UpdatePageCounter(int page) {
    if (PageCircles.empty() || !PageIndexToken) return;
    bool shown = page < static_cast<int>(PageCircles.size());
    if (shown) {
      PageIndexToken->SetParent(PageCircles[static_cast<size_t>(page)], engine::KeepPlace::Local);
      PageIndexToken->SetLocalPosition({});
    }
    PageIndexToken->SetActive(shown);
  }
  void OnLeftArrow() { Turn(-1); }
  void OnRightArrow() { Turn(1); }

  void OnCreate() override { Configure(); }
  void OnStart() override {
    if (leftArrow) leftArrow->onClick.Add(this, &ItemLogGridWindow::OnLeftArrow);
    if (rightArrow) rightArrow->onClick.Add(this, &ItemLogGridWindow::OnRightArrow);
  }

  template <class Window>
  static void Describe(engine::TypeBuilder<Window>& type) {
    type.template Base<engine::Component>();
    type.Field("pages", &Window::pages);
    type.Field("PageCircles", &Window::PageCircles);
    type.Field("PageIndexToken", &Window::PageIndexToken);
    type.Field("leftArrow", &Window::leftArrow);
    type.Field("rightArrow", &Window::rightArrow);
  }

  std::vector<engine::Ref<Page>> pages;
  std::vector<engine::Ref<engine::SceneObject>> PageCircles;
  engine::Ref<engine::SceneObject> PageIndexToken;
  engine::Ref<engine::Button> leftArrow, rightArrow;

 private:
  void Turn(int direction) {
    for (Page* page : pages) {
      page->ForceToPage(direction);
      page->DrawItems();
    }
  }

  bool isInitialized = false;
};

}  // namespace toolkit

#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/Capabilities.h"
#include "toolkit/core/EventBus.h"

namespace framework {
class NavigationItem;
}

namespace screens {

class ProductCatalogViewItem;

// Tells of something that the player has got or that happens, with a card of it. Its screen stands
// in it until the start.
class ProductWarning : public engine::Component {
 public:
  void OnStart() override;

 protected:
  ENGINE_DESCRIBED(ProductWarning);
  void Show(inn::ICatalogable* product, const char* popUp);
  // For news that must not keep the player: closes by itself, and stays away while something goes
  // on that it would disturb.
  void ShowShortly(inn::ICatalogable* product, const char* popUp);

 private:
  engine::Routine CloseLater();

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<ProductCatalogViewItem> _item;
  engine::Ref<framework::NavigationItem> _shown;
};

// Answers one kind of news.
template <class News>
class WarningOf : public ProductWarning {
 public:
  void OnStart() override {
    ProductWarning::OnStart();
    toolkit::EventBus::Instance().SubscribeListener(this, &WarningOf::OnNews);
  }

 protected:
  virtual void OnNews(toolkit::IEventPublisher*, const News& news) = 0;
};

}  // namespace screens

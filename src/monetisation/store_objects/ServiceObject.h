#pragma once

#include <span>

#include "engine/core/Type.h"
#include "monetisation/store_objects/GenericObject.h"

namespace monetisation {

class OnTrade;

// Something done for the player once it is paid, by a class derived from OnTrade that
// the data names with its part of the game: "FeverOffer" of "inn".
class ServiceObject final : public GenericObject {
 public:
  std::string Name() const override { return name; }
  engine::Sprite* Picture() const override;
  int index() const override;

  // Some services do nothing but cost.
  bool HasHandler() const { return !classToExcecute.empty() && classToExcecute != "<none>"; }
  // None when there is no such class.
  engine::Owned<OnTrade> MakeHandler() const;
  // Nothing happens without a handler.
  void excecuteBuyClass(const NStoreObject& store, std::span<const double> costs,
                        std::span<const NCurrency> currencies) const;

  std::string name;
  engine::Ref<engine::Sprite> sprite;
  std::string classToExcecute, assemblyOfClass;
};

}  // namespace monetisation

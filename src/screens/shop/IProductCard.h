#pragma once

namespace inn {
class IapProduct;
}

namespace screens {

// The card of a product of the shop, which also sells it.
class IProductCard {
 public:
  virtual ~IProductCard() = default;
  virtual void SetProduct(inn::IapProduct* product) = 0;
};

}  // namespace screens

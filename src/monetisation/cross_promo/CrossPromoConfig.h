#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Asset.h"

// What the service tells of the makers' games to show, under the names that it sends.
namespace monetisation {

struct CrossPromoMedia {
  enum class ImageSize {
    InterstitialLandscape,
    InterstitialPortrait,
    InlineRectangle,
    Rectangle,
    Banner,
    LargeBanner,
    Icon
  };
  // The service's code of a size; "" for any other number.
  static std::string ImageSizeString(ImageSize size);

  std::string filename;
  std::string imageSize;
  bool enabled = false;
};

struct CrossPromoPromotedApplication {
  // The game's page, or what the service wants opened in its place.
  std::string GetStoreURL() const;

  std::string id;  // also names the folder of its pictures
  std::string name;
  std::string appleId, googleId;
  std::vector<CrossPromoMedia> media;
  int weight = 0;  // its chance among the others
  std::string impressionUrl, clickUrl;
};

struct CrossPromoCurrentApplication {
  std::string id, name;
  std::string appleId, googleId;
  int spacingLength = 0;  // least seconds between two promotions
  std::optional<std::vector<CrossPromoPromotedApplication>> crossSale;
};

struct CrossPromoConfig {
  std::optional<CrossPromoCurrentApplication> application;
  std::string cdnUrl;  // where the pictures lie
};

struct CrossPromoData {
  CrossPromoConfig data;
};

// The game's own ids in the stores.
class CrossPromoID : public engine::DataAsset {
 public:
  std::string appleId, googleId;
};

}  // namespace monetisation

/*
 * Ties the structs of the service's answer to its field names, and derives two texts from them:
 * the code of a picture size and the address to open for a game. CrossPromoData is the outermost
 * struct, and the promoted games lie in the application's `crossSale`.
 */
#include "monetisation/cross_promo/CrossPromoConfig.h"

#include "engine/core/Type.h"
#include "engine/platform/Http.h"
#include "framework/save/KeysFile.h"
#include "services/MakersServices.h"

namespace monetisation {

using ImageSize = CrossPromoMedia::ImageSize;
ENGINE_ENUM(ImageSize, InterstitialLandscape, InterstitialPortrait, InlineRectangle, Rectangle,
            Banner, LargeBanner, Icon);

ENGINE_TYPE(CrossPromoMedia) {
  ENGINE_FIELDS(filename, imageSize, enabled);
}
ENGINE_TYPE(CrossPromoPromotedApplication) {
  ENGINE_FIELDS(id, name, appleId, googleId, media, weight, impressionUrl, clickUrl);
}
ENGINE_TYPE(CrossPromoCurrentApplication) {
  ENGINE_FIELDS(id, name, appleId, googleId, spacingLength, crossSale);
}
ENGINE_TYPE(CrossPromoConfig) {
  ENGINE_FIELDS(application, cdnUrl);
}
ENGINE_TYPE(CrossPromoData) {
  ENGINE_FIELDS(data);
}
ENGINE_TYPE(CrossPromoID) {
  ENGINE_FIELDS(appleId, googleId);
}

std::string CrossPromoMedia::ImageSizeString(ImageSize size) {
  // Without a default case, a compiler that checks switches can point out a size added without its
  // code.
  switch (size) {
    case ImageSize::InterstitialLandscape:
      return "INTERSTITIAL_LANDSCAPE_2048x1536";
    case ImageSize::InterstitialPortrait:
      return "INTERSTITIAL_PORTRAIT_1536x2048";
    case ImageSize::InlineRectangle:
      return "INLINE_RECTANGLE_600x500";
    case ImageSize::Rectangle:
      return "RECTANGLE_800x800";
    case ImageSize::Banner:
      return "BANNER_640x100";
    case ImageSize::LargeBanner:
      return "LARGE_BANNER_640x200";
    case ImageSize::Icon:
      return "ICON_128x128";
  }
  return {};
}

std::string CrossPromoPromotedApplication::GetStoreURL() const {
  // An address from the service goes before the one built from `googleId`. The id is encoded so
  // that its signs can't alter the query: "a&b" becomes "a%26b".
  if (services::IsStoreOrWebAddress(clickUrl)) return clickUrl;
  return std::string(DazozEvuvazade::KeysFile::StoreURL) +
         "/store/apps/details?id=" + engine::PercentEncode(googleId);
}

}  // namespace monetisation

/*
 * Describes house items and their catalog groups to the engine, and decides whose unlock data an
 * item answers with.
 */
#include "house_activities/grid/GridSkinData.h"

namespace house_activities {

ENGINE_TYPE(GridSkinData) {
  type.Base<inn::GameProduct>();
  ENGINE_FIELDS(_id, _interactions, _useUnlockableReference, _unlockableReference, _unlockData,
                _surfaceType, _shape, _gridSurfaceDisplacement, _furnitureDisplacement,
                _pivotDisplacement, _optionsCanvasOffset, _scale, _allowFlipHorizontally);
  type.Loaded<&GridSkinData::Complete>();
}

ENGINE_TYPE(GridFurnitureData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(CatalogName, CatalogOnIcon, CatalogOffIcon, _items);
}

inn::UnlockData& GridSkinData::UnlockData() {
  // The other unlockable counts only if the flag is set and the reference is filled; otherwise the
  // item answers with its own data.
  return _useUnlockableReference && _unlockableReference ? _unlockableReference->UnlockData()
                                                         : _unlockData;
}

void GridSkinData::SetUnlocked() {
  if (!_useUnlockableReference) _unlockData.SetUnlocked();
}

}  // namespace house_activities

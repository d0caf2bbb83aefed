#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Picture.h"
#include "engine/ui/ScrollRect.h"
#include "framework/texts/LocalizedText.h"

namespace toolkit {

// Rows of equal items in a scroll view, as catalogs show them. Rows and items are used again.
//
//   grid->ClearGrid();
//   for (const Recipe& recipe : recipes) grid->AddItemToGrid()->Get<RecipeCard>()->Show(recipe);
class CustomGrid : public engine::Component {
 public:
  // Recycles everything and scrolls to the top.
  virtual void ClearGrid();
  // In the first row with room.
  virtual engine::SceneObject* AddItemToGrid();

  // A row of its own with a text and a picture, e.g. for an empty catalog.
  void ShowMessage(bool show);
  // Shows the message below the row that holds this item, counted from 0.
  void SetMessageAfterColumn(int column);
  void SetMessageText(const std::string& key);
  void SetMessageIcon(engine::Sprite* icon);

  void OnCreate() override;
  void OnEnable() override { ScrollToTop(); }

 protected:
  // Active and without a place in the grid.
  engine::SceneObject* GetNewItem();
  void RecycleItem(engine::SceneObject* item);
  engine::SceneObject* RowsParent() const { return _rowsParent; }
  void ScrollToTop();

 private:
  ENGINE_DESCRIBED(CustomGrid);
  bool HasRoom(const engine::SceneObject* row) const;
  engine::SceneObject* FindRow() const;
  engine::SceneObject* GetNewRow();
  void Store(engine::SceneObject* object, std::deque<engine::Ref<engine::SceneObject>>& queue);

  int _columns = 1;
  engine::Ref<engine::SceneObject> _rowsParent;
  engine::Ref<engine::SceneObject> _itemPrefab;
  engine::Ref<engine::SceneObject> _rowPrefab;  // carries a HorizontalLayoutGroup
  engine::Ref<engine::SceneObject> _messageRow;
  engine::Ref<framework::LocalizedGlyphtextUGUI> _txtMessage;
  engine::Ref<engine::Picture> _messageIcon;
  engine::Ref<engine::ScrollRect> _scrollRect;

  std::vector<engine::Ref<engine::SceneObject>> _currentRows;
  std::deque<engine::Ref<engine::SceneObject>> _recycledRows, _recycledItems;
  bool _changed = false;  // the message was shown or hidden on purpose
};

}  // namespace toolkit

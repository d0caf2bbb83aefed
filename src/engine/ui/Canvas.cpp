/*
 * Walks a tree of interface objects twice over: once to draw it, once to collect what a touch
 * meets. Both walks start at a canvas that sorts itself, fit the outermost canvas first and visit
 * an object before its children, so later entries lie further in front. Modifiers on the objects
 * steer both, and a nested canvas with its own sorting is left out, to be walked from its own
 * entry points. Mode, camera and scale come from the outermost canvas.
 */
#include "engine/ui/Canvas.h"

#include "engine/app/Input.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvent.h"
#include "engine/world/Camera.h"

namespace engine {

namespace {

// Runs over the object's running modifiers without a list of its own: objects are many.
template <class F>
void EachModifier(const SceneObject* object, F&& call) {
  for (Component* c : object->Components()) {
    if (!c->IsEnabled()) continue;
    if (auto* modifier = detail::CastComponent<CanvasModifier>(c)) call(*modifier);
  }
}

// Long lists lie mostly outside of their view. Shadows and overflowing text need some room.
bool IsClippedAway(const SceneObject* object, const CanvasPainter& painter) {
  if (!painter.clip || !object->Rect()) return false;
  Rect r = painter.PixelsOf(*object, object->Rect()->Rect()), c = *painter.clip;
  // The margin is the object's own size on each side. With a clip ending at x = 120, a 100 wide
  // object is still drawn at x = 200 (200 - 100 = 100) but skipped at x = 250 (150).
  return r.Right() + r.width < c.x || r.x - r.width > c.Right() || r.Top() + r.height < c.y ||
         r.y - r.height > c.Top();
}

}  // namespace

ENGINE_ENUM(CanvasMode, Overlay, Camera, World);

ENGINE_TYPE(Canvas) {
  type.Base<Component>();
  ENGINE_FIELDS(mode, sortingLayer, order, overrideSorting, worldCamera, planeDistance, reference,
                match);
}

engine::Rect CanvasPainter::PixelsOf(const SceneObject& object, engine::Rect rect) const {
  Mat4 place = Place(object);
  // A turned rect is no longer upright on the screen, so the result is the upright box around all
  // four corners.
  float left = 1e9f, bottom = 1e9f, right = -1e9f, top = -1e9f;
  for (Vec2 corner : {Vec2{rect.x, rect.y}, Vec2{rect.Right(), rect.y},
                      Vec2{rect.Right(), rect.Top()}, Vec2{rect.x, rect.Top()}}) {
    Vec3 p = place.Point(corner);
    if (camera) p = camera->WorldToScreen(p);
    left = std::min(left, p.x), right = std::max(right, p.x);
    bottom = std::min(bottom, p.y), top = std::max(top, p.y);
  }
  return {left, bottom, right - left, top - bottom};
}

Canvas* Canvas::Of(const SceneObject* object) {
  return object ? object->GetInParents<Canvas>() : nullptr;
}

Canvas* Canvas::Root() const {
  auto* root = const_cast<Canvas*>(this);
  // Goes on to the top instead of stopping at the first canvas: the last one found is the
  // outermost. Disabled ones count too.
  for (SceneObject* o = Owner()->Parent(); o; o = o->Parent()) {
    if (auto* canvas = o->Get<Canvas>()) root = canvas;
  }
  return root;
}

engine::Camera* Canvas::ViewCamera() const {
  Canvas* root = Root();
  if (root->mode == CanvasMode::Overlay) return nullptr;
  return root->worldCamera ? root->worldCamera.Get() : Camera::Main();
}

engine::Rect Canvas::PixelRect() const {
  engine::Camera* camera = ViewCamera();
  if (camera) return camera->PixelRect();
  return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

float Canvas::ScaleFactor() const {
  Canvas* root = Root();
  if (root != this) return root->ScaleFactor();
  if (mode == CanvasMode::World) return 1;
  Vec2 size = PixelRect().Size();
  if (size.x <= 0 || size.y <= 0 || reference.x <= 0 || reference.y <= 0) return 1;
  // With the reference 1080 x 1920 and match 0.5, a 1080 x 2400 screen fits by 1 and 1.25; the
  // blend is 1.118, but the minimum holds it at 1. A 2160 x 1920 screen fits by 2 and 1 and gets
  // 1.414.
  Vec2 fit{size.x / reference.x, size.y / reference.y};
  // On tall phones everything keeps its width.
  return std::min(fit.x, std::pow(fit.x, 1 - match) * std::pow(fit.y, match));
}

void Canvas::Fit() {
  if (mode == CanvasMode::World || !IsRoot()) return;
  if (!Owner()->Rect()) Owner()->Add<RectTransform>();
  RectTransform* rect = Owner()->Rect();
  engine::Rect pixels = PixelRect();
  // Without an area there is nothing to fit, so the last size stays.
  if (pixels.width <= 0 || pixels.height <= 0) return;
  float scale = ScaleFactor();
  rect->SetPivot({0.5f, 0.5f});
  rect->SetSize(pixels.Size() / scale);
  Vec3 position = pixels.Center();
  Quat rotation;
  if (engine::Camera* camera = ViewCamera()) {
    Vec3 center = pixels.Center(), above{center.x, pixels.Top(), planeDistance};
    center.z = planeDistance;
    position = camera->ScreenToWorld(center);
    // Both points lie at the same depth, half a view's height apart. Their distance over half the
    // height in pixels is the world length of one pixel there: 5 units over 1200 pixels make
    // 1/240.
    scale *= Distance(position, camera->ScreenToWorld(above)) / (pixels.height / 2);
    rotation = camera->Owner()->Rotation();
  }
  // Runs every frame and before each draw and cast, so the transform is written only where a value
  // differs.
  if (Owner()->LocalScale() != Vec3{scale, scale, scale}) {
    Owner()->SetLocalScale({scale, scale, scale});
  }
  if (Owner()->Position() != position) Owner()->SetPosition(position);
  if (Owner()->Rotation() != rotation) Owner()->SetRotation(rotation);
}

int Canvas::OverlayOrder() const {
  // The layer outweighs the order while orders stay within 16 bits: layer 1 with order -10 gives
  // 65526, still above layer 0 with order 100.
  return sortingLayer.id * 0x10000 + order;
}

void Canvas::DrawOverlay(DrawList& list) {
  // A nested canvas without its own sorting is drawn in the walk of the canvas around it; drawing
  // it here too would double it.
  if (Root()->mode != CanvasMode::Overlay || !SortsItself()) return;
  DrawAll(list, nullptr);
}

bool Canvas::MayBeSeenBy(const engine::Camera& camera) const {
  Canvas* root = Root();
  if (root->mode == CanvasMode::Overlay || !SortsItself()) return false;
  return root->mode == CanvasMode::World || ViewCamera() == &camera;
}

void Canvas::Draw(DrawList& list, const engine::Camera& camera) {
  if (MayBeSeenBy(camera)) DrawAll(list, &camera);
}

void Canvas::DrawAll(DrawList& list, const engine::Camera* camera) {
  Root()->Fit();
  CanvasPainter painter{.list = list, .camera = camera};
  // A nested canvas starts in the middle of the tree, so the walk never passes the groups above
  // it; their alpha has to be fetched beforehand.
  painter.alpha = CanvasGroup::AlphaOf(Owner()->Parent());
  DrawTree(Owner(), painter);
}

bool Canvas::IsOther(const SceneObject* object) const {
  // The canvas that starts a walk must not stop it. Others stop it only while enabled; a disabled
  // one is walked as an ordinary object.
  if (object == Owner()) return false;
  auto* canvas = object->Get<Canvas>();
  return canvas && canvas->overrideSorting && canvas->IsEnabled();
}

// The painter is passed by value, so what modifiers change in it reaches this subtree but not the
// siblings.
void Canvas::DrawTree(SceneObject* object, CanvasPainter painter) {
  if (!object->IsActive() || IsOther(object)) return;
  // Cleared because the parent's copy may have it set, which concerns the parent's graphics alone.
  painter.skipsGraphic = false;
  EachModifier(object, [&](CanvasModifier& m) { m.BeginDraw(painter); });
  if (painter.alpha > 0) {
    // Being clipped away skips only the object's own graphics. Its children may lie elsewhere and
    // are tested for themselves.
    painter.skipsGraphic = painter.skipsGraphic || IsClippedAway(object, painter);
    for (Component* c : object->Components()) {
      if (painter.skipsGraphic || !c->IsEnabled()) continue;
      if (auto* graphic = detail::CastComponent<Graphic>(c)) graphic->Draw(painter);
    }
    if (object->ChildCount() > 0) {
      CanvasPainter inner = painter;
      EachModifier(object, [&](CanvasModifier& m) { m.BeginChildren(inner); });
      for (SceneObject* child : object->Children()) DrawTree(child, inner);
    }
  }
  // Reached even at alpha 0, so each BeginDraw gets its EndDraw.
  EachModifier(object, [&](CanvasModifier& m) { m.EndDraw(painter); });
}

void Canvas::Cast(Vec2 screen, std::vector<PointerHit>& hits) {
  if (!SortsItself() || !IsActiveAndEnabled()) return;
  Root()->Fit();
  bool blocks = true;
  for (SceneObject* o = Owner()->Parent(); o; o = o->Parent()) {
    auto* group = o->Get<CanvasGroup>();
    if (!group || !group->IsEnabled()) continue;
    blocks = blocks && group->blocksPointer;
    // The nearest group comes first. One that ignores its parents still counts itself, then ends
    // the search.
    if (group->ignoreParentGroups) break;
  }
  size_t first = hits.size();
  engine::Camera* camera = ViewCamera();
  CastTree(Owner(), screen, camera, blocks, hits);
  CanvasMode space = Root()->mode;
  // Hits before `first` belong to earlier casts and stay untouched; depth counts from 0 within
  // this canvas.
  for (size_t i = first; i < hits.size(); ++i) {
    PointerHit& hit = hits[i];
    hit.camera = camera;
    hit.plane = space == CanvasMode::Overlay  ? PointerHit::Overlay
                : space == CanvasMode::Camera ? PointerHit::CameraCanvas
                                              : PointerHit::World;
    hit.sortingLayer = sortingLayer.id;
    hit.sortingOrder = order;
    hit.distance = space == CanvasMode::World && camera ? camera->DistanceTo(SortPoint()) : 0;
    hit.depth = static_cast<int>(i - first);
  }
}

void Canvas::CastTree(SceneObject* object, Vec2 screen, const engine::Camera* camera, bool blocks,
                      std::vector<PointerHit>& hits) {
  if (!object->IsActive() || IsOther(object)) return;
  bool open = true;
  EachModifier(object, [&](CanvasModifier& m) { open = open && m.LetsTouch(screen, camera); });
  // A refusing modifier closes the whole subtree, not just this object.
  if (!open) return;
  if (auto* group = object->Get<CanvasGroup>(); group && group->IsEnabled()) {
    // If groups above don't block, one that ignores them and blocks turns this on again for its
    // subtree. That is why the walk goes on to the children even while it is off.
    blocks = (blocks || group->ignoreParentGroups) && group->blocksPointer;
  }
  for (Component* c : object->Components()) {
    auto* graphic = blocks && c->IsEnabled() ? detail::CastComponent<Graphic>(c) : nullptr;
    if (!graphic || !graphic->raycastTarget || !object->Rect()) continue;
    std::optional<Vec3> world = object->Rect()->ScreenToWorld(screen, camera);
    if (!world) continue;
    if (graphic->Contains(object->WorldMatrix().Inverse().Point(*world).XY())) {
      hits.push_back({.object = object, .worldPosition = *world});
    }
  }
  for (SceneObject* child : object->Children()) CastTree(child, screen, camera, blocks, hits);
}

}  // namespace engine

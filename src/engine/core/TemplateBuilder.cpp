/*
 * Turns authored JSON into object trees in two passes. Expand first folds each named template and
 * what is laid over it into one plain JSON tree, which is then made into objects and components.
 * References and event calls are only queued while components are read and are resolved once
 * everything stands, for they may name objects made later. Build runs both passes at once;
 * otherwise MakeNext must be called until it returns false before ResolveNext is. The queues hold
 * addresses inside components, so these must outlive the resolving.
 */
#include "engine/core/TemplateBuilder.h"

#include <cctype>

#include "engine/core/GameRun.h"
#include "engine/core/IFromFile.h"

namespace engine {

namespace {

bool IsComponentKey(const std::string& key) {
  return !key.empty() && std::isupper(static_cast<unsigned char>(key[0]));
}

// Objects merge key by key at any depth; a list or plain value replaces what was there. {"y": 5}
// laid over {"x": 1, "y": 2} gives x 1 and y 5.
void MergeFields(Json& base, const Json& over) {
  if (!base.is_object() || !over.is_object()) {
    base = over;
    return;
  }
  for (const auto& [key, value] : over.items()) {
    if (base.contains(key)) {
      MergeFields(base[key], value);
    } else {
      base[key] = value;
    }
  }
}

std::string PlaceOf(const SceneObject* object) {
  return object->Parent() ? PlaceOf(object->Parent()) + "/" + object->Name() : object->Name();
}

// Tries the path from the object before trying it from each descendant, depth first, and the first
// match ends the search. Callers compare the object's own name themselves.
SceneObject* FindBelow(SceneObject* object, std::string_view path) {
  if (SceneObject* found = object->Find(path)) return found;
  for (SceneObject* child : object->Children()) {
    if (SceneObject* found = FindBelow(child, path)) return found;
  }
  return nullptr;
}

// A text of spaces alone comes out empty: the first erase takes it all, and npos + 1 is 0 for the
// second.
std::string Trim(std::string text) {
  text.erase(0, text.find_first_not_of(' '));
  text.erase(text.find_last_not_of(' ') + 1);
  return text;
}

}  // namespace

// Reads one component; references wait until the whole tree stands.
class TemplateBuilder::Reader : public ValueReader {
 public:
  Reader(TemplateBuilder& builder, SceneObject* object)
      : ValueReader(Mode::Authored), _builder(builder), _object(object) {}

 protected:
  void ReadReference(const Json& json, const ValueType& type, void* ref) override {
    if (json.is_null()) {
      type.setReference(ref, nullptr);
      return;
    }
    if (!json.is_string()) Fail("expected a name or path, found " + json.dump());
    // The address of the reference is kept, so the field it lies in must stay in place until
    // Resolve writes to it. Place() is taken now, since the reader will have moved on by then.
    _builder._links.push_back({&type, ref, json.get<std::string>(), _object, Place()});
  }

  void ReadBoundEvent(const Json& json, void* event) override {
    auto* bound = static_cast<BoundEventBase*>(event);
    if (json.is_string()) {
      _builder._bindings.push_back({bound, json.get<std::string>(), _object, Place()});
    } else if (json.is_array()) {
      for (const Json& call : json) ReadBoundEvent(call, event);
    } else {
      Fail("expected \"Object.Method\" or a list of such");
    }
  }

 private:
  std::string Place() const {
    std::string place;
    for (const std::string& part : _place) place += (place.empty() ? "" : ".") + part;
    return place;
  }

  TemplateBuilder& _builder;
  SceneObject* _object;

 public:
  void Component(const std::string& key) { _place.assign(1, key); }
};

void TemplateBuilder::Fail(const SceneObject* object, const std::string& what) const {
  throw AssetError(_file + ": " + PlaceOf(object) + ": " + what);
}

Json TemplateBuilder::Expand(const Json& object, const std::string& file) {
  if (!object.is_object()) {
    throw AssetError(file + ": expected an object, found " + object.dump().substr(0, 60));
  }
  // Without a template the base is empty, yet the overlay still runs: it is what expands the
  // children.
  Json base = Json::object();
  if (object.contains("template")) {
    try {
      base = GameRun::Current().assets->ExpandedTemplate(object["template"].get<std::string>());
    } catch (const AssetError& e) {
      throw AssetError(file + ": " + e.what());
    }
  }
  return Overlay(std::move(base), object, file);
}

Json TemplateBuilder::Overlay(Json base, const Json& over, const std::string& file) {
  for (const auto& [key, value] : over.items()) {
    if (key == "template") continue;
    // "Panel/Title:Label" is cut at the colon into the path "Panel/Title" and an object with the
    // single key "Label", which is laid over that child. The child must be in base by then.
    if (size_t colon = key.find(':'); colon != std::string::npos) {
      OverlayBelow(base, key.substr(0, colon), Json{{key.substr(colon + 1), value}}, file);
    } else if (key == "children") {
      Json& children = base["children"];
      if (children.is_null()) children = Json::array();
      for (const Json& child : value) OverlayChild(children, child, file);
    } else if (IsComponentKey(key) && value.is_null()) {
      base.erase(key);
    } else if (base.contains(key)) {
      MergeFields(base[key], value);
    } else {
      base[key] = value;
    }
  }
  return base;
}

// "Panel/Title:Label" is the component of a child that is there already.
void TemplateBuilder::OverlayBelow(Json& object, const std::string& path, const Json& over,
                                   const std::string& file) {
  size_t slash = path.find('/');
  std::string name = path.substr(0, slash);
  if (object.contains("children")) {
    for (Json& child : object["children"]) {
      // Only the first child of that name is entered. "Panel/Title" goes into Panel with the rest
      // "Title", where no slash is left and the overlay is applied.
      if (child.value("name", "") != name) continue;
      if (slash != std::string::npos)
        return OverlayBelow(child, path.substr(slash + 1), over, file);
      child = Overlay(std::move(child), over, file);
      return;
    }
  }
  throw AssetError(file + ": the template has no child \"" + name + "\"");
}

// A child named like one of the template's changes that one.
void TemplateBuilder::OverlayChild(Json& children, const Json& child, const std::string& file) {
  // A child with its own template is always added as a new one, even when its name is taken.
  if (child.is_object() && child.contains("name") && !child.contains("template")) {
    for (size_t i = 0; i < children.size(); ++i) {
      if (children[i].value("name", "") != child["name"].get<std::string>()) continue;
      if (child.value("remove", false)) {
        children.erase(i);
      } else {
        children[i] = Overlay(std::move(children[i]), child, file);
      }
      return;
    }
  }
  children.push_back(Expand(child, file));
}

SceneObject* TemplateBuilder::Build(const Json& expanded, const std::string& name,
                                    SceneObject* parent,
                                    const std::function<void(SceneObject*)>& made) {
  _template = true;
  SceneObject* root = Make(expanded, name, parent, nullptr);
  while (MakeNext()) {
  }
  // Known before its references are resolved, since templates may name each other.
  made(root);
  while (ResolveNext()) {
  }
  return root;
}

bool TemplateBuilder::MakeNext() {
  if (_unmade.empty()) return false;
  // Copied and popped before Make, which pushes the children onto the same list and may move its
  // storage.
  Unmade next = _unmade.back();
  _unmade.pop_back();
  Make(*next.json, "Object", next.parent, next.scene);
  return true;
}

// Its children wait until it stands.
SceneObject* TemplateBuilder::Make(const Json& json, const std::string& name, SceneObject* parent,
                                   Scene* scene) {
  auto* object = new SceneObject(SceneObject::Detached{}, json.value("name", name), _template);
  // Attached before its place and components are read, so that a failure in them can name the
  // whole path.
  object->Attach(parent, scene);
  if (!parent) _roots.push_back(object);
  object->_activeSelf = json.value("active", true);
  object->_layer = json.value("layer", parent ? parent->Layer() : 0);
  ReadPlace(json, object);
  ReadComponents(json, object);
  if (auto children = json.find("children"); children != json.end()) {
    // Pushed last to first because MakeNext takes from the back. With children A and B, A is made,
    // then all below A, then B, so siblings are attached in written order.
    for (size_t i = children->size(); i-- > 0;) {
      _unmade.push_back({&(*children)[i], object, scene});
    }
  }
  return object;
}

void TemplateBuilder::ReadPlace(const Json& json, SceneObject* object) {
  auto numbers = [&](const char* key, Vec3 otherwise) {
    auto it = json.find(key);
    if (it == json.end()) return otherwise;
    // One number means an even scale or, for the others, the z part: "rotation": 90 turns about z,
    // "scale": 2 gives {2, 2, 2}.
    if (it->is_number()) {
      float value = it->get<float>();
      return std::string_view(key) == "scale" ? Vec3{value, value, value} : Vec3{0, 0, value};
    }
    if (!it->is_array() || it->size() < 2 || it->size() > 3) {
      Fail(object, std::string(key) + " must be a number or a list of two or three");
    }
    // A list of two keeps the default z, which is 0 for position and rotation but 1 for scale.
    return Vec3{(*it)[0].get<float>(), (*it)[1].get<float>(),
                it->size() == 3 ? (*it)[2].get<float>() : otherwise.z};
  };
  object->SetLocalPosition(numbers("position", {}));
  object->SetLocalRotation(Quat::Euler(numbers("rotation", {})));
  object->SetLocalScale(numbers("scale", {1, 1, 1}));
}

void TemplateBuilder::ReadComponents(const Json& json, SceneObject* object) {
  for (const auto& [key, value] : json.items()) {
    if (!IsComponentKey(key)) {
      static const std::vector<std::string> kKnown = {"name",  "active",   "layer",   "position",
                                                      "scale", "rotation", "children"};
      if (std::find(kKnown.begin(), kKnown.end(), key) != kKnown.end()) continue;
      if (!types::Find(key)) Fail(object, "unknown key \"" + key + "\"");
    }
    // "Button#2" is a second component of the type.
    const TypeInfo* type = types::Find(std::string_view(key).substr(0, key.find('#')));
    if (!type || !type->isComponent || !type->create) {
      Fail(object, "unknown component \"" + key + "\"");
    }
    class Component* component = object->Add(*type);
    if (auto* fromFile = dynamic_cast<IFromFile*>(component)) fromFile->SetFile(_file);
    if (value.is_boolean()) {
      component->SetEnabled(value.get<bool>());
      continue;
    }
    const Json* fields = &value;
    Json others;
    // Unless the type has a field of that name, "enabled" is the component's own switch. It is
    // taken out of a copy, so that ReadRecord gets nothing but fields and the source JSON stays
    // whole.
    if (value.is_object() && value.contains("enabled") && !type->Field("enabled")) {
      component->SetEnabled(value["enabled"].get<bool>());
      others = value;
      others.erase("enabled");
      fields = &others;
    }
    Reader reader(*this, object);
    reader.Component(key);
    try {
      // dynamic_cast to void* gives the start of the whole object, which may differ from where its
      // Component part lies.
      reader.ReadRecord(*fields, *type, dynamic_cast<void*>(component));
    } catch (const json::Error& e) {
      Fail(object, e.what());
    } catch (const Json::exception& e) {
      Fail(object, key + ": " + e.what());
    }
  }
}

bool TemplateBuilder::ResolveNext() {
  if (_resolvedLinks < _links.size()) {
    Resolve(_links[_resolvedLinks++]);
  } else if (_resolvedBindings < _bindings.size()) {
    Resolve(_bindings[_resolvedBindings++]);
  } else {
    return false;
  }
  return true;
}

SceneObject* TemplateBuilder::FindObject(SceneObject* from, const std::string& path) const {
  if (path.empty() || path == ".") return from;
  // "../Title" goes on from the parent with "Title"; ".." goes on with an empty path, which is the
  // parent itself. Going above the root finds nothing.
  if (path == ".." || path.starts_with("../")) {
    SceneObject* parent = from->Parent();
    return parent ? FindObject(parent, path.size() > 2 ? path.substr(3) : "") : nullptr;
  }
  // The nearest one wins, so that a template's own names hold inside it.
  for (SceneObject* scope = from; scope; scope = scope->Parent()) {
    // Each round takes in a wider tree: for "Title" asked by a button, first the button and all
    // below it, then its parent's tree, and so on up to the root.
    if (scope->Name() == path) return scope;
    if (SceneObject* found = FindBelow(scope, path)) return found;
  }
  // In a scene the other roots are tried too, and a path may start with a root's name:
  // "Canvas/Panel" looks for "Panel" from Canvas.
  if (Scene* scene = from->InScene()) {
    for (SceneObject* root : scene->Roots()) {
      if (root->Name() == path) return root;
      if (path.starts_with(root->Name() + "/")) {
        if (SceneObject* found = root->Find(path.substr(root->Name().size() + 1))) return found;
      }
      if (SceneObject* found = FindBelow(root, path)) return found;
    }
  }
  return nullptr;
}

Tracked* TemplateBuilder::FindAsset(const ValueType& type, std::string path) {
  if (path.starts_with('@')) path.erase(0, 1);
  ValueType probe = type;
  // A scratch reference of the asked type serves as a test: setReference accepts a candidate only
  // if it fits, and the real reference stays untouched. The count is rounded up so the block holds
  // at least type.size bytes, aligned for any ordinary type.
  std::vector<std::max_align_t> memory(type.size / sizeof(std::max_align_t) + 1);
  type.construct(memory.data());
  auto fits = [&](Tracked* candidate) {
    return candidate && probe.setReference(memory.data(), candidate) ? candidate : nullptr;
  };
  AssetStore& assets = *GameRun::Current().assets;
  if (type.target != ValueType::Target::Scene) {
    if (Tracked* asset =
            fits(assets.Load(type.record ? type.record() : RawTypeOf<Asset>(), path))) {
      return asset;
    }
  }
  // A template is tried after a plain asset: its root first, then its components in hierarchy
  // order, inactive ones included.
  if (type.target != ValueType::Target::Asset) {
    if (SceneObject* root = assets.LoadTemplate(path)) {
      if (Tracked* found = fits(root)) return found;
      for (class Component* c : root->GetAllInChildren<class Component>(true)) {
        if (Tracked* found = fits(c)) return found;
      }
    }
  }
  return nullptr;
}

void TemplateBuilder::Resolve(const Link& link) {
  const std::string& target = link.target;
  if (link.type->target == ValueType::Target::Asset || target.starts_with('@')) {
    Tracked* asset = FindAsset(*link.type, target);
    if (!asset) Fail(link.from, link.place + ": there is no asset \"" + target + "\" of that type");
    link.type->setReference(link.ref, asset);
    return;
  }
  size_t colon = target.find(':');
  // Without a colon substr takes the whole target; ":Label" leaves an empty path, which means the
  // object that holds the reference.
  SceneObject* object = FindObject(link.from, target.substr(0, colon));
  if (!object) Fail(link.from, link.place + ": there is no object \"" + target + "\"");
  // With no component named, the object itself is tried first, then the first component that the
  // reference accepts.
  if (colon == std::string::npos && link.type->setReference(link.ref, object)) return;
  std::string wanted = colon == std::string::npos ? "" : target.substr(colon + 1);
  for (class Component* c : object->Components()) {
    if (!wanted.empty() && c->Type().name != wanted) continue;
    if (link.type->setReference(link.ref, c)) return;
  }
  Fail(link.from, link.place + ": \"" + target + "\" has no such component");
}

// Traced for "Shop/Close:Button.Press(3)": the bracket splits off the argument 3, the last dot the
// method Press, the colon the component Button, and "Shop/Close" is left as the object's path.
void TemplateBuilder::Resolve(const Binding& binding) {
  std::string call = binding.call;
  BoundCall bound;
  auto fail = [&](const std::string& what) {
    Fail(binding.from, binding.place + ": \"" + call + "\": " + what);
  };
  // Target[:Component].Method[(argument)]
  size_t open = call.find('(');
  std::string path = call.substr(0, open);
  if (open != std::string::npos) {
    if (call.back() != ')') fail("the closing bracket is missing");
    std::string text = Trim(call.substr(open + 1, call.size() - open - 2));
    bound.hasArgument = !text.empty();
    if (text.starts_with('#')) {
      SceneObject* object = FindObject(binding.from, text.substr(1));
      if (!object) fail("there is no object " + text.substr(1));
      bound.argument = Ref<Object>(object);
    } else if (text.starts_with('@')) {
      static const ValueType* any = ValueTypeOf<Ref<Object>>();
      Tracked* asset = FindAsset(*any, text);
      if (!asset) fail("there is no asset " + text);
      bound.argument = Ref<Object>(dynamic_cast<Object*>(asset));
    } else if (bound.hasArgument) {
      // Text in single quotes is turned into proper JSON, which escapes double quotes and
      // backslashes inside it for the parse below.
      if (text.front() == '\'') text = Json(text.substr(1, text.size() - 2)).dump();
      Json value = Json::parse(text, nullptr, false);
      if (value.is_discarded()) {
        bound.argument = text;  // an enumeration's member
      } else if (value.is_boolean()) {
        bound.argument = value.get<bool>();
      } else if (value.is_number_integer()) {
        bound.argument = value.get<int64_t>();
      } else if (value.is_number()) {
        bound.argument = value.get<double>();
      } else if (value.is_string()) {
        bound.argument = value.get<std::string>();
      }
    }
  }
  // The last dot counts, so "../Panel.Show" gives the path "../Panel". The argument is already
  // gone, and with it a dot as in 2.5.
  size_t dot = path.rfind('.');
  if (dot == std::string::npos) fail("expected Object.Method");
  std::string method = path.substr(dot + 1);
  path = path.substr(0, dot);
  std::string wanted;
  if (size_t colon = path.find(':'); colon != std::string::npos) {
    wanted = path.substr(colon + 1);
    path = path.substr(0, colon);
  }
  if (path.starts_with('@')) {
    static const ValueType* any = ValueTypeOf<Ref<Asset>>();
    auto* asset = dynamic_cast<Object*>(FindAsset(*any, path));
    if (!asset) fail("there is no such asset");
    bound.target = asset;
    bound.method = types::Find(typeid(*asset))->Method(method);
  } else {
    SceneObject* object = FindObject(binding.from, path);
    if (!object) fail("there is no object \"" + path + "\"");
    for (class Component* c : object->Components()) {
      if (bound.method || (!wanted.empty() && c->Type().name != wanted)) continue;
      bound.method = c->Type().Method(method);
      bound.target = c;
    }
    // The object's own methods come last and only if no component was named, so
    // "Menu.SetActive(false)" works, while a component with a SetActive would go first.
    if (!bound.method && wanted.empty()) {
      bound.method = TypeOf<SceneObject>().Method(method);
      bound.target = object;
    }
  }
  if (!bound.method) fail("there is no method \"" + method + "\"");
  binding.event->Calls().push_back(std::move(bound));
}

ENGINE_TYPE(SceneObject) {
  ENGINE_METHODS(SetActive);
}

}  // namespace engine

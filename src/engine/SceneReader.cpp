#include "engine/SceneReader.h"

#include <pugixml.hpp>

#include "engine/App.h"
#include "engine/Machine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

namespace Veltharn::engine {

namespace {

using Ids = std::unordered_map<std::string, Ref<Object>>;

// A file that others refer to.
struct SceneFile {
  Node root;  // never active
  Ids ids;
};
struct SceneFiles {
  explicit SceneFiles(App&) {}
  std::unordered_map<std::string, std::unique_ptr<SceneFile>> byName;
};

bool UpperCase(std::string_view name) { return !name.empty() && name[0] >= 'A' && name[0] <= 'Z'; }

// Attributes that any element with a node may have.
bool IsPlace(std::string_view name) {
  static constexpr std::string_view places[] = {"name",  "active", "pos",    "rot",   "scale",  "size",
                                                "width", "height", "anchor", "pivot", "stretch"};
  return std::find(std::begin(places), std::end(places), name) != std::end(places);
}

const SceneFile& Template(const std::string& file);

// One file in two steps: all nodes and components first, then their fields, so that references can point
// forward.
class FileReader : public RefResolver {
 public:
  FileReader(std::string name, const FileReader* outer) : name_(std::move(name)), outer_(outer) {}

  // `values` for what the file leaves open: the attributes of the element that includes it.
  bool Build(Node& root, pugi::xml_node values = {});
  void Fill();
  bool Resolve(std::string_view reference, RefSlot slot) override;
  const FileReader* IncludedAs(std::string_view id) const;  // what the Include with that id brought
  const Ids& ids() const { return ids_; }
  bool Leaves(std::string_view value) const {  // open
    return std::find(open_.begin(), open_.end(), value) != open_.end();
  }

 private:
  struct Item {
    Node* node;
    Component* component;  // the one that the element is named after
    pugi::xml_node element;
    bool ownNode;
    const FileReader* included = nullptr;
  };

  bool Parse();
  bool PutValues(pugi::xml_node given);
  void BuildChildren(Node& parent, Node& inside, pugi::xml_node element, bool top = false);
  void BuildNode(Node& parent, pugi::xml_node element, const ClassInfo* info);
  void Include(Node& parent, pugi::xml_node element);
  void NameObject(pugi::xml_node element, Object& object);

  void FillItem(const Item& item);
  void BindByName(const Item& item, const std::string& frame);
  void PlaceNode(const Item& item);
  static void FitPicture(Node& node);
  bool SetField(Component& component, pugi::xml_attribute attribute);
  void SetValue(const FieldType& type, void* object, const char* field, const char* text);
  void FillRecords(const Item& item);
  bool FillRecord(Component& component, pugi::xml_node element);
  void FillValue(const FieldType& type, void* value, pugi::xml_node element);
  void FillEntry(const FieldType& type, void* value, pugi::xml_node element);
  template <class T>
  bool Read(pugi::xml_attribute attribute, T& value);

  void Error(pugi::xml_node where, const std::string& cause) { ErrorAt(where.offset_debug(), cause); }
  void ErrorAt(ptrdiff_t offset, const std::string& cause);

  std::string name_;
  const FileReader* outer_;
  std::vector<std::string> open_;  // names of the values that an Include may set
  Ids ids_;
  std::string text_;
  pugi::xml_document document_;
  std::vector<Item> items_;
  std::vector<std::unique_ptr<FileReader>> included_;
  pugi::xml_node current_;
  std::string problem_;
};

void FileReader::ErrorAt(ptrdiff_t offset, const std::string& cause) {
  const auto end = text_.begin() + std::clamp<ptrdiff_t>(offset, 0, std::ssize(text_));
  const auto line = 1 + std::count(text_.begin(), end, '\n');
  App::Get().Report("assets/scenes/" + name_ + ".xml:" + std::to_string(line) + ": " + cause);
}

// ------------------------------------------------------------------------------------------------- nodes

bool FileReader::Parse() {
  const auto result = document_.load_buffer(text_.data(), text_.size());
  if (!result) ErrorAt(result.offset, result.description());
  document_.find_node([this](pugi::xml_node element) {
    for (const pugi::xml_attribute attribute : element.attributes())
      if (attribute != element.attribute(attribute.name()))
        Error(element, std::string("'") + attribute.name() + "' is given twice");
    return false;  // all of them
  });
  return static_cast<bool>(result);
}

// Writes "{name}" out wherever the file has it; the attributes of its <Scene> name the values and their
// defaults.
bool FileReader::PutValues(pugi::xml_node given) {
  const std::string written = text_;
  for (const pugi::xml_attribute value : document_.first_child().attributes()) {
    open_.push_back(value.name());
    // On an Include such a name means the place of what is included.
    if (IsPlace(value.name()) || FieldsOf<LayoutElement>().Find(value.name()))
      Error(document_.first_child(), "a value cannot be called '" + open_.back() + "'");
    const std::string mark = '{' + open_.back() + '}',
                      text = given.attribute(value.name()).as_string(value.value());
    for (size_t at = 0; (at = text_.find(mark, at)) != text_.npos; at += text.size())
      text_.replace(at, mark.size(), text);
  }
  return text_ == written || Parse();
}

bool FileReader::Build(Node& root, pugi::xml_node values) {
  if (!TheMachine().ReadFile("scenes/" + name_ + ".xml", text_)) {
    App::Get().Report("assets/scenes/" + name_ + ".xml: no such file");
    return false;
  }
  if (!Parse()) return false;
  const auto wrapped = [&] {
    const pugi::xml_node first = document_.first_child();
    return std::string_view(first.name()) == "Scene" && !first.next_sibling();
  };
  if (wrapped() && !PutValues(values)) return false;
  BuildChildren(root, root, wrapped() ? document_.first_child() : document_, true);
  return true;
}

// Components go on `parent`, nodes go `inside`.
void FileReader::BuildChildren(Node& parent, Node& inside, pugi::xml_node element, bool top) {
  for (const pugi::xml_node child : element.children()) {
    const std::string_view name = child.name();
    if (child.type() != pugi::node_element) {
      Error(child, "text outside of a field");
    } else if (name == "Node" || name == "Rect") {
      BuildNode(inside, child, nullptr);
    } else if (name == "Include") {
      Include(inside, child);
    } else if (!UpperCase(name)) {
      // A field of the widget around it; looked at once all components are there.
      if (top) Error(child, "a field outside of a component: '" + std::string(name) + "'");
    } else if (const ClassInfo* info = ClassInfo::Find(name); !info) {
      Error(child, "unknown element '" + std::string(name) + "'");
    } else if (info->ownNode) {
      BuildNode(inside, child, info);
    } else if (top) {
      Error(child, "'" + std::string(name) + "' needs a node around it");
    } else {
      Component& component = parent.Add(*info);
      items_.push_back({&parent, &component, child, false});
      if (!info->fields().Find("id")) NameObject(child, component);
    }
  }
}

void FileReader::BuildNode(Node& parent, pugi::xml_node element, const ClassInfo* info) {
  Node& node = Node::Make(element.attribute("id").as_string(element.name()), &parent);
  if (parent.hasRect() || std::string_view(element.name()) == "Rect") node.SetRect({});
  Component* component = nullptr;
  if (info) {
    if (info->prepare) info->prepare(node);
    component = &node.Add(*info);
  }
  NameObject(element, node);
  // Needed before the children are made: they get a rectangle where their parent has one.
  for (const char* place : {"size", "width", "height", "anchor", "pivot", "stretch"})
    if (!node.hasRect() && element.attribute(place) && !(info && info->fields().Find(place)))
      node.SetRect({});
  items_.push_back({&node, component, element, true});
  BuildChildren(node, node, element);
}

void FileReader::Include(Node& parent, pugi::xml_node element) {
  const std::string file = element.attribute("file").as_string();
  for (const FileReader* reader = this; reader; reader = reader->outer_)
    if (reader->name_ == file) return Error(element, "'" + file + "' includes itself");
  included_.push_back(std::make_unique<FileReader>(file, this));
  const size_t before = parent.children().size();
  if (!included_.back()->Build(parent, element)) return Error(element, "cannot include '" + file + "'");
  if (parent.children().size() == before) return;
  Node& root = *parent.children()[before];
  root.name = element.attribute("id").as_string(root.name.c_str());
  NameObject(element, root);
  items_.push_back({&root, nullptr, element, true, included_.back().get()});
  const Ids& brought = included_.back()->ids();
  const auto slot = brought.find("slot");
  BuildChildren(root, slot == brought.end() ? root : *TargetAs<Node>(slot->second.get()), element);
}

void FileReader::NameObject(pugi::xml_node element, Object& object) {
  const std::string id = element.attribute("id").as_string();
  if (!id.empty() && !ids_.emplace(id, object).second) Error(element, "id '" + id + "' is used twice");
}

// ------------------------------------------------------------------------------------------------ fields

void FileReader::Fill() {
  // What is included comes first: the file around it may change it.
  for (const auto& reader : included_) reader->Fill();
  for (const Item& item : items_) FillItem(item);
}

template <class T>
bool FileReader::Read(pugi::xml_attribute attribute, T& value) {
  if (!attribute) return false;
  if (ParseField(attribute.value(), value)) return true;
  Error(current_, std::string("malformed ") + attribute.name() + " '" + attribute.value() + "'");
  return false;
}

void FileReader::FillItem(const Item& item) {
  current_ = item.element;
  if (item.ownNode) PlaceNode(item);
  for (const pugi::xml_attribute attribute : item.element.attributes()) {
    const std::string_view name = attribute.name();
    if (item.component && !(item.ownNode && name == "id") && SetField(*item.component, attribute)) continue;
    if (item.component && name == "ids") {
      BindByName(item, attribute.value());
      continue;
    }
    if (name == "id") continue;
    if (item.included && item.included->Leaves(name)) continue;
    bool found = false;
    if (item.ownNode) {
      found = IsPlace(name) || (name == "file" && item.included);
      for (size_t i = 0; i < item.node->components().size() && !found; ++i)
        found = SetField(*item.node->components()[i], attribute);
      if (!found && FieldsOf<LayoutElement>().Find(name))
        found = SetField(item.node->GetOrAdd<LayoutElement>(), attribute);
    }
    if (!found)
      Error(item.element, std::string(item.element.name()) + " has no field '" + std::string(name) + "'");
  }
  FillRecords(item);
  if (item.ownNode) FitPicture(*item.node);
}

// Each reference that is not written out has the id of its own name, in this file or in what `frame`
// includes.
void FileReader::BindByName(const Item& item, const std::string& frame) {
  for (const Field& field : item.component->info().fields().fields) {
    const std::string name(field.name);
    if (!field.type->ref || item.element.attribute(name.c_str())) continue;
    const std::string id = (ids_.count(name) ? "" : frame) + '#' + name;
    SetValue(*field.type, field.In(item.component), name.c_str(), id.c_str());
  }
}

// A picture without a size of its own takes that of its sprite; one side given, the other follows.
void FileReader::FitPicture(Node& node) {
  const Image* image = node.Get<Image>();
  UiRect rect = node.rect();
  if (!image || !image->sprite || rect.anchorMin != rect.anchorMax) return;
  const Vec2 sprite = image->sprite->size;
  if (!(sprite.x > 0 && sprite.y > 0)) return;
  if (rect.fitWidth && rect.fitHeight)
    rect.size = sprite;
  else if (rect.fitWidth)
    rect.size.x = rect.size.y * sprite.x / sprite.y;
  else if (rect.fitHeight)
    rect.size.y = rect.size.x * sprite.y / sprite.x;
  node.SetRect(rect);
}

void FileReader::PlaceNode(const Item& item) {
  Node& node = *item.node;
  const auto take = [&](const char* name) {
    const bool owned = item.component && item.component->info().fields().Find(name);
    return owned ? pugi::xml_attribute() : item.element.attribute(name);
  };
  Read(take("name"), node.name);
  if (bool active; Read(take("active"), active)) node.SetActive(active);
  if (Quat rotation; Read(take("rot"), rotation)) node.SetLocalRotation(rotation);
  if (Vec3 scale; Read(take("scale"), scale)) node.SetLocalScale(scale);
  Vec3 position;
  const bool placed = Read(take("pos"), position);
  if (!node.hasRect()) {
    if (placed) node.SetLocalPosition(position);
    return;
  }

  UiRect rect = node.rect();
  Vec2 anchor{0.5f, 0.5f};
  const bool anchored = Read(take("anchor"), anchor);
  const pugi::xml_attribute stretch = take("stretch");
  const std::string_view axes = stretch.value();
  if (stretch && axes != "x" && axes != "y" && axes != "xy")
    Error(item.element, "stretch is \"x\", \"y\" or \"xy\", not '" + std::string(axes) + "'");
  Vec2 size = rect.size;
  const bool both = Read(take("size"), size), wide = Read(take("width"), size.x) || both,
             high = Read(take("height"), size.y) || both;
  const auto along = [&](float Vec2::*axis, bool stretched, bool sized) {
    if (stretched) {
      rect.anchorMin.*axis = 0;
      rect.anchorMax.*axis = 1;
      rect.size.*axis = sized ? size.*axis : 0;
    } else if (anchored || stretch || sized) {
      if (rect.anchorMin.*axis != rect.anchorMax.*axis || anchored)
        rect.anchorMin.*axis = rect.anchorMax.*axis = anchor.*axis;
      if (sized) rect.size.*axis = size.*axis;
    }
  };
  along(&Vec2::x, axes.find('x') != axes.npos, wide);
  along(&Vec2::y, axes.find('y') != axes.npos, high);
  if (wide) rect.fitWidth = false;
  if (high) rect.fitHeight = false;
  Read(take("pivot"), rect.pivot);
  if (placed) rect.position = position.xy();
  node.SetRect(rect);
  if (position.z != 0) node.SetLocalPosition(Vec3(node.localPosition().xy(), position.z));
}

bool FileReader::SetField(Component& component, pugi::xml_attribute attribute) {
  const Field* field = component.info().fields().Find(attribute.name());
  if (field) SetValue(*field->type, field->In(&component), attribute.name(), attribute.value());
  return field != nullptr;
}

void FileReader::SetValue(const FieldType& type, void* object, const char* field, const char* text) {
  problem_ = "malformed or unknown value";
  if (!type.parse(object, text, this))
    Error(current_, std::string(field) + ": " + problem_ + " '" + text + "'");
}

void FileReader::FillRecords(const Item& item) {
  for (const pugi::xml_node child : item.element.children()) {
    if (child.type() != pugi::node_element) continue;
    if (UpperCase(child.name())) {
      if (!item.ownNode)
        Error(child, std::string(item.element.name()) + " cannot hold '" + child.name() + "'");
      continue;
    }
    // On a node, these are fields of its widget, or of what came with that.
    bool found = item.component && FillRecord(*item.component, child);
    for (size_t i = 0; item.ownNode && i < item.node->components().size() && !found; ++i)
      found = FillRecord(*item.node->components()[i], child);
    if (!found) Error(child, std::string(item.element.name()) + " has no field '" + child.name() + "'");
  }
}

bool FileReader::FillRecord(Component& component, pugi::xml_node element) {
  const Field* field = component.info().fields().Find(element.name());
  if (field) FillValue(*field->type, field->In(&component), element);
  return field != nullptr;
}

// One element is a record, an entry of a list, or a text too long for an attribute.
void FileReader::FillValue(const FieldType& type, void* value, pugi::xml_node element) {
  current_ = element;
  const bool repeated = static_cast<bool>(element.previous_sibling(element.name()));
  if (type.append) {
    if (!repeated) type.parse(value, "", this);  // what the constructor put there
    return FillEntry(*type.element, type.append(value), element);
  }
  if (repeated) return Error(element, std::string("'") + element.name() + "' is given twice");
  FillEntry(type, value, element);
}

void FileReader::FillEntry(const FieldType& type, void* value, pugi::xml_node element) {
  if (!type.record) return SetValue(type, value, element.name(), element.child_value());
  const FieldTable& table = type.record();
  for (const pugi::xml_attribute attribute : element.attributes()) {
    if (const Field* field = table.Find(attribute.name()))
      SetValue(*field->type, field->In(value), attribute.name(), attribute.value());
    else
      Error(element, std::string(element.name()) + " has no field '" + attribute.name() + "'");
  }
  for (const pugi::xml_node child : element.children()) {
    if (const Field* field = table.Find(child.name()))
      FillValue(*field->type, field->In(value), child);
    else
      Error(child, std::string(element.name()) + " has no field '" + child.name() + "'");
  }
}

// -------------------------------------------------------------------------------------------- references

bool FileReader::Resolve(std::string_view reference, RefSlot slot) {
  const size_t hash = reference.find('#');
  if (hash == reference.npos) {
    problem_ = "a reference is written \"#id\" or \"file#id\", not";
    return false;
  }
  const std::string file(reference.substr(0, hash));
  std::string_view id = reference.substr(hash + 1);
  const Ids* ids = &ids_;
  const FileReader* reader = this;
  for (size_t end; file.empty() && (end = id.find('#')) != id.npos; id.remove_prefix(end + 1)) {
    reader = reader->IncludedAs(id.substr(0, end));
    if (!reader) {
      problem_ = "nothing is included under the first name of";
      return false;
    }
    ids = &reader->ids_;
  }
  if (!file.empty()) {
    const auto included = std::find_if(included_.begin(), included_.end(),
                                       [&](const auto& reader) { return reader->name_ == file; });
    ids = included != included_.end() ? &(*included)->ids_ : &Template(file).ids;
  }
  const auto found = ids->find(std::string(id));
  if (found == ids->end()) {
    problem_ = "there is no";
    return false;
  }
  problem_ = "wrong type of target";
  return slot.set(slot.ref, found->second.get());
}

const FileReader* FileReader::IncludedAs(std::string_view id) const {
  for (const Item& item : items_)
    if (item.included && id == item.element.attribute("id").value()) return item.included;
  return nullptr;
}

const SceneFile& Template(const std::string& file) {
  auto& known = App::Get().System<SceneFiles>().byName[file];
  if (known) return *known;
  SceneFile& made = *(known = std::make_unique<SceneFile>());
  FileReader reader(file, nullptr);
  if (!reader.Build(made.root)) return made;
  made.ids = reader.ids();  // before the fields: two files may refer to each other
  reader.Fill();
  return made;
}

}  // namespace

bool BuildScene(const std::string& name, Node& root) {
  FileReader reader(name, nullptr);
  if (!reader.Build(root)) return false;
  reader.Fill();
  return true;
}

Node* FindTemplate(std::string_view reference) {
  const size_t hash = reference.find('#');
  if (hash == reference.npos) return nullptr;
  const Ids& ids = Template(std::string(reference.substr(0, hash))).ids;
  const auto found = ids.find(std::string(reference.substr(hash + 1)));
  return found == ids.end() ? nullptr : TargetAs<Node>(found->second.get());
}

}  // namespace Veltharn::engine

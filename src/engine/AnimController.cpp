/*
 * Turns the XML of an animation controller into an AnimController and keeps each one that loads
 * for the rest of the program. Find serves its cache or passes the file's text through Read to a
 * Reader, which goes over the root's children twice: first for parameters and the names of states,
 * then for ways, followers and what the states contain, with names turned into indices. A fault in
 * the file is thrown as a Mistake and leaves Run as one text with file and line. Unknown
 * components and operations don't stop the load; Find reports them afterwards.
 */
#include "engine/AnimController.h"

#include <cstring>
#include <pugixml.hpp>

#include "engine/App.h"
#include "engine/Machine.h"

namespace Veltharn::engine {
namespace {

// Thrown by the parsing methods and caught only in Run, which turns the offset of `at` into a
// line.
struct Mistake {
  pugi::xml_node at;
  std::string cause;
};

using detail::Trim;

// `value` points into the attribute text, so it lives only as long as the document in Run;
// whatever the controller keeps is copied out of it.
struct TimedText {
  float at;
  std::string_view value;
};

// How many floats a value that can move consists of; 0 for those that step.
int Floats(const FieldType* type) {
  if (type == &TypeOf<float>()) return 1;
  if (type == &TypeOf<Vec2>()) return 2;
  if (type == &TypeOf<Vec3>()) return 3;
  if (type == &TypeOf<Color>()) return 4;
  return 0;
}

// Good for one Run, which moves `out_` away. It refers to the name and text it is given, so both
// must outlive it.
class Reader {
 public:
  Reader(const std::string& name, std::string_view xml) : name_(name), xml_(xml) {}

  std::unique_ptr<AnimController> Run(std::string& error) {
    pugi::xml_document document;
    const auto result = document.load_buffer(xml_.data(), xml_.size());
    if (!result) {
      error = Place(result.offset) + result.description();
      return nullptr;
    }
    try {
      Controller(document.document_element());
    } catch (const Mistake& mistake) {
      error = Place(mistake.at.offset_debug()) + mistake.cause;
      return nullptr;
    }
    return std::move(out_);
  }

 private:
  std::string Place(ptrdiff_t offset) const {
    const auto line =
        1 + std::count(xml_.begin(), xml_.begin() + std::clamp<ptrdiff_t>(offset, 0, xml_.size()), '\n');
    return "assets/anims/" + name_ + ".xml:" + std::to_string(line) + ": ";
  }

  // Read takes a missing attribute for its default, so without this check a misspelled one would
  // pass unnoticed.
  static void Allow(pugi::xml_node e, std::initializer_list<std::string_view> attributes) {
    for (const auto a : e.attributes())
      if (std::find(attributes.begin(), attributes.end(), a.name()) == attributes.end())
        throw Mistake{e, std::string("unknown attribute ") + a.name()};
  }

  template <class T>
  static T Read(pugi::xml_node e, const char* attribute, T value) {
    const auto a = e.attribute(attribute);
    if (a && !ParseField(a.value(), value)) throw Mistake{e, std::string("malformed ") + attribute};
    return value;
  }

  static std::string Need(pugi::xml_node e, const char* attribute) {
    const std::string_view text = e.attribute(attribute).value();
    if (text.empty()) throw Mistake{e, std::string(attribute) + " is missing"};
    return std::string(text);
  }

  void Controller(pugi::xml_node root) {
    if (std::string_view(root.name()) != "Controller") throw Mistake{root, "not a Controller"};
    Allow(root, {});
    for (const auto e : root.children()) {
      const std::string_view type = e.name();
      if (type == "Bool" || type == "Int" || type == "Trigger")
        Parameter(e, type);
      else if (type == "State") {
        AnimController::State state;
        state.name = Need(e, "name");
        state.hash = AnimHash(name_ + "/" + state.name);
        if (StateIndex(state.name) >= 0) throw Mistake{e, "there are two states " + state.name};
        out_->states.push_back(std::move(state));
      } else if (type != "Way" && type != "Follow")
        throw Mistake{e, "unknown element " + std::string(type)};
    }
    if (out_->states.empty()) throw Mistake{root, "there is no State"};
    // Transitions name states further down, so the insides come second.
    int state = 0;
    for (const auto e : root.children()) {
      const std::string_view type = e.name();
      // Both passes meet the State elements in the same order, so the counter finds the right
      // entry. `states` no longer grows here, which keeps the reference valid.
      if (type == "State") State(e, out_->states[state++]);
      if (type == "Way") out_->ways.push_back(Way(e));
      if (type == "Follow") Follow(e);
    }
  }

  void Parameter(pugi::xml_node e, std::string_view type) {
    using Kind = AnimController::Kind;
    Allow(e, {"name", "value"});
    const Kind kind = type == "Bool" ? Kind::Bool : type == "Int" ? Kind::Int : Kind::Trigger;
    const int32_t value = kind == Kind::Int ? Read(e, "value", 0) : Read(e, "value", false);
    // `names_` and `parameters` grow together, so a position in one is the index in the other; the
    // controller itself keeps only the hash.
    names_.push_back(Need(e, "name"));
    out_->parameters.push_back({AnimHash(names_.back()), kind, value});
  }

  int ParameterIndex(pugi::xml_node e, std::string_view name) const {
    const auto it = std::find(names_.begin(), names_.end(), name);
    if (it == names_.end()) throw Mistake{e, "unknown parameter " + std::string(name)};
    return static_cast<int>(it - names_.begin());
  }

  int StateIndex(std::string_view name) const {
    for (size_t i = 0; i < out_->states.size(); ++i)
      if (out_->states[i].name == name) return static_cast<int>(i);
    return -1;
  }

  int StateIndex(pugi::xml_node e, std::string_view name) const {
    const int i = StateIndex(name);
    if (i < 0) throw Mistake{e, "unknown state " + std::string(name)};
    return i;
  }

  AnimController::Way Way(pugi::xml_node e) {
    Allow(e, {"from", "to", "when", "atEnd", "blend"});
    AnimController::Way t;
    t.to = StateIndex(e, Need(e, "to"));
    for (const std::string_view from : detail::SplitList(e.attribute("from").value()))
      t.from.push_back(StateIndex(e, from));
    t.atEnd = Read(e, "atEnd", false);
    t.blend = Read(e, "blend", 0.0f);
    for (std::string_view word : detail::SplitList(e.attribute("when").value())) {
      // "Air !Jump Hero=2" becomes Air not 0, Jump equal to 0, and Hero equal to 2. A bare word
      // keeps this default.
      AnimController::Test test{0, '!', 0};  // is not 0
      if (word.starts_with('!')) {
        test.op = '=';
        word.remove_prefix(1);
      }
      if (const size_t op = word.find_first_of("=<>"); op != word.npos) {
        test.op = word[op];
        if (!ParseField(word.substr(op + 1), test.value)) throw Mistake{e, "malformed when"};
        word = word.substr(0, op);
      }
      test.parameter = ParameterIndex(e, word);
      t.trigger |= out_->parameters[test.parameter].kind == AnimController::Kind::Trigger;
      t.tests.push_back(test);
    }
    if (t.tests.empty() && !t.atEnd) throw Mistake{e, "needs when or atEnd"};
    return t;
  }

  void State(pugi::xml_node e, AnimController::State& state) {
    Allow(e, {"name", "length", "loop", "drops"});
    // Pose, Set and Event raise `last_` as they read their times, so it starts anew for each
    // state. After the children it serves as the default length: keys up to 0.5 make a length of
    // 0.5.
    last_ = 0;
    for (const std::string_view trigger : detail::SplitList(e.attribute("drops").value()))
      state.drops.push_back(ParameterIndex(e, trigger));
    for (const auto child : e.children()) {
      const std::string_view type = child.name();
      if (type == "Pose")
        Pose(child, state);
      else if (type == "Set")
        Set(child, state);
      else if (type == "Event")
        Event(child, state);
      else
        throw Mistake{child, "unknown element " + std::string(type)};
    }
    state.length = Read(e, "length", last_);
    state.loop = Read(e, "loop", false);
    // `last_` is never below 0, so this turns away a negative length as well.
    if (last_ > state.length) throw Mistake{e, "has keys after its end"};
    if (state.loop && !(state.length > 0)) throw Mistake{e, "a loop needs a length"};
    // Cues were added element by element: a Set at 0 and 0.3 followed by an Event at 0.2 ends as
    // 0, 0.2, 0.3. Stable, so cues of the same time stay in the order of the file.
    std::stable_sort(state.cues.begin(), state.cues.end(), [](auto& a, auto& b) { return a.at < b.at; });
  }

  std::vector<TimedText> Keys(pugi::xml_node e, const char* attribute) {
    std::vector<TimedText> keys;
    std::string_view text = e.attribute(attribute).value();
    while (!(text = Trim(text)).empty()) {
      // "0 40; 0.25 -40" gives 40 at 0 and -40 at 0.25. Where no ';' follows, min turns npos into
      // the end of the text, and a ';' at the very end adds no key.
      const size_t end = std::min(text.find(';'), text.size());
      const std::string_view pair = Trim(text.substr(0, end));
      text.remove_prefix(std::min(end + 1, text.size()));
      const size_t blank = std::min(pair.find_first_of(" \t\r\n"), pair.size());
      TimedText key{0, Trim(pair.substr(blank))};
      if (!ParseField(pair.substr(0, blank), key.at) || key.at < 0 ||
          (!keys.empty() && key.at < keys.back().at))
        throw Mistake{e, std::string("malformed time in ") + attribute};
      keys.push_back(key);
      last_ = std::max(last_, key.at);
    }
    return keys;
  }

  template <class T>
  static std::array<float, 4> Numbers(pugi::xml_node e, const char* attribute, std::string_view text) {
    T value{};
    if (!ParseField(text, value)) throw Mistake{e, std::string("malformed value in ") + attribute};
    std::array<float, 4> floats{};
    // T must consist of nothing but floats, four at most. A Vec2 of 1 and 2 becomes 1, 2, 0, 0.
    std::memcpy(floats.data(), &value, sizeof value);
    return floats;
  }

  void Pose(pugi::xml_node e, AnimController::State& state) {
    Allow(e, {"node", "pos", "rot", "scale", "alpha", "ease"});
    const Ease ease = Read(e, "ease", Ease::InOutSine);
    const std::string nodes = Need(e, "node");
    for (const std::string_view node : detail::SplitList(nodes)) {
      const auto it = std::find(out_->joints.begin(), out_->joints.end(), node);
      // For a node not seen before, `it` is the end, so the index is already the place that
      // emplace_back fills next: 2 when two joints are known.
      const int joint = static_cast<int>(it - out_->joints.begin());
      if (it == out_->joints.end()) out_->joints.emplace_back(node);
      // `first` and `count` pick the places in PoseValues: 0 and 1 position, 2 angle, 3 and 4
      // scales, 5 alpha. An attribute that is missing has no keys and leaves no track.
      const auto add = [&](const char* attribute, int first, int count, auto numbers) {
        AnimController::Track track{joint, first, count, ease, {}};
        for (const TimedText& key : Keys(e, attribute))
          track.keys.push_back({key.at, numbers(e, attribute, key.value)});
        if (!track.keys.empty()) state.poses.push_back(std::move(track));
      };
      add("pos", 0, 2, &Numbers<Vec2>);
      add("rot", 2, 1, &Numbers<float>);
      add("scale", 3, 2, &Numbers<Vec2>);
      add("alpha", 5, 1, &Numbers<float>);
    }
  }

  // "node:Component.field" or "node:active"; an empty node is the animated one. -1 when this program has no
  // such component.
  int Slot(pugi::xml_node e) {
    const std::string text = Need(e, "field");
    // In "head:Image.sprite" the colon is at 4 and the dot at 10, so the component is the 5
    // characters from 5 on, Image. The dot is searched for after the colon, so one in the node's
    // name doesn't matter.
    const size_t colon = text.find(':'), dot = text.find('.', colon == text.npos ? 0 : colon);
    if (colon == text.npos) throw Mistake{e, "field needs the form node:Component.field"};
    AnimController::Slot slot{text.substr(0, colon), nullptr, nullptr};
    if (text.substr(colon + 1) != "active") {
      if (dot == text.npos) throw Mistake{e, "field needs the form node:Component.field"};
      const std::string component = text.substr(colon + 1, dot - colon - 1);
      slot.component = ClassInfo::Find(component);
      // An unknown component only loses what it was to do, while a field missing from a known one
      // stops the load.
      if (!slot.component) {
        out_->unknown.push_back(Place(e.offset_debug()) + "unknown component " + component);
        return -1;
      }
      slot.field = slot.component->fields().Find(std::string_view(text).substr(dot + 1));
      if (!slot.field) throw Mistake{e, component + " has no field " + text.substr(dot + 1)};
    }
    auto& slots = out_->slots;
    // Elements that write the same field share one slot.
    for (size_t i = 0; i < slots.size(); ++i)
      if (slots[i].node == slot.node && slots[i].component == slot.component && slots[i].field == slot.field)
        return static_cast<int>(i);
    slots.push_back(slot);
    return static_cast<int>(slots.size()) - 1;
  }

  void CheckValue(pugi::xml_node e, int slot, std::string_view text) const {
    const AnimController::Slot& s = out_->slots[slot];
    bool flag = false;
    bool good;
    if (s.component) {
      // parse needs an object to write into, so a throwaway component takes the value.
      const auto sample = s.component->create();
      good = s.field->type->parse(s.field->In(sample.get()), text, nullptr);
    } else
      good = ParseField(text, flag);
    if (!good) throw Mistake{e, "malformed value " + std::string(text)};
  }

  void Set(pugi::xml_node e, AnimController::State& state) {
    Allow(e, {"field", "keys", "fall", "ease", "add"});
    // Slot and Keys both come before the return: even a Set that is dropped has its times checked
    // and counted in `last_`, so the state's default length doesn't depend on which components
    // exist.
    const int slot = Slot(e);
    const auto keys = Keys(e, "keys");
    if (slot < 0) return;
    const Field* field = out_->slots[slot].field;
    const bool add = Read(e, "add", false);
    if (add && (!field || field->type != &TypeOf<int32_t>()))
      throw Mistake{e, "only whole numbers can be added to"};
    for (const TimedText& key : keys) CheckValue(e, slot, key.value);
    if (const auto fall = e.attribute("fall")) {
      CheckValue(e, slot, fall.value());
      state.falls.push_back({0, slot, fall.value()});
    }
    const int count = field ? Floats(field->type) : 0;
    // The active flag, whole numbers and other types that step: each key becomes a cue instead of
    // part of a track.
    if (count == 0) {
      for (const TimedText& key : keys) state.cues.push_back({key.at, slot, std::string(key.value), add});
      return;
    }
    AnimController::Track track{slot, 0, count, Read(e, "ease", Ease::InOutSine), {}};
    for (const TimedText& key : keys) {
      const auto numbers = count == 1   ? &Numbers<float>
                           : count == 2 ? &Numbers<Vec2>
                           : count == 3 ? &Numbers<Vec3>
                                        : &Numbers<Color>;
      track.keys.push_back({key.at, numbers(e, "keys", key.value)});
    }
    if (!track.keys.empty()) state.fields.push_back(std::move(track));
  }

  void Event(pugi::xml_node e, AnimController::State& state) {
    Allow(e, {"at", "call"});
    const std::string call = Need(e, "call");
    const float at = Read(e, "at", 0.0f);
    if (!(at >= 0)) throw Mistake{e, "malformed at"};
    last_ = std::max(last_, at);
    state.cues.push_back({at, -1, call});
    // Any class may have the operation; when none does, the cue stays in the list and the name is
    // noted.
    for (const ClassInfo* info : ClassInfo::All())
      for (const auto& operation : info->operations)
        if (operation.first == call) return;
    out_->unknown.push_back(Place(e.offset_debug()) + "unknown operation " + call);
  }

  void Follow(pugi::xml_node e) {
    Allow(e, {"parameter", "field", "value"});
    AnimController::Follower f{ParameterIndex(e, Need(e, "parameter")), Slot(e), {}, {}, 1};
    const std::string value = Need(e, "value");
    // "race/hero{2}_head" splits into race/hero, 2 and _head; "{}" leaves `digits` at 1. Without a
    // '{' the search for '}' starts at npos and fails too, so one check covers both.
    const size_t open = value.find('{'), close = value.find('}', open);
    if (close == value.npos ||
        (close > open + 1 && !ParseField(value.substr(open + 1, close - open - 1), f.digits)))
      throw Mistake{e, "value needs a {} for the number"};
    f.before = value.substr(0, open);
    f.after = value.substr(close + 1);
    if (f.slot >= 0) out_->followers.push_back(std::move(f));
  }

  const std::string& name_;
  std::string_view xml_;
  std::unique_ptr<AnimController> out_ = std::make_unique<AnimController>();
  std::vector<std::string> names_;
  float last_ = 0;  // time of the last key of the state being read
};

}  // namespace

std::unique_ptr<AnimController> AnimController::Read(const std::string& name, std::string_view xml,
                                                     std::string& error) {
  return Reader(name, xml).Run(error);
}

const AnimController* AnimController::Find(std::string_view name) {
  // Never freed: nodes may be the last to go when the program ends.
  static auto& all = *new std::unordered_map<std::string, std::unique_ptr<AnimController>>;
  const std::string key(name);
  if (const auto it = all.find(key); it != all.end()) return it->second.get();
  std::string xml, error;
  std::unique_ptr<AnimController> controller;
  if (TheMachine().ReadFile("anims/" + key + ".xml", xml))
    controller = Read(key, xml, error);
  else
    error = "assets/anims/" + key + ".xml: not found";
  // A failure isn't cached, so the next call for that name reads the file and reports again.
  if (!controller) {
    App::Get().Report(error);
    return nullptr;
  }
  for (const std::string& thing : controller->unknown) App::Get().Report(thing);
  // The map owns the controller through a pointer, so the address handed out stays the same when
  // the map grows.
  return (all[key] = std::move(controller)).get();
}

bool ParseField(std::string_view text, ControllerRef& value) {
  // An empty text is a valid way to name no controller; a name that can't be loaded gives null and
  // false.
  value = text.empty() ? nullptr : AnimController::Find(text);
  return text.empty() || value;
}

}  // namespace Veltharn::engine

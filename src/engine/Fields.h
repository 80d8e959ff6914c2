// One list of fields per type serves scene files, template copies, clips and JSON:
//
//   struct Hero : Hero_Base { int token = 0, token_gold = 0;  FIELDS(Hero_Base, token, token_gold) };
//   struct Step { float x = 0;  FIELDS(NoBase, x) };
//
// What is not listed is run-time state: never stored, never copied.
#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/Math.h"
#include "engine/Object.h"

#define VH_PARENS ()
#define VH_EXPAND(...) VH_EXPAND3(VH_EXPAND3(VH_EXPAND3(VH_EXPAND3(__VA_ARGS__))))
#define VH_EXPAND3(...) VH_EXPAND2(VH_EXPAND2(VH_EXPAND2(VH_EXPAND2(__VA_ARGS__))))
#define VH_EXPAND2(...) VH_EXPAND1(VH_EXPAND1(VH_EXPAND1(VH_EXPAND1(__VA_ARGS__))))
#define VH_EXPAND1(...) VH_EXPAND0(VH_EXPAND0(VH_EXPAND0(VH_EXPAND0(__VA_ARGS__))))
#define VH_EXPAND0(...) __VA_ARGS__
#define VH_EACH(macro, ...) __VA_OPT__(VH_EXPAND(VH_EACH_STEP(macro, __VA_ARGS__)))
#define VH_EACH_STEP(macro, a, ...) macro(a) __VA_OPT__(VH_EACH_AGAIN VH_PARENS(macro, __VA_ARGS__))
#define VH_EACH_AGAIN() VH_EACH_STEP
#define VH_VISIT(field) v(#field, field);

#define FIELDS(Base, ...)                          \
 public:                                           \
  template <class Visitor>                         \
  void VisitFields(Visitor&& v) {                  \
    ::Veltharn::engine::VisitBase<Base>(*this, v); \
    VH_EACH(VH_VISIT, __VA_ARGS__)                 \
  }

namespace Veltharn::engine {

struct NoBase {};

template <class Base, class T, class Visitor>
void VisitBase(T& object, Visitor& v) {
  if constexpr (!std::is_same_v<Base, NoBase>) static_cast<Base&>(object).Base::VisitFields(v);
}

template <class T>
concept Record = requires(T& t) {
  t.VisitFields([](std::string_view, auto&) {});
};

class FieldTable;

// A `Ref<T>` seen without its type: what scene files resolve and template copies re-point.
struct RefSlot {
  void* ref;
  Object* (*get)(void* ref);
  bool (*set)(void* ref, Object* target);  // false when the target has no such type
};

// Passes references by name ("#view") to whoever knows the names.
class RefResolver {
 public:
  virtual ~RefResolver() = default;
  virtual bool Resolve(std::string_view name, RefSlot slot) = 0;
};

// What can be done with a value of one type without knowing the type.
struct FieldType {
  bool (*parse)(void* value, std::string_view text, RefResolver* refs);  // false: malformed
  void (*copy)(void* to, const void* from);
  void (*visitRefs)(void* value, const std::function<void(RefSlot)>& visit);  // null: holds none
  const FieldTable& (*record)();                                              // null: not a record
  void* (*append)(void* list);                                                // null: not a list
  const FieldType* element;
  bool ref = false;  // a single Ref
};

struct Field {
  std::string_view name;
  uint32_t offset;
  const FieldType* type;
  void* In(void* object) const { return static_cast<char*>(object) + offset; }
  const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

class FieldTable {
 public:
  std::vector<Field> fields;
  const Field* Find(std::string_view name) const {
    for (const Field& f : fields)
      if (f.name == name) return &f;
    return nullptr;
  }
  void Copy(void* to, const void* from) const {
    for (const Field& f : fields) f.type->copy(f.In(to), f.In(from));
  }
  void VisitRefs(void* object, const std::function<void(RefSlot)>& visit) const {
    for (const Field& f : fields)
      if (f.type->visitRefs) f.type->visitRefs(f.In(object), visit);
  }
};

// Text forms. Types of other modules join by an overload of ParseField in their own namespace.
bool ParseField(std::string_view text, bool& value);
bool ParseField(std::string_view text, int32_t& value);
bool ParseField(std::string_view text, uint32_t& value);
bool ParseField(std::string_view text, int64_t& value);
bool ParseField(std::string_view text, float& value);
bool ParseField(std::string_view text, double& value);
bool ParseField(std::string_view text, std::string& value);
bool ParseField(std::string_view text, Vec2& value);   // "x y", or one number for both
bool ParseField(std::string_view text, Vec3& value);   // "x y z", "x y", or one number for all
bool ParseField(std::string_view text, Quat& value);   // degrees about z, or about "x y z"
bool ParseField(std::string_view text, Color& value);  // "#rrggbb", "#rrggbbaa"
// Enumerations are written as numbers, or by name where `EnumNames(E)` gives the names from 0 on,
// divided by commas.
template <class E>
requires std::is_enum_v<E>
bool ParseField(std::string_view text, E& value);

namespace detail {

std::string_view Trim(std::string_view text);  // without blanks at both ends
bool ParseEnum(std::string_view text, std::string_view names, int32_t& value);
// Cuts a list at blanks, or at ';' when there is one.
std::vector<std::string_view> SplitList(std::string_view text);

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
  using Target = T;
};
template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<std::vector<T>> : std::true_type {};
template <class T>
struct IsArray : std::false_type {};
template <class T, size_t N>
struct IsArray<std::array<T, N>> : std::true_type {};

}  // namespace detail

template <class T>
const FieldTable& FieldsOf();
template <class T>
const FieldType& TypeOf();

template <class E>
requires std::is_enum_v<E>
bool ParseField(std::string_view text, E& value) {
  std::string_view names;
  if constexpr (requires { EnumNames(E{}); }) names = EnumNames(E{});
  int32_t number = 0;
  if (!detail::ParseEnum(text, names, number)) return false;
  value = static_cast<E>(number);
  return true;
}

// Finds a component or the node itself behind a resolved target; defined with Node.
template <class T>
T* TargetAs(Object* target);

namespace detail {

template <class T>
RefSlot SlotOf(Ref<T>& ref) {
  return {&ref,
          [](void* r) -> Object* {
            T* t = static_cast<Ref<T>*>(r)->get();
            if constexpr (std::is_base_of_v<Object, T>)
              return const_cast<std::remove_const_t<T>*>(t);
            else
              return dynamic_cast<Object*>(t);
          },
          [](void* r, Object* target) {
            T* t = target ? TargetAs<T>(target) : nullptr;
            *static_cast<Ref<T>*>(r) = Ref<T>(t);
            return t != nullptr;
          }};
}

template <class T>
bool Parse(void* p, std::string_view text, RefResolver* refs) {
  T& value = *static_cast<T*>(p);
  if constexpr (IsRef<T>::value) {
    if (text.empty()) return value = T{}, true;
    return refs && refs->Resolve(text, SlotOf(value));
  } else if constexpr (IsList<T>::value) {
    value.clear();
    for (std::string_view part : SplitList(text)) {
      value.emplace_back();
      if constexpr (std::is_same_v<T, std::vector<bool>>) {
        bool b = false;
        if (!ParseField(part, b)) return false;
        value.back() = b;
      } else if (!TypeOf<typename T::value_type>().parse(&value.back(), part, refs))
        return false;
    }
    return true;
  } else if constexpr (IsArray<T>::value) {
    size_t i = 0;
    for (std::string_view part : SplitList(text))
      if (i == value.size() || !TypeOf<typename T::value_type>().parse(&value[i++], part, refs)) return false;
    return true;
  } else if constexpr (requires { ParseField(text, value); }) {
    return ParseField(text, value);
  } else {
    return false;
  }
}

template <class T>
void VisitRefs(void* p, const std::function<void(RefSlot)>& visit) {
  T& value = *static_cast<T*>(p);
  if constexpr (IsRef<T>::value) {
    visit(SlotOf(value));
  } else if constexpr (IsList<T>::value || IsArray<T>::value) {
    if constexpr (!std::is_same_v<T, std::vector<bool>>)
      for (auto& element : value)
        if (auto f = TypeOf<typename T::value_type>().visitRefs) f(&element, visit);
  } else if constexpr (Record<T>) {
    FieldsOf<T>().VisitRefs(p, visit);
  }
}

template <class T>
constexpr bool MayHoldRefs() {
  if constexpr (IsList<T>::value || IsArray<T>::value)
    return MayHoldRefs<typename T::value_type>();
  else
    return IsRef<T>::value || Record<T>;
}

template <class T>
void Copy(void* to, const void* from) {
  // A record copies its listed fields only; what it caches at run time stays its own.
  if constexpr (Record<T> && !IsList<T>::value)
    FieldsOf<T>().Copy(to, from);
  else if constexpr (IsList<T>::value) {
    T& list = *static_cast<T*>(to);
    const T& source = *static_cast<const T*>(from);
    if constexpr (Record<typename T::value_type>) {
      list.clear();
      list.resize(source.size());
      for (size_t i = 0; i < source.size(); ++i)
        FieldsOf<typename T::value_type>().Copy(&list[i], &source[i]);
    } else
      list = source;
  } else if constexpr (std::is_copy_assignable_v<T>)
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

}  // namespace detail

template <class T>
const FieldType& TypeOf() {
  static const FieldType type = [] {
    FieldType t{};
    t.parse = &detail::Parse<T>;
    t.copy = &detail::Copy<T>;
    t.ref = detail::IsRef<T>::value;
    if constexpr (detail::MayHoldRefs<T>()) t.visitRefs = &detail::VisitRefs<T>;
    if constexpr (Record<T>) t.record = &FieldsOf<T>;
    if constexpr (detail::IsList<T>::value && !std::is_same_v<T, std::vector<bool>>) {
      t.append = [](void* list) -> void* { return &static_cast<T*>(list)->emplace_back(); };
      t.element = &TypeOf<typename T::value_type>();
    }
    return t;
  }();
  return type;
}

template <class T>
const FieldTable& FieldsOf() {
  static const FieldTable table = [] {
    FieldTable t;
    if constexpr (Record<T>) {
      // Offsets are read off a sample; all objects of a type are laid out alike.
      const auto sample = std::make_unique<T>();
      sample->VisitFields([&]<class F>(std::string_view name, F& field) {
        const auto offset = reinterpret_cast<char*>(&field) - reinterpret_cast<char*>(sample.get());
        t.fields.push_back({name, static_cast<uint32_t>(offset), &TypeOf<F>()});
      });
    }
    return t;
  }();
  return table;
}

}  // namespace Veltharn::engine

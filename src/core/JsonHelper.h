// Lists as JSON: bare arrays in cells of data tables, and {"list":[..]} in what the device keeps. A text that
// cannot be read gives an empty list.
#pragma once
#include <map>

#include "engine/Json.h"

namespace Veltharn::JsonHelper {

template <class T>
struct ListWrapper {
  std::vector<T> list;
  FIELDS(engine::NoBase, list)
};

template <class T>
std::vector<T> getJsonArray(std::string_view json) {
  std::vector<T> array;
  if (!engine::FromJson(json, array)) array.clear();
  return array;
}

template <class T>
std::vector<T> getJsonList(std::string_view json) {
  ListWrapper<T> wrapper;
  if (!engine::FromJson(json, wrapper)) wrapper.list.clear();
  return std::move(wrapper.list);
}

// {"dic":{..}}
template <class T>
std::map<std::string, T> getJsonDic(std::string_view json) {
  std::map<std::string, T> dic;
  const engine::Json text(json);
  engine::JsonItems members(text["dic"], engine::JsonItems::Object);
  while (members.Next())
    if (!members.value.Read(dic[std::string(members.key)])) return {};
  return dic;
}

}  // namespace Veltharn::JsonHelper

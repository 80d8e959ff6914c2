#include "courses/WaveMakerObj.h"

#include <unordered_map>

#include "race/view/MobView.h"

namespace Veltharn::Run::Tool {

COMPONENT(WaveMaker)
COMPONENT(WaveMakerObj)

using Setting::WaveData;
using Setting::WaveNoteData;
using Setting::WaveNoteGroupData;

namespace {

Node* TemplateOf(const Node& obj) {
  const auto* made = obj.Get<WaveMakerObj>();
  return made ? made->_template.get() : nullptr;
}

bool ByPlace(const WaveNoteData& a, const WaveNoteData& b) {
  return std::tie(a.pos.x, a.pos.y) < std::tie(b.pos.x, b.pos.y);
}

Vec3 Offset(int x) { return {static_cast<float>(x), 0, 0}; }

}  // namespace

WaveMakerObj::ObjInfo* WaveMakerObj::ObjInfo::UpdateSelected(std::vector<ObjInfo>& infos) {
  const auto first = [&](auto&& test) { return std::find_if(infos.begin(), infos.end(), test); };
  auto selected = first([](const ObjInfo& i) { return i.on && !i._wasOn; });
  if (selected == infos.end()) selected = first([](const ObjInfo& i) { return i.on; });
  for (auto i = infos.begin(); i != infos.end(); ++i) i->on = i->_wasOn = i == selected;
  return selected == infos.end() ? nullptr : &*selected;
}

Node& WaveMakerObjMngr::GetObjs() {
  Node* objs = _field.Find("_objs");
  return objs ? *objs : Node::Make("_objs", &_field);
}

Node& WaveMakerObjMngr::Place(Node& objTemplate, Vec3 pos) {
  Node& obj = objTemplate.Instantiate(&GetObjs());
  obj.GetOrAdd<WaveMakerObj>()._template = &objTemplate;
  obj.SetLocalPosition(pos);
  obj.SetActive(true);
  return obj;
}

void WaveMakerObjMngr::DestroyGrounds(const GroundMakeInfo& info) {
  const auto& objs = GetObjs().children();
  for (size_t i = objs.size(); i-- > 0;) {
    const auto* mob = objs[i]->Get<View::MobView>();
    const float x = objs[i]->localPosition().x;
    if (mob && mob->data.ground && x >= static_cast<float>(info.posMin_x) - engine::Tolerance &&
        x <= static_cast<float>(info.posMax_x) + engine::Tolerance)
      objs[i]->Destroy();
  }
}

void WaveMakerObjMngr::MakeGrounds(const GroundMakeInfo& info) {
  if (info.posStep_x < 1) return;
  DestroyGrounds(info);
  if (!info.groundTemplate) return;
  for (int64_t x = info.posMin_x; x <= info.posMax_x; x += info.posStep_x)
    Place(*info.groundTemplate, Vec3(static_cast<float>(x), static_cast<float>(info.pos_y), 0));
}

void WaveMakerObjMngr::ReadWaveData() {
  for (const WaveDataOffset& wave : _waves) {
    if (!wave.data) continue;
    const WaveData& data = wave.data->data;
    std::vector<WaveNoteGroupData> groups = data.groups;
    std::unordered_map<int, WaveNoteGroupData*> groupOfNote;
    for (WaveNoteGroupData& group : groups)
      if (group.mobTemplate)
        for (const int index : group.noteIndices) groupOfNote[index] = &group;
    for (int i = 0; i < static_cast<int>(data.notes.size()); ++i) {
      const auto group = groupOfNote.find(i);
      const WaveNoteData& note = group == groupOfNote.end() ? data.notes[i] : *group->second;
      if (note.mobTemplate) Place(*note.mobTemplate, note.pos + Offset(wave.offset_x));
      if (group != groupOfNote.end()) group->second->mobTemplate = nullptr;  // stands there now
    }
  }
}

void WaveMakerObjMngr::WriteWaveData() {
  if (_waves.empty() || !_waves[0].data) return;
  struct Note : WaveNoteData {
    int group = -1;
  };
  std::vector<Note> notes;
  std::vector<WaveNoteGroupData> groups;
  const auto add = [&](const Node& obj, Vec3 origin, int group) {
    Note& note = notes.emplace_back();
    note.mobTemplate = TemplateOf(obj);
    note.pos = origin + obj.localPosition();
    note.group = group;
  };
  for (const Node* obj : GetObjs().children()) {
    if (obj->Get<View::MobView>()) {
      if (TemplateOf(*obj)) add(*obj, {}, -1);
      continue;
    }
    for (const Node* part : obj->children())
      add(*part, obj->localPosition(), static_cast<int>(groups.size()));
    WaveNoteGroupData& group = groups.emplace_back();
    group.mobTemplate = TemplateOf(*obj);
    group.pos = obj->localPosition();
  }

  std::stable_sort(notes.begin(), notes.end(), ByPlace);
  WaveData& data = _waves[0].data->data;
  data.notes.assign(notes.begin(), notes.end());
  for (int i = 0; i < static_cast<int>(notes.size()); ++i)
    if (notes[i].group >= 0) groups[notes[i].group].noteIndices.push_back(i);
  std::erase_if(groups, [](const WaveNoteGroupData& g) { return !g.mobTemplate || g.noteIndices.empty(); });
  std::stable_sort(groups.begin(), groups.end(), ByPlace);
  data.groups = std::move(groups);
}

}  // namespace Veltharn::Run::Tool

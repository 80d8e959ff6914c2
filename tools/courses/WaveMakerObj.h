// Turns the layout of a wave into objects that can be moved about, and back.
#pragma once
#include "race/setup/WaveDataSet.h"

namespace Veltharn::Run::Tool {

using engine::Node;
using engine::Vec3;
using Setting::Template;
using Setting::WaveDataOffset;

// Marks the object of a scene in which courses are made.
class WaveMaker : public engine::Component {
 public:
  FIELDS(Component)
};

// A placed object: it knows what it was made from. So do the parts of a group's template.
class WaveMakerObj : public engine::Component {
 public:
  // An entry of the template palette; at most one is selected.
  struct ObjInfo {
    bool on = false;
    std::string name;
    Template mobTemplate;
    bool _wasOn = false;
    static ObjInfo* UpdateSelected(std::vector<ObjInfo>& infos);  // null: none
  };
  Template _template;
  FIELDS(Component, _template)
};

class WaveMakerObjMngr {
 public:
  // A strip of ground.
  struct GroundMakeInfo {
    Template groundTemplate;
    int posMin_x = -100, posMax_x = 2000, posStep_x = 160, pos_y = -380;
    bool make = false, destroy = false;
  };

  // The first wave is the one that is written.
  WaveMakerObjMngr(Node& field, std::vector<WaveDataOffset>& waves) : _field(field), _waves(waves) {}

  Node& Place(Node& objTemplate, Vec3 pos);
  void MakeGrounds(const GroundMakeInfo& info);
  void DestroyGrounds(const GroundMakeInfo& info);
  void ReadWaveData();
  void WriteWaveData();

 private:
  Node& GetObjs();

  Node& _field;
  std::vector<WaveDataOffset>& _waves;
};

}  // namespace Veltharn::Run::Tool

// Steps that season points reach; each has a reward for everybody and one for holders of the pass. The device
// keeps the list of steps, since not every answer brings it.
#pragma once
#include <string>
#include <vector>

#include "engine/Fields.h"

namespace Veltharn {

struct SeasonPassInfo {
  int id = 0, point = 0;
  std::string free_reward, pass_reward;  // cells for RewardPack::MakeFromDbJson
  std::string free_icon, pass_icon;
  FIELDS(engine::NoBase, id, point, free_reward, pass_reward, free_icon, pass_icon)
};

struct SeasonPass {
 private:
  uint32_t point = 0, free_flag = 0, pass_flag = 0;  // bit id - 1: the step's reward was claimed

 public:
  bool has_pass = false;
  int season_num = 0, start_time = 0, end_time = 0;
  std::vector<SeasonPassInfo> infos;
  FIELDS(engine::NoBase, point, free_flag, pass_flag, has_pass, season_num, start_time, end_time, infos)

  uint32_t GetPoint() const { return point; }
  int LastPassStep() const { return infos.empty() ? 0 : infos.back().id; }
  int SeasonEndsTimer() const;  // seconds
  int GetMaxPassId() const;     // the highest step reached
  bool IsCompleteSeasonPass() const { return !infos.empty() && infos.back().id == GetMaxPassId(); }
  bool CanFreeReward(int pass_id) const { return IsReached(pass_id) && !IsReceiveReward(pass_id, true); }
  bool CanPassReward(int pass_id) const {
    return has_pass && IsReached(pass_id) && !IsReceiveReward(pass_id, false);
  }
  bool IsReceiveReward(int pass_id, bool free) const;

  bool needToLoad() const { return _needToLoad; }
  bool needToUpdate() const;  // the server must be asked
  bool LoadInfo();
  bool SaveInfo();

 private:
  bool IsReached(int pass_id) const;

  bool _needToLoad = true, _needToUpdate = false;
};

}  // namespace Veltharn

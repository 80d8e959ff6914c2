// Plays the user's hero: looks ahead, tries out jumps and dashes in its head, and presses the buttons of the
// best way.
#pragma once
#include "race/model/IngameMngr.h"

namespace Veltharn::Run {

using engine::Vec2;

class Bot {
 public:
  // `sight`: how far ahead it looks, in steps. With less it is late and clumsy.
  Bot(Model::IngameMngr& match, const Setting::IngameSetting& setting, bool dashes = true, int sight = 60);
  void Play();  // before each frame

  struct Press {
    uint64_t frame;
    int button;
  };
  std::vector<Press> presses;  // all so far; the same ones make the same race

 private:
  struct Thing {
    float left, right, bottom, top;
    float speed;  // along the course, per step
    float worth;  // 0: an obstacle
  };
  struct Plan {
    int jump = -1, jump2 = -1, dash = -1;  // steps from now; -1: not at all
  };
  void Look(Model::Hero& hero);
  void Push(int button);
  Plan Choose(bool canDash) const;
  float Try(const Plan& plan) const;

  Model::IngameMngr& _match;
  const bool _dashes;
  const int _sight;
  float _step = 0;  // length of a step
  float _jumpSpeed = 0, _gravity = 0;
  std::vector<Thing> _grounds, _things;
  Vec2 _pos;
  float _speed_y = 0;
  bool _onAir = false;
  int _jumps = 0;
  double _nextDash = 0, _nextItem = 0;
};

}  // namespace Veltharn::Run

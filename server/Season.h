// Season pass, league and ranking points run by half months of UTC+9.
#pragma once

namespace Veltharn::server {

struct Season {
  int number, start, end;
  static Season At(int time);
  static Season Now();
};

}  // namespace Veltharn::server

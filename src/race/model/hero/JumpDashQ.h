#pragma once

namespace Veltharn::Run::Model {

// The one jump or dash that waits for the next AI step; the newer request replaces the older.
class JumpDashQ {
 public:
  void SetJump() { _request = Jump; }
  void SetDash() { _request = Dash; }
  void Clear() { _request = None; }
  bool HasJump() const { return _request == Jump; }
  bool HasDash() const { return _request == Dash; }

 private:
  enum { None, Jump, Dash } _request = None;
};

}  // namespace Veltharn::Run::Model

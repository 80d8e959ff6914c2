/*
 * Adds up a runner's bonuses from three sources and applies them to values. Callers change the
 * account, room and circle parts through references and then call UpdateSum; until then GetSum
 * returns the old total. The parts are added, not multiplied: 0.05 and 0.10 make 0.15, so 100
 * becomes 115 and not 115.5.
 */
#pragma once

namespace Veltharn::Run::Setting {

// A runner's bonuses from the lobby. Fractions: 0.05 is 5 % more.
struct OutgameBuffData {
  struct BuffSummary {
    float _speed = 0, _damage = 0, _score = 0, _coin = 0;  // a reduction of damage is negative
    int _hp = 0;

    void Clear() { *this = {}; }
    void Add(const BuffSummary& o) {
      _speed += o._speed;
      _damage += o._damage;
      _score += o._score;
      _coin += o._coin;
      _hp += o._hp;
    }
    float GetSpeed() const { return _speed; }
    float GetDamage() const { return _damage; }
    float GetScore() const { return _score; }
    float GetCoin() const { return _coin; }
    int GetHp() const { return _hp; }
    void SetSpeed(float v) { _speed = v; }
    void SetDamage(float v) { _damage = v; }
    void SetScore(float v) { _score = v; }
    void SetCoin(float v) { _coin = v; }
    void SetHp(int v) { _hp = v; }
    float GetBuffedDamage(float v) const { return GetBuffedValue(v, _damage); }
    float GetBuffedScore(float v) const { return GetBuffedValue(v, _score); }
    float GetBuffedCoin(float v) const { return GetBuffedValue(v, _coin); }
    // A buff of 0 leaves v as it is and -0.2 turns damage 50 into 40; below -1 the sign would
    // flip.
    static float GetBuffedValue(float v, float buff) { return (1 + buff) * v; }
  };

  BuffSummary _account, _room, _circle, _sum;

  BuffSummary& GetAccount() { return _account; }
  BuffSummary& GetRoom() { return _room; }
  BuffSummary& GetCircle() { return _circle; }
  BuffSummary& GetSum() { return _sum; }
  void UpdateSum() {
    // Without this, a second call would add the sources on top of the old total.
    _sum.Clear();
    _sum.Add(_account);
    _sum.Add(_room);
    _sum.Add(_circle);
  }
};

}  // namespace Veltharn::Run::Setting

// How a motion is spread over its time.
#pragma once
#include <string_view>
#include <vector>

namespace Veltharn::engine {

enum class Ease {
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  InBounce,
  OutBounce,
  InOutBounce
};
constexpr std::string_view EnumNames(Ease) {
  return "Linear,InSine,OutSine,InOutSine,InQuad,OutQuad,InOutQuad,InCubic,OutCubic,InOutCubic,InQuart,"
         "OutQuart,InOutQuart,InQuint,OutQuint,InOutQuint,InExpo,OutExpo,InOutExpo,InCirc,OutCirc,InOutCirc,"
         "InBack,OutBack,InOutBack,InElastic,OutElastic,InOutElastic,InBounce,OutBounce,InOutBounce";
}
// 0 at 0 and 1 at 1; in between, Back and Elastic leave that range.
float Apply(Ease ease, float t);

// Scene field: the name of an ease, or keys "time value; time value" joined by straight lines.
struct Curve {
  struct Key {
    float at, value;
  };
  Ease ease = Ease::Linear;
  std::vector<Key> keys;

  Curve() = default;
  Curve(Ease e) : ease(e) {}
  float At(float t) const;
};
bool ParseField(std::string_view text, Curve& value);

}  // namespace Veltharn::engine

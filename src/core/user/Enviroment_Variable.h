// Prices and limits that requests check before they are sent.
#pragma once

namespace Veltharn::Enviroment_Variable {

constexpr int NAME_CHANGE_GEM_COST = 200;
constexpr int MILEAGE_FEE = 10000;  // of one exchange
constexpr int CIRCLE_LEADER_LV = 5;
constexpr int CIRCLE_MAKE_COST = 100;  // gems
constexpr int MAX_BOX_KEY = 10000;

}  // namespace Veltharn::Enviroment_Variable

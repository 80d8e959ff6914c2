/*
 * Reads an element's grade from its table and writes a stack as JSON, leaving out the stored
 * reward grade.
 */
#include "core/user/Element.h"

#include "core/tables/DbElement.h"

namespace Veltharn {

int Element::GetGrade() const { return DbElement::instance().GetInt(element_id, DbElement_Int::grade); }

std::string Element::ToString() const {
  return "{\"element_id\":" + std::to_string(element_id) + ",\"count\":" + std::to_string(count) + "}";
}

}  // namespace Veltharn

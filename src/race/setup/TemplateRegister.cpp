/*
 * Holds the one shared register, created at the first call of instance().
 */
#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

TemplateRegister& TemplateRegister::instance() {
  static TemplateRegister channel;
  return channel;
}

}  // namespace Veltharn::Run::Setting

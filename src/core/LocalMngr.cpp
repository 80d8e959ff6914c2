#include "core/LocalMngr.h"

#include "core/LocalPrefsHelper.h"
#include "engine/Calendar.h"
#include "engine/Machine.h"

namespace Veltharn {

COMPONENT(LocalMngr)

namespace {
constexpr std::string_view KEY_LOCAL = "local", KEY_SL_CHECKED = "sl_checked";
}

engine::Signal<>& LocalMngr::OnLocalTypeSet() {
  static engine::Signal<> signal;
  return signal;
}

void LocalMngr::OnStart() {
  const std::string& wanted = engine::App::Get().language;
  const auto name = std::find(LocalizationNames.begin(), LocalizationNames.end(), wanted);
  const int32_t stored = LocalPrefs().GetInt(KEY_LOCAL, -1);
  if (name != LocalizationNames.end()) {
    SetLocalType(static_cast<Localization>(name - LocalizationNames.begin()), true);
  } else if (LocalPrefs().GetInt(KEY_SL_CHECKED) != 0 && stored >= 0 &&
             stored < static_cast<int32_t>(Localization::Size)) {
    SetLocalType(static_cast<Localization>(stored), true);
  } else {
    LocalPrefsHelper::instance().SetInt(KEY_SL_CHECKED, 1);
    SetLocalType(GetSystemLangauge(), false);
  }
  Localize();
}

Localization LocalMngr::GetSystemLangauge() {
  using Language = platform::SystemLanguage;
  switch (platform::Services::Get().device->language) {
    case Language::Chinese:
    case Language::ChineseSimplified:
      return Localization::chinese_simplified;
    case Language::ChineseTraditional:
      return Localization::chinese_traditional;
    case Language::Indonesian:
      return Localization::indonesian;
    case Language::Korean:
      return Localization::korean;
    case Language::Thai:
      return Localization::thai;
    case Language::Vietnamese:
      return Localization::vietnamese;
    case Language::Other:
      break;
  }
  return Localization::english;
}

void LocalMngr::SetLocalType(Localization language, bool skipSave) {
  DbLocal::instance().SetLocal(language);
  engine::TheMachine().SetLanguage(LocalizationNames[static_cast<size_t>(language)]);
  if (!skipSave) LocalPrefsHelper::instance().SetInt(KEY_LOCAL, static_cast<int32_t>(language));
  OnLocalTypeSet()();
}

bool LocalMngr::ChangeLocal(Localization language) {
  if (language == GetLocalType() || language >= Localization::Size) return false;
  SetLocalType(language, false);
  Localize();
  return true;
}

void LocalMngr::AddLocalLabel(IUiLocalLabel* label) {
  if (label) _localLabelList.emplace_back(label);
}

void LocalMngr::RemoveLocalLabel(const IUiLocalLabel* label) {
  std::erase_if(_localLabelList, [label](const auto& l) { return !l || l == label; });
}

// A copy of the list: a label may come or go while its neighbours change.
void LocalMngr::LocalizeLabelList(std::vector<engine::Ref<IUiLocalLabel>> labels,
                                  Localization language) const {
  for (const auto& ref : labels)
    if (IUiLocalLabel* label = ref.get()) label->Localize(language, commonFontParams, {});
}

std::string LocalMngr::GetLocalTime() const {
  const platform::Device& device = *platform::Services::Get().device;
  const auto today = engine::DateTime::FromUnix(device.UnixTime() + device.LocalOffset());
  return GetLocalType() == Localization::korean
             ? engine::Format("{0}/{1}/{2}", today.year, today.month, today.day)
             : engine::Format("{0}/{1}/{2}", today.month, today.day, today.year);
}

}  // namespace Veltharn

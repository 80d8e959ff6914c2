#pragma once
#include <vector>

#include "engine/Node.h"

namespace Veltharn::Run::View {

// Pooled views in use, oldest first.
template <class View>
class ViewList {
 public:
  void Add(View* view) { _views.push_back(view); }

  // A hit may add views: those wait for the next call.
  template <class F>
  void ForEach(F f) {
    for (size_t i = 0, end = _views.size(); i < end; ++i)
      if (View* view = _views[i].get()) f(*view);
  }

  template <class F>
  void DestroyIf(F isDone) {
    for (size_t i = _views.size(); i-- > 0;) {
      View* view = _views[i].get();
      if (view && !isDone(*view)) continue;
      if (view) view->DestroyView();
      _views.erase(_views.begin() + static_cast<std::ptrdiff_t>(i));
    }
  }
  void DestroyAll() {
    DestroyIf([](const View&) { return true; });
  }

 private:
  std::vector<engine::Ref<View>> _views;
};

}  // namespace Veltharn::Run::View

#pragma once
#include "engine/App.h"
#include "race/model/shape/Field.h"
#include "race/setup/GlobalHandler.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::View {

// A field with its registry of views, a clock set by hand, and two runners.
class ViewTest : public testing::Test, public Setting::ITimeMngr, public Setting::IZoneHandlerMaker {
 protected:
  ViewTest() {
    Setting::GlobalHandler::instance().SetTimeMngr(this);
    Setting::GlobalHandler::instance().SetZoneHandlerMaker(this);
    registry._fieldView = field.Add<FieldView>();
    IngameView::SetInstance(&registry);
    registry.Init(nullptr);
    user.Set(true, 0, 1, &userTr, nullptr, nullptr, nullptr);
    other.Set(false, 0, 2, &otherTr, nullptr, nullptr, nullptr);
    templates.SetActive(false);
    Frame(0);
  }
  ~ViewTest() override {
    Setting::GlobalHandler::instance().Withdraw(this);
    Model::Field::instance().Clear();
  }

  void Frame(float seconds) {
    now += seconds;
    app.Frame(seconds, seconds);
  }
  template <class T>
  T& MakeTemplate(const char* name) {
    return Node::Make(name, &templates).Add<T>();
  }

  float GetTime(bool) override { return now; }
  int GetPlayRestTime() override { return 0; }

  // Zones only tell their owner, and how often they were counted.
  struct Zones : Setting::IZoneHandler {
    explicit Zones(ViewTest& t) : test(t) {}
    void SetOwner(HeroId* id) override { test.zoneOwner = id; }
    void CountTimer() override { ++test.zoneCounts; }
    ViewTest& test;
  };
  std::unique_ptr<Setting::IZoneHandler> MakeZoneHandler(const Setting::ZoneDataSet*) override {
    return std::make_unique<Zones>(*this);
  }
  HeroId* zoneOwner = nullptr;
  int zoneCounts = 0;

  engine::App app;
  float now = 0;
  Node &field = Node::Make("field"), &templates = Node::Make("templates");
  IngameView& registry = Node::Make("views").Add<IngameView>();
  Node &userTr = Node::Make("user", &field), &otherTr = Node::Make("other", &field);
  HeroId user, other;
};

}  // namespace Veltharn::Run::View

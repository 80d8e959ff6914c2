/*
 * Passes template nodes from the settings to the objects set as handlers. Two interfaces split the
 * work: one takes heroes, villains, mobs and missiles, the other spawned views such as hit
 * effects. Handlers have to be set before the settings' ReadTemplates methods run, since a call
 * made without one is dropped and not repeated later.
 */
#pragma once
#include "race/setup/RectSetData.h"

namespace Veltharn::Run::Setting {

class ITemplateRegister {
 public:
  virtual ~ITemplateRegister() = default;
  virtual void RegisterHeroView(Node* templateNode) = 0;
  virtual void RegisterVillainView(Node* templateNode) = 0;
  virtual void RegisterMobView(Node* templateNode) = 0;
  virtual void RegisterMissileView(Node* templateNode) = 0;
};

class ISpawnedViewTemplateRegister {
 public:
  virtual ~ISpawnedViewTemplateRegister() = default;
  virtual void RegisterSpawnedView(Node* templateNode) = 0;
  // A query, unlike the calls that only report a template.
  virtual bool HasScreenCenterAnchor(Node* templateNode) = 0;
};

// Through here the settings name every template that a race can show, so that the views make their pools
// before the start. Without registrars it does nothing.
class TemplateRegister {
 public:
  static TemplateRegister& instance();

  // Null detaches the handler. The pointer is not owned, so it has to be cleared before the
  // handler is destroyed.
  void SetHandler(ITemplateRegister* handler) { _handler = handler; }
  void SetSpawnedViewHandler(ISpawnedViewTemplateRegister* handler) { _spawnedViewHandler = handler; }
  ITemplateRegister* handler() const { return _handler; }
  ISpawnedViewTemplateRegister* spawnedViewHandler() const { return _spawnedViewHandler; }

  // Nodes are forwarded without a null test, here and below, so callers check their templates
  // first.
  void RegisterHeroView(Node* t) {
    if (_handler) _handler->RegisterHeroView(t);
  }
  void RegisterVillainView(Node* t) {
    if (_handler) _handler->RegisterVillainView(t);
  }
  void RegisterMobView(Node* t) {
    if (_handler) _handler->RegisterMobView(t);
  }
  void RegisterMissileView(Node* t) {
    if (_handler) _handler->RegisterMissileView(t);
  }
  void RegisterSpawnedView(Node* t) {
    if (_spawnedViewHandler) _spawnedViewHandler->RegisterSpawnedView(t);
  }
  bool HasScreenCenterAnchor(Node* t) {
    // Without a handler the answer is false, and TeamBuffData then shows the effect whoever
    // controls the runner.
    return _spawnedViewHandler && _spawnedViewHandler->HasScreenCenterAnchor(t);
  }

 private:
  ITemplateRegister* _handler = nullptr;
  ISpawnedViewTemplateRegister* _spawnedViewHandler = nullptr;
};

}  // namespace Veltharn::Run::Setting

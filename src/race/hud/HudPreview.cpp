// Goes through all that the HUD of a race can show: ./play --scene hud_preview, one picture every two
// seconds.
#include "core/ResLoader.h"
#include "core/ui/UIHelper.h"
#include "engine/App.h"
#include "race/hud/IngameUI.h"
#include "race/hud/TutorialHud.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::UI {

// Stands in for a race: it registers itself as the match clock and shows slides by that clock.
// OnStart makes what lasts through the whole preview, StartRace fills the HUD again for each
// slide, and OnFrame then adds what is special to that slide.
class HudPreview : public engine::Component, public Setting::ITimeMngr {
 public:
  Ref<IngameUI> ui;
  // The code indexes six of them: 0 to 4 are opponents and 5 is the player. The talk follows the
  // last one, so a longer list would move it away from the player's runner.
  std::vector<Ref<Node>> runners;  // the last one is the player's
  Ref<Setting::IngameSetting> setting;
  Ref<TutorialHud> tutorial;
  FIELDS(Component, ui, runners, setting, tutorial)

  void OnCreate() override {
    ResLoader::instance().LoadAll(nullptr, {}, {});
    // The handler is given this object as its clock, so OnDestroy withdraws it again.
    Setting::GlobalHandler::instance().SetTimeMngr(this);
  }
  void OnDestroy() override { Setting::GlobalHandler::instance().Withdraw(this); }
  // The argument makes no difference here. Unscaled time also runs on during the pause popup, so
  // the slides keep changing.
  float GetTime(bool) override { return static_cast<float>(engine::App::Get().time.unscaled); }
  int GetPlayRestTime() override { return 107; }

  void OnStart() override {
    ui->Init(setting.get(), {});
    ui->GetLeaderboard()->HideAllRankers();
    ui->GetResultLeaderboard()->HideAllRankers();
    Setting::AttackLogData& names = *ui->MakeAttackLogData();
    names.SetMyData(UIHelper::GetHeroSprite(1), "Player");
    names.SetCoplayerCount(5);
    ui->GetLeaderboard()->MakeMyView(UIHelper::GetHeroSprite(1), "Player");
    ui->GetResultLeaderboard()->MakeMyView(1, "Player", false, "KR");
    for (int i = 0; i < 5; ++i) {
      // Gives heroes 3, 7, 11, 15 and 19. StartRace uses the same formula, so each opponent has
      // the same hero on the leaderboards and on the status board.
      const int hero = 3 + i * 4;
      // Long and short names take turns, and so do rows with and without a country, to show both
      // layouts.
      const std::string name = i % 2 ? "Ann" : "Speedy Gonza";
      names.SetCoplayerData(i, UIHelper::GetHeroSprite(hero), name, false);
      ui->GetLeaderboard()->MakeEnemyView(i, UIHelper::GetHeroSprite(hero), name);
      ui->GetResultLeaderboard()->MakeEnemyView(i, hero, name, false, i % 2 ? "br" : "");
      _ids[i].Set(false, i, i + 2, nullptr, nullptr, nullptr, nullptr);
    }
    _ids[5].Set(true, 0, 1, nullptr, nullptr, nullptr, nullptr);
    // Comes last because it hands _ids to the attack log.
    StartRace();
  }

  void OnFrame() override {
    // Each piece gets its own ratio, from 0.3 to 0.8 as on the health bars, and each of the flags
    // is set for just one piece. The pieces come from StartRace, which OnStart has already run.
    for (int i = 0; i < 6; ++i) {
      const float pos_x = runners[i]->position().x * 4;
      _pieces[i]->UpdateView(pos_x, i == 0, 0.3f + 0.1f * i, i == 1, i == 2, i == 3);
    }
    ui->UpdateView();
    tutorial->UpdateTalkPos(runners.back().get());
    // Two seconds a slide and six slides make a round of twelve seconds. At 7 s, 3.5 is cut to 3,
    // which is the result slide.
    const int slide = static_cast<int>(GetTime(true) / 2) % 6;
    // Everything below runs once per change of slide. _slide starts at 0, and OnStart has already
    // filled the HUD for that one.
    if (std::exchange(_slide, slide) == slide) return;
    tutorial->ResetHud();
    // Must come before the extras of the slide, since it resets the UI.
    StartRace();
    if (slide == 5) {
      tutorial->ShowTalk(21002);
      tutorial->ShowHighlight(TutorialHud::HighlightType::Jump, ui->GetIngameHud()->GetHudTr(HudType::Jump),
                              true);
    }
    if (slide == 1) ui->GetIngameStartFx()->Show(1, 2, false, {});
    if (slide == 2) ui->ShowPausePopup(true);
    if (slide == 3) ShowResult();
    if (slide == 4) {
      // The ranks come out as 1, 2, 4, 5 and 6, which leaves rank 3 for the player. The player's
      // 12800 fits there, between 13766 and 12532.
      for (int i = 0; i < 5; ++i)
        ui->GetResultLeaderboard()->UpdateVillainRank(i, i + 1 + (i > 1), 15000 - 1234 * i, 1170 - i * 93,
                                                      i > 2);
      ui->GetResultLeaderboard()->UpdateMyRank(3, 12800, 1024, true);
      ui->GetResultLeaderboard()->Show(1, UIHelper::GetStageName(1, 2), {}, true);
    }
  }

 private:
  void StartRace() {
    ui->ResetUI();
    ui->ShowPauseButton();
    ui->SetScore(12345);
    ui->SetCoin(678);
    ui->SetMaterial(9);
    ui->SetDistance(1024);
    ui->SetSpeed(7.3f);
    ui->SetDash(2, 0.6f, false);
    ui->SetItemIcons(setting->randomBoxData.get(), 5, true, 9, false);
    ui->ShowCannotDashWarning(true);
    // Needs at least three slots, because GetItem gives null outside the list. Slot 0 stays
    // without a cooldown, while slots 1 and 2 get ratios of 0.3 and 0.6 with 4.5 and 9 seconds.
    for (int i = 0; i < 3; ++i) {
      ui->GetEquippedItems()->SetItemIcon(i, 4 + i * 5);
      if (i) ui->GetEquippedItems()->GetItem(i)->SetCool(0.3f * i, 4.5f * i);
    }
    for (int i = 0; i < 6; ++i) {
      // Kept in _pieces because OnFrame moves them. They are fetched again after each reset.
      _pieces[i] = i < 5 ? ui->MakeEnemyStatusBoardPiece(i, 3 + i * 4) : ui->MakeMyStatusBoardPiece(1);
      _pieces[i]->SetOnBoard(true);
      HpBar& bar = i < 5 ? *ui->MakeEnemyHpBar(i) : *ui->MakeMyHpBar();
      bar.SetAnchor(runners[i].get());
      bar.SetHpRatio(0.3f + 0.1f * i);
      bar.SetSkillRatio(0.7f);
      // Runs through 0, 1, 2, 3, 0, 1, so that each number of charges up to three can be seen.
      bar.SetDashCount(i % 4);
      bar.SetCountry(i % 2 ? "KR" : "");
      bar.Show(true);
      if (i == 2) bar.SetEmoticon(5);
      if (i == 5) bar.ShowRandomBoxItem(setting->randomBoxData.get(), 5);
    }
    if (View::StatusBoardObj* missile = ui->MakeStatusBoardMissile(View::StatusBoardMissileType::Missile1)) {
      missile->SetRealPos_x(300);
      missile->SetOnBoard(true);
    }
    ui->ShowAttackLog(&_ids[5], &_ids[1], Setting::ItemType::Missile2);
    ui->ShowAttackLog(&_ids[0], &_ids[5], Setting::ItemType::UFO);
  }
  void ShowResult() {
    IngameActionCount count;
    count.playPoint = 12345;
    count.gold = 678;
    count.elementIdCount = {{1, 4}, {9, 2}, {16, 1}};
    ui->ShowDeadPopup();
    ui->ShowResult(setting.get(), 2, false, 1024, 345, &count, "", false, 0, false);
  }

  int _slide = 0;
  HeroId _ids[6];
  View::StatusBoardPiece* _pieces[6] = {};
};

COMPONENT(HudPreview)

}  // namespace Veltharn::Run::UI

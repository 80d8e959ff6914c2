#include "core/tables/DbItem.h"
#include "engine/Input.h"
#include "engine/ui/Canvas.h"
#include "race/hud/ActionInput.h"
#include "race/hud/HudFixture.h"
#include "race/hud/TutorialHud.h"

namespace Veltharn::Run::UI {
namespace {

using Setting::ItemType;

TEST_F(HudTest, PressesReachTheRace) {
  const auto touch = [&](const engine::Component& button, engine::InputEvent::Kind kind) {
    const engine::Vec2 place = button.node().ToWorld(button.node().box().center()).xy();
    engine::Input::Feed({.kind = kind, .position = {960 + place.x, 540 - place.y}});
    Frame();
  };
  ActionInput& input = *ui->GetActInput();
  int btnType = IngameBtnType::Jump;
  for (const ClickButton* button :
       std::initializer_list<const ClickButton*>{hud()._jumpButton.get(), hud()._dashButton.get(),
                                                 hud()._itemButton1.get(), hud()._itemButton2.get()}) {
    touch(*button, engine::InputEvent::Press);
    EXPECT_TRUE(input.PopInput(btnType)) << btnType;
    touch(*button, engine::InputEvent::Release);
    EXPECT_FALSE(input.PopInput(btnType)) << btnType;
    btnType = btnType == IngameBtnType::Dash ? int{IngameBtnType::Inven1} : btnType + 1;
  }

  EXPECT_FALSE(IsShown(*hud()._pauseButton));
  ui->ShowPauseButton();
  hud()._pauseButton->onClicked();
  EXPECT_TRUE(ui->IsPausePopupOn());
  hud()._pausePopup->_continueButton->onClicked();
  EXPECT_FALSE(ui->IsPausePopupOn());
  ui->ShowPausePopup(true);
  hud()._pausePopup->_exitButton->onClicked();
  EXPECT_TRUE(!ui->IsPausePopupOn() && exits == 1);
}

TEST_F(HudTest, ElementsByType) {
  hud().ShowHud(HudType::Inven, false);
  EXPECT_FALSE(IsShown(*hud()._itemButton1) || IsShown(*hud()._itemButton2));
  EXPECT_EQ(hud().GetHudTr(HudType::Inven), &hud()._itemButton1->node());
  hud().ShowHudsAll(true);
  EXPECT_TRUE(IsShown(*hud()._itemButton1) && IsShown(*hud()._itemButton2));
  for (int type = HudTypeSize; type-- > 0;) {
    hud().ShowHud(static_cast<HudType>(type), true);
    Node* element = hud().GetHudTr(static_cast<HudType>(type));
    ASSERT_TRUE(element) << type;
    EXPECT_TRUE(element->active()) << type;
    hud().ShowHud(static_cast<HudType>(type), false);
    EXPECT_FALSE(element->active()) << type;
  }
  EXPECT_FALSE(IsShown(*ui->GetEquippedItems()->GetItem(2)));
  EXPECT_FALSE(hud().GetHudTr(static_cast<HudType>(HudTypeSize)));
}

TEST_F(HudTest, CannotDashWarningStartsAnewEachTime) {
  const engine::Component& warning = *hud()._cannotDashWarning;
  ui->ShowCannotDashWarning(true);
  Frame(1.5f);
  EXPECT_LT(hud()._cannotDashWarning->Value(), 1);
  ui->ShowCannotDashWarning(true);
  EXPECT_EQ(hud()._cannotDashWarning->Value(), 1);
  Frame(1.9f);
  EXPECT_TRUE(IsShown(warning));
  Frame(0.1f);
  EXPECT_FALSE(IsShown(warning));
}

TEST_F(HudTest, OpeningLetsTheRunnersGoAtItsMoment) {
  int started = 0;
  ui->GetIngameStartFx()->Show(1, 1, false, [&] { ++started; });
  Frames(2.9f);
  EXPECT_EQ(started, 0);
  Frames(1.5f);
  EXPECT_EQ(started, 1);
  ui->GetIngameStartFx()->_eventRecvr = nullptr;
  ui->GetIngameStartFx()->Show(1, 1, false, [&] { ++started; });
  EXPECT_EQ(started, 2);
}

TEST_F(HudTest, CountersRoll) {
  ScoreLabel& score = *hud()._score;
  score._postfix = "p";
  ui->SetScore(1000);
  Frame();
  EXPECT_NE(score._label->text, "1,000p");
  Frames(2);
  EXPECT_EQ(score._label->text, "1,000p");
  score._offWhenEnd = true;
  score.SetValue(0);
  Frames(2);
  EXPECT_FALSE(IsShown(score));

  restTime = 65;
  Frame();
  EXPECT_EQ(hud()._playTime->_time->text, "1:05");
  restTime = 9;
  Frame();
  EXPECT_EQ(hud()._playTime->_time->text, "0:09");
}

TEST_F(HudTest, DashCharges) {
  DashButton& dash = *hud()._dashButton;
  ui->SetDash(2, 0.5f, false);
  EXPECT_TRUE(dash._chargedFx->active() && dash._on[1]->enabled() && !dash._on[2]->enabled());
  EXPECT_EQ(dash.TextValue(), "2");
  Frame(0.8f);
  EXPECT_TRUE(dash._chargedFx->active());
  Frame(0.2f);
  ui->SetDash(1, 0.5f, false);
  EXPECT_FALSE(dash._chargedFx->active() || dash._fullFx->active());
  ui->SetDash(3, 1, true);
  EXPECT_TRUE(dash._fullFx->active());
  ui->ResetUI();
  EXPECT_FALSE(dash._chargedFx->active() || dash._fullFx->active());
}

TEST_F(HudTest, Items) {
  const engine::SpriteRef icon = app.machine->FindSprite("item_01");
  ui->SetItemIcons(icon, true, nullptr, false);
  EXPECT_TRUE(hud()._itemButton1->_icon->enabled() && !hud()._itemButton2->_icon->enabled());
  EXPECT_EQ(hud()._itemButton1->_icon->color.a, 0);  // appears
  Frames(1);
  EXPECT_EQ(hud()._itemButton1->_icon->color.a, 1);

  Fill<DbItem>("type,grade,icon", {"1,1,2,item_01", "2,1,5,item_02", "3,1,1,nothing"});
  EquippedItemSet& equipped = *ui->GetEquippedItems();
  const engine::SpriteRef frame = equipped.GetItem(1)->_frame->sprite;
  for (const int id : {1, 2, 3}) equipped.SetItemIcon(id - 1, id);
  EXPECT_EQ(equipped.GetItem(0)->_frame->sprite, app.machine->FindSprite("hud_equip_2"));
  EXPECT_TRUE(equipped.GetItem(1)->_icon->enabled() && equipped.GetItem(1)->_frame->sprite == frame);
  EXPECT_FALSE(equipped.GetItem(2)->_icon->enabled() || equipped.GetItem(2)->_frame->enabled());
  equipped.SetItemCount(1);
  EXPECT_FALSE(equipped.GetItem(1)->_icon->enabled());
  equipped.GetItem(0)->SetCool(0.25f, 3.9f);
  EXPECT_EQ(equipped.GetItem(0)->_coolText->text, "3");
  EXPECT_FALSE(equipped.GetItem(3));
}

TEST_F(HudTest, BarsFollowTheirRunners) {
  app.AddSystem(engine::Phase::Draw, [] {});  // they are placed for the picture
  EXPECT_FALSE(ui->MakeEnemyHpBar(-1) || ui->MakeEnemyHpBar(5));
  HpBar* bar = ui->MakeEnemyHpBar(4);
  ASSERT_TRUE(bar);
  bar->SetHpRatio(0.2f);
  bar->SetDashCount(2);
  EXPECT_TRUE(ui->MakeFriendHpBar(4) == bar && bar->_hpSlider->Value() == 1 && !bar->_dash[0]->enabled());

  Node& runner = Node::Make("runner");
  runner.SetPosition(engine::Vec2{300, -100});
  bar->SetAnchor(&runner);
  bar->Show(true);
  Frame();
  EXPECT_EQ(bar->node().position().xy(), (engine::Vec2{300, -100}));
  runner.Destroy();
  Frame();
  EXPECT_EQ(bar->node().position().xy(), (engine::Vec2{300, -100}));

  bar->SetCountry("kr");
  EXPECT_TRUE(bar->_country->enabled());
  bar->SetCountry("");
  EXPECT_FALSE(bar->_country->enabled());

  bar->SetEmoticon(0);
  EXPECT_FALSE(IsShown(*bar->_emoji));
  bar->SetEmoticon(3);
  Frames(0.5f);
  EXPECT_NEAR(bar->_emoji->node().localScale().x, 1, 0.01f);
  Frames(2);
  EXPECT_FALSE(IsShown(*bar->_emoji));
  EXPECT_EQ(bar->_emoji->node().localScale().x, 0);

  Setting::RandomBoxData icons;
  EXPECT_FALSE(bar->ShowRandomBoxItem(&icons, static_cast<int>(ItemType::UFO)));
  icons._ufo = app.machine->FindSprite("item_01");
  for (int time = 0; time < 2; ++time) {
    EXPECT_TRUE(bar->ShowRandomBoxItem(&icons, static_cast<int>(ItemType::UFO)));
    Frames(0.5f);
    EXPECT_NEAR(bar->_randomBoxItem->node().localScale().x, 1, 0.01f);
  }
  bar->HideRandomBoxItem();
  Frames(0.2f);
  EXPECT_EQ(bar->_randomBoxItem->node().localScale().x, 0);
}

TEST_F(HudTest, AttackLogKeepsTheLatest) {
  HeroId user, other;
  user.Set(true, 0, 1, nullptr, nullptr, nullptr, nullptr);
  other.Set(false, 1, 2, nullptr, nullptr, nullptr, nullptr);
  AttackLogMngr& log = *hud()._attackLogMngr;
  const auto shown = [&] {
    std::string names;
    for (Node* line : log.node().children())
      if (line->active()) names += line->Get<AttackLog>()->_attackerName->text + " ";
    return names;
  };
  const auto hit = [&](const char* by) {
    ui->MakeAttackLogData()->SetMyData(nullptr, by);
    ui->ShowAttackLog(&user, &other, ItemType::Missile1);
  };
  ui->ShowAttackLog(&user, &other, ItemType::Missile1);
  EXPECT_EQ(shown(), "");  // nobody's names are known
  hit("a");
  ui->ShowAttackLog(&user, &other, ItemType::None);
  Frame(1);
  for (const char* by : {"b", "c"}) hit(by);
  EXPECT_EQ(shown(), "a b c ");
  hit("d");
  EXPECT_EQ(shown(), "b c d ");
  Frame(1);
  hit("<size=90>e");
  EXPECT_EQ(shown().substr(0, 4), "c d ");
  EXPECT_NE(log.node().children()[2]->Get<AttackLog>()->_attackerName->text, "<size=90>e");
  Frame(2);
  EXPECT_EQ(shown().substr(0, 1), "<");
  hit("f");
  EXPECT_EQ(shown().substr(shown().size() - 2), "f ");
  ui->ResetUI();
  EXPECT_EQ(shown(), "");
}

TEST_F(HudTest, LiveRanking) {
  Leaderboard& board = *ui->GetLeaderboard();
  board.HideAllRankers();
  EXPECT_FALSE(board.SetRanking(board.GetMyView(), 1) || board.MakeEnemyView(5, nullptr, ""));
  Ranker* second = board.MakeEnemyView(1, nullptr, "Ann");
  Ranker* fourth = board.MakeTeamView(3, nullptr, "Bob");
  board.ResetLeaderboard();
  EXPECT_EQ(second->_ranking->text + fourth->_ranking->text, "12");
  Ranker* user = board.MakeMyView(nullptr, "Me");
  board.ResetLeaderboard();
  EXPECT_EQ(user->_ranking->text + second->_ranking->text + fourth->_ranking->text, "123");
  EXPECT_TRUE(board.SetRanking(fourth, 1) && board.SetRanking(user, 2) && board.SetRanking(second, 3));
  EXPECT_TRUE(fourth->node().index() == 0 && user->node().index() == 1 && second->node().index() == 2);
}

TEST_F(HudTest, StatusBoard) {
  View::StatusBoard& board = *hud()._statusBoard;
  board._trackRealDistMin_x = 1000;
  View::StatusBoardPiece* pieces[] = {ui->MakeEnemyStatusBoardPiece(0, 1),
                                      ui->MakeFriendStatusBoardPiece(1, 1), ui->MakeMyStatusBoardPiece(1)};
  EXPECT_FALSE(ui->MakeFriendStatusBoardPiece(5, 1));  // the user's
  const auto update = [&](std::initializer_list<float> places, std::initializer_list<bool> dead) {
    for (int i = 0; i < 3; ++i) {
      pieces[i]->SetOnBoard(true);
      pieces[i]->UpdateView(places.begin()[i], dead.begin()[i], 1, false, false, false);
    }
    ui->UpdateView();
  };
  const float middle = board._track->localPosition().x, track = board._track->size().x;
  const auto place = [middle](const View::StatusBoardObj& piece) {
    return piece.node().localPosition().x - middle;
  };

  View::StatusBoardObj* missile = ui->MakeStatusBoardMissile(View::StatusBoardMissileType::Ufo);
  ASSERT_TRUE(missile);
  EXPECT_FALSE(ui->MakeStatusBoardMissile(View::StatusBoardMissileType::Size));
  missile->SetRealPos_x(450);
  missile->SetOnBoard(true);
  update({400, 500, 450}, {false, false, false});  // -75 to 975
  EXPECT_NEAR(place(*pieces[0]), -50 / 1050.0f * track, 0.1f);
  EXPECT_NEAR(place(*pieces[1]), 50 / 1050.0f * track, 0.1f);
  EXPECT_TRUE(IsShown(*missile) && std::fabs(place(*missile)) < 0.1f);
  missile->SetOnBoard(false);
  EXPECT_FALSE(IsShown(*missile));

  // The dead line up behind; a new race begins without smoothing.
  ui->HideStatusBoard();
  ui->ResetUI();
  EXPECT_TRUE(IsShown(board));
  update({0, 100, 5000}, {true, true, false});
  EXPECT_NEAR(place(*pieces[2]), 0, 0.1f);
  EXPECT_FLOAT_EQ(place(*pieces[1]), board._outTrackedAnchor->localPosition().x - middle);
  EXPECT_FLOAT_EQ(place(*pieces[0]), place(*pieces[1]) - board._interOutTrackedDist_x);
  ui->ResetUI();
  update({0, 100, 5000}, {true, true, true});
  EXPECT_NEAR(place(*pieces[0]), (-0.5f + 0.025f / 1.05f) * track, 0.1f);

  // The track follows late; who runs away from the others stays on it all the same.
  ui->ResetUI();
  for (float lead = 0; lead < 9000; lead += 150) {
    update({lead, 0, lead / 2}, {false, false, false});
    Frame();
    ASSERT_TRUE(IsShown(*pieces[0]) && IsShown(*pieces[1])) << lead;
    ASSERT_LE(place(*pieces[0]), track / 2 + 0.1f);
  }

  Frame();
  EXPECT_EQ(ui->MakeStatusBoardMissile(View::StatusBoardMissileType::Ufo), missile);  // from its pool
  ui->SetDistance(12345);
  ui->SetSpeed(7.26f);
  EXPECT_EQ(board._dist->text + board._speed->text, "12,345<size=27> m</size>7.3<size=27> m/s</size>");
}

TEST_F(HudTest, TutorialPointsAndTalks) {
  Node &parent = Node::Make("parent"), &hero = Node::Make("hero");
  parent.SetSize({1440, 1080});
  parent.SetPosition(engine::Vec2{100, 0});
  hero.SetPosition(engine::Vec2{50, 20});
  auto& tutorial = parent.Add<TutorialHud>();
  auto& talk = Node::Make("talk", &parent).Add<TutorialTalkingCloudUI>();
  talk.node().SetSize({560, 170});
  talk.myRtf = &talk.node();
  tutorial._talk = talk;
  tutorial._highlight = Node::Make("highlight", &parent);
  tutorial._talkOffset = {0, 100};
  tutorial._jumpHighlightOffset = {{5, 6}, 90};
  tutorial.OnCreate();
  EXPECT_FALSE(IsShown(talk) || tutorial._highlight->active());

  tutorial.ShowTalk(1);
  tutorial.UpdateTalkPos(&hero);
  EXPECT_EQ(talk.node().localPosition().xy(), (engine::Vec2{-50, 120}));
  hero.SetPosition(engine::Vec2{-2000, 500});
  tutorial.UpdateTalkPos(&hero);
  EXPECT_EQ(talk.node().localPosition().xy(), (engine::Vec2{-420, 435}));  // stays in the window
  hero.SetActive(false);
  for (int i = 0; i < 12; ++i) {
    tutorial.UpdateTalkPos(&hero);
    Frame();
  }
  EXPECT_FALSE(IsShown(talk));
  tutorial.ShowTalk(1);
  tutorial.HideTalk(true);
  tutorial.ShowTalk(1);
  EXPECT_TRUE(IsShown(talk));

  using Type = TutorialHud::HighlightType;
  tutorial.ShowHighlight(Type::Jump, &parent, true);
  EXPECT_EQ(tutorial._highlight->localPosition().xy(), (engine::Vec2{5, 6}));
  EXPECT_NEAR(tutorial._highlight->localRotation().Angle(), 90, 0.01f);
  tutorial.ShowHighlight(Type::Jump, &hero, true);
  EXPECT_FALSE(tutorial._highlight->active());
  tutorial.UpdateObstacleHighlight(&hero);
  EXPECT_EQ(tutorial._highlight->localPosition().xy(), (engine::Vec2{5, 6}));
}

}  // namespace
}  // namespace Veltharn::Run::UI

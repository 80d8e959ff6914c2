#include "engine/Tween.h"
#include "engine/VideoPlayer.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// The intro movie. It can be skipped at any moment.
class IntroUI : public Presenter {
 public:
  Ref<engine::VideoPlayer> videoPlayer;
  Ref<engine::RawImage> videoImage;
  Ref<Image> fadeImage;  // covers the movie until it begins
  float fadeDuration = 0.3f;
  FIELDS(Presenter, videoPlayer, videoImage, fadeImage, fadeDuration)

  void OnSkip() { Exit(false); }

 protected:
  void Activated() override {
    SoundMngr::instance()->StopBgm();  // after an error in the hub; the movie has music of its own
    StartRoutine(Play());
  }
  void Release() override {
    engine::StopTweens(fadeImage.get());
    fadeImage->color = {0, 0, 0, 1};
    videoPlayer->Pause();
  }

 private:
  engine::Routine Play() {
    videoPlayer->Prepare();
    videoPlayer->Play();
    videoPlayer->Pause();
    videoImage->texture = videoPlayer->texture();
    engine::FadeTo(fadeImage, 0, fadeDuration);
    co_await engine::Seconds{fadeDuration};
    videoPlayer->Play();
    while (videoPlayer->isPlaying()) {
      videoImage->texture = videoPlayer->texture();
      co_await engine::NextFrame{};
    }
    Exit(false);
  }
};

class IntroView : public ViewOf<IntroUI> {
 public:
  Ref<ClickButton> skipButton;
  FIELDS(View, skipButton)

  void Initialized() override { Click(skipButton, &IntroUI::OnSkip); }
};

COMPONENT(IntroUI)
COMPONENT(IntroView)

void OutgameController::ShowIntro(const Action& onExit) { Open<IntroUI>(onExit); }

}  // namespace Veltharn::Outgame

// The computer that the game runs on: its window, pictures, texts, sounds, keys and files.
#pragma once
#include <list>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Machine.h"
#include "platform/Assets.h"
#include "platform/Fonts.h"
#include "platform/Picture.h"
#include "platform/Sounds.h"

struct SDL_Window;
struct SDL_Renderer;
union SDL_Event;

namespace Veltharn::platform {

class SdlMachine : public engine::Machine {
 public:
  enum class Show {
    Window,
    Picture,  // drawn into memory, without a display
    Nothing
  };
  SdlMachine(Show show, engine::Vec2 size, const std::filesystem::path& assets,
             const std::filesystem::path& builtAssets = {});
  ~SdlMachine() override;
  // Empty when all is well.
  const std::string& error() const { return error_; }

  // Hands keys, touches and wishes of the window system to the app.
  void ReadEvents();
  bool hidden() const { return hidden_; }  // minimised, or put out of sight by the window system
  void BeginPicture();
  void EndPicture();  // shows what was drawn since
  const Pixels& picture() const { return target_; }
  bool SavePicture(const std::string& file) const;

  engine::Vec2 ScreenSize() const override { return size_; }
  void Draw(const engine::Texture* texture, std::span<const engine::Vertex> triangles,
            bool additive) override;
  void SetClip(const engine::Box* box) override;
  const engine::Texture* Grey(const engine::Texture* texture) override;
  const engine::Texture* Text(std::string_view utf8, const engine::FontStyle& style) override;
  engine::Vec2 Measure(std::string_view utf8, const engine::FontStyle& style) const override;
  void SetLanguage(std::string_view language) override;
  void SetTextInput(const engine::Box* box) override;

  const engine::Sprite* FindSprite(std::string_view name) override;
  bool HasSprite(std::string_view name) override;
  const engine::SoundClip* FindSound(std::string_view name) override { return sounds_.Find(name); }
  bool ReadFile(std::string_view path, std::string& bytes) override { return assets_.Read(path, bytes); }

  std::unique_ptr<engine::Film> OpenFilm(std::string_view name) override;

  Voice Play(const engine::SoundClip& clip, float volume, bool loop) override {
    return sounds_.Play(clip, volume, loop);
  }
  void SetVolume(Voice voice, float volume) override { sounds_.SetVolume(voice, volume); }
  void SetPaused(Voice voice, bool paused) override { sounds_.SetPaused(voice, paused); }
  void Stop(Voice voice) override { sounds_.Stop(voice); }

 private:
  void ForgetPictures();

  struct OwnedSprite;
  struct CachedText;
  void OpenWindow();
  void Resize(engine::Vec2 size);
  void Read(const SDL_Event& event);
  engine::Vec2 PixelsPerPoint() const;
  void ShowOnCard();
  void Upload(Page& page);
  void DropOldTexts();

  Show show_;
  std::string error_;
  engine::Vec2 size_;                 // of the picture
  engine::Vec2 windowSize_, margin_;  // all in pixels
  Assets assets_;
  Sounds sounds_;
  mutable Fonts fonts_;
  SDL_Window* window_ = nullptr;
  SDL_Renderer* renderer_ = nullptr;
  bool card_ = false;  // a graphics card draws, not the processor
  bool hidden_ = false;

  float spriteScale_ = 1;  // pixels per unit of the sprites' drawings
  Packer packer_;
  std::unordered_map<std::string, std::unique_ptr<OwnedSprite>> sprites_;
  std::unordered_map<const engine::Texture*, std::unique_ptr<Picture>> greys_;
  std::unordered_map<std::string, CachedText> texts_;
  mutable std::unordered_map<std::string, engine::Vec2> measures_;
  uint64_t pictureNumber_ = 0;

  Area clip_{};
  std::vector<Batch> batches_;
  std::vector<std::shared_ptr<Page>> pages_;  // of the batches; null: plain
  std::vector<Corner> corners_;
  Pixels target_;
  std::unique_ptr<Raster> raster_;
  std::unique_ptr<Page> shown_;  // the processor's picture on its way to the window
};

}  // namespace Veltharn::platform

// What the engine asks of the machine it runs on. The platform layer implements it; without one (headless)
// App::machine is a plain Machine, which draws nothing, plays nothing and finds no files.
#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace Veltharn::engine {

struct Texture {  // pixels held by the platform
  virtual ~Texture() = default;
  Vec2 size;
};

// A named picture: a whole file or a piece of an atlas. Lives as long as the process.
struct Sprite {
  std::string name;
  const Texture* texture = nullptr;
  Box uv{{0, 0}, {1, 1}};
  Vec2 size;
  float border = 0;  // pixels at each edge that keep their size when the picture is stretched
};

struct SoundClip {
  std::string name;
  double seconds = 0;
  virtual ~SoundClip() = default;
};

struct Vertex {
  Vec2 position;  // pixels from the top left corner of the window
  Vec2 uv;
  Color color;
};

struct FontStyle {
  std::string font;  // empty: the language's own
  float size = 32;   // height of a line in pixels
  bool bold = false, italic = false;
  static constexpr float BaseLine = 0.79f;  // letters stand at this share of the height, from the top
  friend bool operator==(const FontStyle&, const FontStyle&) = default;
};

// A film that is being shown. It has no clock of its own.
struct Film {
  double seconds = 0;
  std::unique_ptr<SoundClip> sound;  // null: silent
  virtual ~Film() = default;
  virtual const Texture* At(double time) = 0;  // null until the first picture
};

class Machine {
 public:
  virtual ~Machine() = default;

  // --- picture
  virtual Vec2 ScreenSize() const { return {1920, 1080}; }
  // Triangles, three vertices each; a null texture is plain white. `additive` brightens what is below.
  virtual void Draw(const Texture*, std::span<const Vertex>, bool /*additive*/ = false) {}
  virtual void SetClip(const Box* /*pixels; null: none*/) {}
  // The same picture without colours, for what cannot be used now. Cached by the platform.
  virtual const Texture* Grey(const Texture* texture) { return texture; }
  // One run of text in one style, white on transparent. Good until the frame ends; cached by the platform.
  virtual const Texture* Text(std::string_view /*utf8*/, const FontStyle&) { return nullptr; }
  // Works without a display as well; the default is a rough guess.
  virtual Vec2 Measure(std::string_view utf8, const FontStyle& style) const {
    float units = 0;
    for (const unsigned char c : utf8) units += c < 0x80 ? 0.5f : c >= 0xc0 ? 1.0f : 0.0f;
    return {units * style.size, style.size};
  }

  // Chooses the fonts: "english", "korean", "indonesian", "chinese_simplified", "chinese_traditional",
  // "vietnamese" or "thai". `FontStyle::font` takes the same names for text in a foreign language.
  virtual void SetLanguage(std::string_view) {}
  // Where text is being typed, in pixels, for the input method's window; null: nowhere, keys are just keys.
  virtual void SetTextInput(const Box*) {}

  // --- files by resource path: both slashes, no extension ("UI\Sprites\ico_gem")
  // Where files are checked, an unknown name is a fault of the file that has it.
  virtual bool strict() const { return false; }
  // A missing picture, sound or font is reported once and replaced by a visible stand-in.
  virtual const Sprite* FindSprite(std::string_view /*name*/) { return nullptr; }
  virtual bool HasSprite(std::string_view /*name*/) { return false; }
  virtual const SoundClip* FindSound(std::string_view /*name*/) { return nullptr; }
  virtual bool ReadFile(std::string_view /*path with extension, below the assets*/, std::string& /*bytes*/) {
    return false;
  }

  // Null when it is missing or broken.
  virtual std::unique_ptr<Film> OpenFilm(std::string_view /*name*/) { return nullptr; }

  // --- sound
  using Voice = int;  // 0: none
  virtual Voice Play(const SoundClip&, float /*volume*/, bool /*loop*/) { return 0; }
  virtual void SetVolume(Voice, float) {}
  virtual void SetPaused(Voice, bool) {}
  virtual void Stop(Voice) {}
};

// The machine of the running app.
Machine& TheMachine();

// Scene fields: sprites and sounds are written by name.
using SpriteRef = const Sprite*;
using SoundRef = const SoundClip*;
bool ParseField(std::string_view text, SpriteRef& value);
bool ParseField(std::string_view text, SoundRef& value);

}  // namespace Veltharn::engine

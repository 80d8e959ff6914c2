#include "platform/SdlMachine.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <fstream>

#include "engine/Input.h"
#include "platform/FilmFile.h"

namespace Veltharn::platform {
using namespace engine;
namespace {

constexpr float ReferenceHeight = 1080;

std::string KeyOf(std::string_view text, const FontStyle& style) {
  std::string key(text);
  key += '\0';
  key +=
      style.font + ' ' + std::to_string(style.size) + (style.bold ? 'b' : '-') + (style.italic ? 'i' : '-');
  return key;
}

// Size and border as the drawing itself names them, without working it out.
std::pair<Vec2, float> MeasureDrawing(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  std::string head(600, '\0');
  in.read(head.data(), static_cast<std::streamsize>(head.size()));
  const auto number = [&](const char* name) {
    const size_t at = head.find(name);
    return at == std::string::npos ? 0.0f : std::strtof(head.c_str() + at + std::strlen(name), nullptr);
  };
  return {{number(" width=\""), number(" height=\"")}, number(" data-border=\"")};
}

Pixels Rasterise(const std::filesystem::path& file, Vec2 size) {
  SDL_RWops* in = SDL_RWFromFile(file.c_str(), "rb");
  if (!in) return {};
  if (file.extension() != ".svg") return TakePixels(IMG_Load_RW(in, 1));
  SDL_Surface* surface = IMG_LoadSizedSVG_RW(in, std::max(1, static_cast<int>(std::lround(size.x))),
                                             std::max(1, static_cast<int>(std::lround(size.y))));
  SDL_RWclose(in);
  return TakePixels(surface);
}

Pixels StandIn() {
  Pixels pixels(64, 64);
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x) pixels.Row(y)[x] = (x / 16 + y / 16) % 2 ? 0xffff00ff : 0xff202020;
  return pixels;
}

Pixels Greyed(const Piece& piece) {
  Pixels grey(static_cast<int>(piece.width), static_cast<int>(piece.height));
  for (int y = 0; y < grey.height; ++y)
    for (int x = 0; x < grey.width; ++x) {
      const uint32_t c =
          piece.page->pixels.Row(y + static_cast<int>(piece.top))[x + static_cast<int>(piece.left)];
      const uint32_t light = (((c >> 16) & 255) * 77 + ((c >> 8) & 255) * 150 + (c & 255) * 29) >> 8;
      grey.Row(y)[x] = (c & 0xff000000) | light * 0x10101;
    }
  return grey;
}

Key KeyFrom(SDL_Keycode code) {
  switch (code) {
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::Enter;
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_DELETE:
      return Key::Delete;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
      return Key::Shift;
    default:
      return code >= ' ' && code < 127 ? static_cast<Key>(code) : Key::None;
  }
}

}  // namespace

struct SdlMachine::OwnedSprite : Sprite {
  std::unique_ptr<Picture> picture;
};

struct SdlMachine::CachedText {
  std::unique_ptr<Picture> picture;
  uint64_t lastUse = 0;
};

SdlMachine::SdlMachine(Show show, Vec2 size, const std::filesystem::path& assets,
                       const std::filesystem::path& builtAssets)
    : show_(show), assets_(assets, builtAssets), sounds_(assets_), fonts_(assets_) {
  if (show == Show::Window) {
    size_ = size;
    OpenWindow();
    if (error_.empty()) sounds_.OpenDevice();
  }
  if (!card_ && show != Show::Nothing) raster_ = std::make_unique<Raster>();
  Resize(size);
}

SdlMachine::~SdlMachine() {
  // Textures go before the renderer that made them.
  batches_.clear();
  pages_.clear();
  texts_.clear();
  greys_.clear();
  sprites_.clear();
  packer_.Clear();
  shown_.reset();
  if (renderer_) SDL_DestroyRenderer(renderer_);
  if (window_) SDL_DestroyWindow(window_);
  if (show_ == Show::Window) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void SdlMachine::OpenWindow() {
  // A mouse gives mouse events only and a finger touches only: each press counts once.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  // Asked here, because SDL would fall back to a display that nobody sees.
  if (!SDL_getenv("DISPLAY") && !SDL_getenv("WAYLAND_DISPLAY") && !SDL_getenv("SDL_VIDEODRIVER")) {
    error_ = "no display found";
    return;
  }
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    error_ = SDL_GetError();
    return;
  }
  window_ =
      SDL_CreateWindow("Veltharn", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size_.x),
                       static_cast<int>(size_.y), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (window_) renderer_ = SDL_CreateRenderer(window_, -1, SDL_RENDERER_PRESENTVSYNC);
  if (!renderer_) {
    error_ = SDL_GetError();
    return;
  }
  SDL_SetWindowMinimumSize(window_, 320, 240);
  SDL_StopTextInput();
  SDL_RendererInfo info;
  card_ = SDL_GetRendererInfo(renderer_, &info) == 0 && (info.flags & SDL_RENDERER_ACCELERATED) &&
          SDL_SetRenderDrawBlendMode(
              renderer_,
              SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                         SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                         SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD)) == 0;
}

void SdlMachine::Resize(Vec2 size) {
  if (renderer_) {
    int w = 0, h = 0;
    SDL_GetRendererOutputSize(renderer_, &w, &h);
    size = {static_cast<float>(w), static_cast<float>(h)};
  }
  if (!(size.x >= 1 && size.y >= 1)) return;  // minimised
  // The game is drawn for shapes between these; the rest of a window stays black.
  constexpr float Narrowest = 4.0f / 3, Widest = 20.0f / 9;
  windowSize_ = size;
  if (window_) {
    size = {std::floor(std::min(size.x, size.y * Widest)), std::floor(std::min(size.y, size.x / Narrowest))};
    margin_ = {std::floor((windowSize_.x - size.x) / 2), std::floor((windowSize_.y - size.y) / 2)};
  }
  size_ = size;
  if (raster_) {
    target_ = Pixels(static_cast<int>(size.x), static_cast<int>(size.y), 0xff000000);
    shown_.reset();
  }
  const float scale = std::clamp(size.y / ReferenceHeight, 0.25f, 3.0f);
  if (scale == spriteScale_) return;
  spriteScale_ = scale;
  ForgetPictures();
}

// They are drawn anew when they are next asked for.
void SdlMachine::ForgetPictures() {
  packer_.Clear();
  for (const auto& [name, sprite] : sprites_) sprite->picture->Forget();
  for (const auto& [of, picture] : greys_) picture->Forget();
}

// ---------------------------------------------------------------------------------------------- input

// The window system counts in points.
Vec2 SdlMachine::PixelsPerPoint() const {
  int w = 1, h = 1;
  SDL_GetWindowSize(window_, &w, &h);
  return {windowSize_.x / static_cast<float>(w), windowSize_.y / static_cast<float>(h)};
}

void SdlMachine::ReadEvents() {
  if (!window_) return;
  for (SDL_Event event; SDL_PollEvent(&event);) Read(event);
}

void SdlMachine::Read(const SDL_Event& event) {
  const auto at = [&](auto x, auto y) {
    return Vec2{static_cast<float>(x), static_cast<float>(y)} * PixelsPerPoint() - margin_;
  };
  const auto touch = [&](InputEvent::Kind kind) {
    // Finger 0 is the mouse.
    Input::Feed({.kind = kind,
                 .position = windowSize_ * Vec2{event.tfinger.x, event.tfinger.y} - margin_,
                 .finger = static_cast<int>(event.tfinger.fingerId % 1000000) + 1});
  };
  switch (event.type) {
    case SDL_QUIT:
      App::Get().Quit();
      break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Resize(size_);
      if (const bool hidden = SDL_GetWindowFlags(window_) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
          std::exchange(hidden_, hidden) != hidden)
        App::Get().Pause(hidden);
      break;
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET:
      ForgetPictures();
      texts_.clear();
      break;
    case SDL_MOUSEMOTION:
      Input::Feed({.kind = InputEvent::Move, .position = at(event.motion.x, event.motion.y)});
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT)
        Input::Feed({.kind = event.type == SDL_MOUSEBUTTONDOWN ? InputEvent::Press : InputEvent::Release,
                     .position = at(event.button.x, event.button.y)});
      break;
    case SDL_MOUSEWHEEL:
      Input::Feed({.kind = InputEvent::Wheel,
                   .position = at(event.wheel.mouseX, event.wheel.mouseY),
                   .wheel = {event.wheel.preciseX, event.wheel.preciseY}});
      break;
    case SDL_FINGERDOWN:
      touch(InputEvent::Press);
      break;
    case SDL_FINGERMOTION:
      touch(InputEvent::Move);
      break;
    case SDL_FINGERUP:
      touch(InputEvent::Release);
      break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      // One press answers one question, however long it lasts.
      if (const Key key = KeyFrom(event.key.keysym.sym);
          key != Key::None && !(event.key.repeat && (key == Key::Enter || key == Key::Escape)))
        Input::Feed(
            {.kind = event.type == SDL_KEYDOWN ? InputEvent::KeyDown : InputEvent::KeyUp, .key = key});
      if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_v && (event.key.keysym.mod & KMOD_CTRL)) {
        char* text = SDL_GetClipboardText();
        if (text && *text && SDL_IsTextInputActive()) Input::Feed({.kind = InputEvent::Text, .text = text});
        SDL_free(text);
      }
      break;
    case SDL_TEXTINPUT:
      Input::Feed({.kind = InputEvent::Text, .text = event.text.text});
      break;
    case SDL_TEXTEDITING:
      Input::Feed({.kind = InputEvent::Compose, .text = event.edit.text});
      break;
    default:
      break;
  }
}

void SdlMachine::SetTextInput(const Box* box) {
  if (!window_) return;
  if (!box) return SDL_StopTextInput();
  const Vec2 unit = PixelsPerPoint(), corner = box->min + margin_;
  const SDL_Rect rect{static_cast<int>(corner.x / unit.x), static_cast<int>(corner.y / unit.y),
                      static_cast<int>(box->size.x / unit.x), static_cast<int>(box->size.y / unit.y)};
  SDL_SetTextInputRect(&rect);
  if (!SDL_IsTextInputActive()) SDL_StartTextInput();
}

// --------------------------------------------------------------------------------------------- drawing

void SdlMachine::BeginPicture() {
  batches_.clear();
  pages_.clear();
  corners_.clear();
  SetClip(nullptr);
  ++pictureNumber_;
  if (pictureNumber_ % 64 == 0) DropOldTexts();
}

void SdlMachine::SetClip(const Box* box) {
  const auto edge = [](float v, float most) {
    return static_cast<int>(std::lround(std::clamp(v, 0.0f, most)));
  };
  const Vec2 lo = box ? box->min : Vec2(), hi = box ? box->max() : size_;
  clip_ = {edge(lo.x, size_.x), edge(lo.y, size_.y), edge(hi.x, size_.x), edge(hi.y, size_.y)};
}

void SdlMachine::Draw(const Texture* texture, std::span<const Vertex> triangles, bool additive) {
  if (show_ == Show::Nothing || triangles.size() < 3 || clip_.left >= clip_.right ||
      clip_.top >= clip_.bottom)
    return;
  Vec2 lo = triangles[0].position, hi = lo;
  for (const Vertex& v : triangles) {
    lo = {std::min(lo.x, v.position.x), std::min(lo.y, v.position.y)};
    hi = {std::max(hi.x, v.position.x), std::max(hi.y, v.position.y)};
  }
  if (!(hi.x > clip_.left && lo.x < clip_.right && hi.y > clip_.top && lo.y < clip_.bottom)) return;

  static const Piece plain;
  const Piece* piece = &plain;
  if (texture) {
    // Pixels on the screen for each unit of the picture, along the side that is stretched or squeezed less:
    // all nine parts of a panel then come from one drawing.
    float scale = 0, change = INFINITY;
    for (const int i : {1, 2}) {
      const float source = ((triangles[i].uv - triangles[0].uv) * texture->size).Length();
      const float along = source > 0 ? (triangles[i].position - triangles[0].position).Length() / source : 0;
      if (!(along > 0) || std::fabs(std::log(along / spriteScale_)) >= change) continue;
      scale = along;
      change = std::fabs(std::log(along / spriteScale_));
    }
    piece = &const_cast<Picture&>(static_cast<const Picture&>(*texture)).At(scale, spriteScale_);
    if (!piece->page) return;
  }
  const Pixels* source = piece->page ? &piece->page->pixels : nullptr;
  if (batches_.empty() || batches_.back().source != source || !(batches_.back().clip == clip_)) {
    batches_.push_back({source, clip_, corners_.size(), 0});
    pages_.push_back(piece->page);
  }
  for (const Vertex& v : triangles) {
    const float alpha = Clamp01(v.color.a);
    const auto part = [&](float c) { return static_cast<uint32_t>(Clamp01(c) * alpha * 255 + 0.5f); };
    const uint32_t a = additive ? 0 : static_cast<uint32_t>(alpha * 255 + 0.5f);
    corners_.push_back({v.position.x, v.position.y, piece->left + v.uv.x * piece->width,
                        piece->top + v.uv.y * piece->height,
                        a << 24 | part(v.color.r) << 16 | part(v.color.g) << 8 | part(v.color.b)});
  }
  batches_.back().count = corners_.size() - batches_.back().first;
}

void SdlMachine::EndPicture() {
  if (raster_) {
    std::fill(target_.data.begin(), target_.data.end(), 0xff000000);
    raster_->Draw(target_, batches_, corners_);
  }
  if (renderer_) ShowOnCard();
}

void SdlMachine::Upload(Page& page) {
  if (!page.texture) {
    page.texture = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                     page.pixels.width, page.pixels.height);
    if (!page.texture) return;
    SDL_BlendMode blending;
    SDL_GetRenderDrawBlendMode(renderer_, &blending);
    SDL_SetTextureBlendMode(page.texture, card_ ? blending : SDL_BLENDMODE_NONE);
    SDL_SetTextureScaleMode(page.texture, SDL_ScaleModeLinear);
    page.changedTop = 0;
    page.changedBottom = page.pixels.height;
  }
  if (page.changedTop >= page.changedBottom) return;
  const SDL_Rect rows{0, page.changedTop, page.pixels.width, page.changedBottom - page.changedTop};
  SDL_UpdateTexture(page.texture, &rows, page.pixels.Row(page.changedTop), page.pixels.width * 4);
  page.changedTop = page.pixels.height;
  page.changedBottom = 0;
}

void SdlMachine::ShowOnCard() {
  const SDL_Rect part{static_cast<int>(margin_.x), static_cast<int>(margin_.y), static_cast<int>(size_.x),
                      static_cast<int>(size_.y)};
  SDL_RenderSetViewport(renderer_, &part);
  SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
  SDL_RenderClear(renderer_);
  if (!card_) {
    if (!shown_) shown_ = std::make_unique<Page>(Pixels(target_.width, target_.height));
    std::swap(shown_->pixels.data, target_.data);
    shown_->changedTop = 0;
    shown_->changedBottom = target_.height;
    Upload(*shown_);
    std::swap(shown_->pixels.data, target_.data);
    SDL_RenderCopy(renderer_, shown_->texture, nullptr, nullptr);
    SDL_RenderPresent(renderer_);
    return;
  }
  std::vector<SDL_Vertex> vertices;
  for (size_t i = 0; i < batches_.size(); ++i) {
    const Batch& batch = batches_[i];
    Page* page = pages_[i].get();
    if (page) Upload(*page);
    const Vec2 unit = page ? Vec2{1.0f / page->pixels.width, 1.0f / page->pixels.height} : Vec2();
    vertices.clear();
    for (size_t k = batch.first; k < batch.first + batch.count; ++k) {
      const Corner& c = corners_[k];
      const auto part = [&](int shift) { return static_cast<uint8_t>(c.color >> shift); };
      vertices.push_back({{c.x, c.y}, {part(16), part(8), part(0), part(24)}, {c.u * unit.x, c.v * unit.y}});
    }
    const SDL_Rect clip{batch.clip.left, batch.clip.top, batch.clip.right - batch.clip.left,
                        batch.clip.bottom - batch.clip.top};
    SDL_RenderSetClipRect(renderer_, &clip);
    SDL_RenderGeometry(renderer_, page ? page->texture : nullptr, vertices.data(),
                       static_cast<int>(vertices.size()), nullptr, 0);
  }
  SDL_RenderSetClipRect(renderer_, nullptr);
  SDL_RenderPresent(renderer_);
}

bool SdlMachine::SavePicture(const std::string& file) const {
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(target_.data.data()), target_.width,
                                         target_.height, 32, target_.width * 4, SDL_PIXELFORMAT_XRGB8888);
  const bool saved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
  SDL_FreeSurface(surface);
  return saved;
}

// ------------------------------------------------------------------------------------ pictures and text

const Sprite* SdlMachine::FindSprite(std::string_view name) {
  const auto [it, first] = sprites_.try_emplace(std::string(name));
  if (!first) return it->second.get();
  auto sprite = std::make_unique<OwnedSprite>();
  const std::filesystem::path file = assets_.Find("sprites", name);
  sprite->name = name.substr(name.find_last_of("/\\") + 1);
  if (file.empty())
    sprite->size = {64, 64};
  else
    std::tie(sprite->size, sprite->border) = MeasureDrawing(file);
  if (file.empty()) assets_.ReportMissing("sprite", name);
  sprite->picture = std::make_unique<Picture>(sprite->size, [this, file, size = sprite->size](float scale) {
    Pixels pixels = file.empty() ? Pixels() : Rasterise(file, size * scale);
    if (!file.empty() && pixels.data.empty()) assets_.ReportMissing("picture in", file.filename().string());
    return packer_.Place(pixels.data.empty() ? StandIn() : std::move(pixels));
  });
  sprite->texture = sprite->picture.get();
  it->second = std::move(sprite);
  return it->second.get();
}

bool SdlMachine::HasSprite(std::string_view name) { return !assets_.Find("sprites", name).empty(); }

std::unique_ptr<Film> SdlMachine::OpenFilm(std::string_view name) {
  const std::filesystem::path file = assets_.Find("video", name.substr(0, name.rfind('.')));
  auto film = file.empty() ? nullptr : FilmFile::Open(file, sounds_);
  if (!film) assets_.ReportMissing("film", name);
  return film;
}

const Texture* SdlMachine::Grey(const Texture* texture) {
  if (!texture) return nullptr;
  std::unique_ptr<Picture>& grey = greys_[texture];
  if (!grey) {
    auto* coloured = const_cast<Picture*>(static_cast<const Picture*>(texture));
    grey = std::make_unique<Picture>(texture->size, [this, coloured](float scale) {
      return packer_.Place(Greyed(coloured->At(scale, spriteScale_)));
    });
  }
  return grey.get();
}

const Texture* SdlMachine::Text(std::string_view utf8, const FontStyle& style) {
  if (show_ == Show::Nothing || utf8.empty()) return nullptr;
  CachedText& text = texts_[KeyOf(utf8, style)];
  text.lastUse = pictureNumber_;
  if (!text.picture) {
    auto page = std::make_shared<Page>(fonts_.Render(utf8, style));
    const Vec2 size{static_cast<float>(page->pixels.width), static_cast<float>(page->pixels.height)};
    text.picture = std::make_unique<Picture>(size, Piece{std::move(page), 0, 0, size.x, size.y});
  }
  return text.picture.get();
}

// Counters and clocks leave a new text behind in every frame.
void SdlMachine::DropOldTexts() {
  std::erase_if(texts_, [this](const auto& entry) { return entry.second.lastUse + 64 < pictureNumber_; });
  if (measures_.size() > 10000) measures_.clear();
}

Vec2 SdlMachine::Measure(std::string_view utf8, const FontStyle& style) const {
  const auto [it, first] = measures_.try_emplace(KeyOf(utf8, style));
  if (first) it->second = fonts_.Measure(utf8, style);
  return it->second;
}

void SdlMachine::SetLanguage(std::string_view language) {
  fonts_.SetLanguage(language);
  texts_.clear();
  measures_.clear();
}

}  // namespace Veltharn::platform

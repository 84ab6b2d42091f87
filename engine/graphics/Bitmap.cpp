#include "engine/graphics/Bitmap.hpp"

#include <SDL_image.h>

#include <algorithm>
#include <glm/gtc/type_ptr.hpp>
#include <map>
#include <unordered_map>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/Gl.hpp"
#include "engine/graphics/Sheets.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// The size in the header of a PNG or JPEG; 0 x 0 for other files.
glm::uvec2 ToldSize(const std::string& bytes) {
  if (bytes.starts_with("\x89PNG\r\n\x1a\n") && bytes.size() >= 24)
    return {BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4)};
  if (!bytes.starts_with("\xff\xd8")) return {0, 0};
  for (size_t at = 2; at + 9 <= bytes.size(); at += 2 + BigEndian(bytes, at + 2, 2)) {
    const std::uint32_t marker = BigEndian(bytes, at, 2);
    const bool isFrame = marker >= 0xffc0 && marker <= 0xffcf && (marker == 0xffc0 || marker % 4 != 0);
    if (isFrame) return {BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2)};
  }
  return {0, 0};
}

Surface ToSurface(const Bitmap& picture) {
  Surface surface(
      SDL_CreateRGBSurfaceWithFormat(0, picture.width, picture.height, 32, SDL_PIXELFORMAT_RGBA32),
      SDL_FreeSurface);
  const size_t row = 4 * static_cast<size_t>(picture.width);
  for (int y = 0; surface && y < picture.height; ++y)
    std::copy_n(&picture.pixels[(picture.height - 1 - y) * row], row,
                static_cast<std::uint8_t*>(surface->pixels) + static_cast<size_t>(y) * surface->pitch);
  return surface;
}

SDL_RWops* StreamOf(const std::string& bytes) {
  return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
}

/// Frees the surface. Null gives an empty picture.
Bitmap ToBitmap(SDL_Surface* loaded) {
  Surface surface(loaded, SDL_FreeSurface);
  if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!surface) return {};
  Bitmap picture{surface->w, surface->h, {}};
  const size_t row = 4 * static_cast<size_t>(picture.width);
  picture.pixels.reserve(row * picture.height);
  for (int y = picture.height; y-- > 0;) {
    const auto* const from =
        static_cast<const std::uint8_t*>(surface->pixels) + static_cast<size_t>(y) * surface->pitch;
    picture.pixels.insert(picture.pixels.end(), from, from + row);
  }
  return picture;
}

/// The bytes of the file that `save` writes; empty when it fails.
template <class Save>
std::string Encode(const Bitmap& picture, Save save) {
  if (picture.IsEmpty()) return "";
  const Surface surface = ToSurface(picture);
  std::string bytes(picture.pixels.size() + picture.pixels.size() / 64 + 65536,
                    '\0');  // enough even without compression
  SDL_RWops* const stream = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
  const bool good = surface && save(surface.get(), stream) == 0;
  bytes.resize(good ? SDL_RWtell(stream) : 0);
  SDL_RWclose(stream);
  if (!good) LogError(std::string("A picture can't be written: ") + SDL_GetError());
  return bytes;
}

struct Atlas {
  SpriteRef missing;
  std::unordered_map<std::string, SpriteRef> sprites;

  Atlas() {
    Add("atlas.json");
    if (files::Exists(files::Made("items.json"))) Add("items.json");  // missing while the build draws items
    missing = sprites["missing"];
    if (!missing) missing = MakeSprite("missing", {1, 1, {255, 0, 255, 255}});
  }

  void Add(const char* list) {
    std::map<std::string, std::shared_ptr<Texture>> sheets;
    for (const SpritePlace& entry :
         FromText<std::vector<SpritePlace>>(Made(list)).value_or(std::vector<SpritePlace>())) {
      std::shared_ptr<Texture>& sheet = sheets[entry.sheet];
      if (!sheet) sheet = entry.sheet == kWhiteSheet ? WhiteSheet() : OwnSheet(entry);
      Sprite sprite{entry.name, sheet};
      const glm::vec2 size = sprite.texture->Size();
      sprite.size = {entry.width, entry.height};
      sprite.from = glm::vec2(entry.x, size.y - entry.y - entry.height) / size;
      sprite.to = sprite.from + sprite.size / size;
      if (entry.border.size() == 4) sprite.border = glm::make_vec4(entry.border.data());
      sprites[entry.name] = std::make_shared<Sprite>(std::move(sprite));
    }
  }

  static std::shared_ptr<Texture> WhiteSheet() {
    std::string bytes = Made(SheetFile(kWhiteSheet));
    const glm::ivec2 size = ToldSize(bytes);
    return std::make_shared<Texture>(
        size, [bytes = std::move(bytes)] { return Bitmap::Decode(bytes); }, Texture::Kind::Alpha);
  }

  /// Most coloured sprites are never shown in one evening, so each file is read when its sprite is first
  /// drawn.
  static std::shared_ptr<Texture> OwnSheet(const SpritePlace& place) {
    const glm::ivec2 size(place.width, place.height);
    return std::make_shared<Texture>(size, [size, file = SheetFile(place.sheet)] {
      Bitmap picture = Bitmap::Decode(Made(file));
      if (glm::ivec2(picture.width, picture.height) == size) return picture;
      LogError(files::Made(file).string() + " isn't the picture that was listed");  // the sprite stays empty
      return Bitmap();
    });
  }

  static std::string Made(const Path& name) {
    const auto bytes = files::Read(files::Made(name));
    if (!bytes) LogError("There is no " + files::Made(name).string());
    return bytes.value_or("");
  }
};

const Atlas& TheAtlas() {
  static const Atlas& atlas = *new Atlas;  // never freed, as the window may close first
  return atlas;
}

}  // namespace

Bitmap Bitmap::Decode(const std::string& bytes, unsigned largest) {
  const glm::uvec2 told = ToldSize(bytes);
  if (told.x < 1 || told.y < 1 || told.x > largest || told.y > largest) return {};
  return ToBitmap(IMG_Load_RW(StreamOf(bytes), 1));
}

std::string Bitmap::Png() const {
  return Encode(*this,
                [](SDL_Surface* surface, SDL_RWops* stream) { return IMG_SavePNG_RW(surface, stream, 0); });
}

std::string Bitmap::Jpeg(int quality) const {
  return Encode(*this, [=](SDL_Surface* surface, SDL_RWops* stream) {
    return IMG_SaveJPG_RW(surface, stream, 0, quality);
  });
}

Bitmap RasterizeSvg(const std::string& svg, int side) {
  SDL_RWops* const stream = StreamOf(svg);
  Bitmap picture = ToBitmap(side > 0 ? IMG_LoadSizedSVG_RW(stream, side, side) : IMG_LoadSVG_RW(stream));
  SDL_RWclose(stream);
  return picture;
}

void ReadValue(JsonReader& reader, SpriteRef& sprite) {
  std::string name;
  if (!reader.IsNone()) reader.Take(name);
  sprite = name.empty() ? nullptr : FindSprite(name);
  if (!sprite && !name.empty()) reader.Complain("the name of a sprite");
}

void WriteValue(JsonWriter& writer, SpriteRef& sprite) { writer.Put(sprite ? sprite->name : std::string()); }

SpriteRef FindSprite(const std::string& name) {
  const auto found = TheAtlas().sprites.find(name);
  return found == TheAtlas().sprites.end() ? nullptr : found->second;
}

SpriteRef MissingSprite() { return TheAtlas().missing; }

SpriteRef MakeSprite(std::string name, const Bitmap& picture) {
  Sprite sprite{std::move(name), std::make_shared<Texture>(picture)};
  sprite.size = {picture.width, picture.height};
  return std::make_shared<Sprite>(std::move(sprite));
}

}  // namespace engine

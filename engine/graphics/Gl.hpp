// What the graphics card keeps for the game, freed with the objects here. Programs, vertices and frame
// buffers need the open window. A texture waits for it and reaches the card when it is first used.
#pragma once

#include <array>
#include <functional>
#include <glm/mat4x4.hpp>
#include <map>
#include <optional>
#include <span>
#include <unordered_map>

#include "engine/graphics/Picture.hpp"

namespace engine {

class Texture {
 public:
  /// Alpha holds nothing else, in a quarter of the memory, and is white everywhere. Depth and Shadow hold
  /// depths; samples of a Shadow tell how much of a place is lit. Screen has the byte order of the screen,
  /// and is quickly copied there.
  enum class Kind { Color, Screen, Alpha, Depth, Shadow };

  explicit Texture(Picture picture);
  /// The picture is made when the texture is first used.
  Texture(const glm::ivec2& size, std::function<Picture()> load, Kind kind = Kind::Color);
  explicit Texture(const glm::ivec2& size, Kind kind = Kind::Color);
  ~Texture();
  Texture(const Texture&) = delete;

  const glm::ivec2& Size() const { return _size; }
  /// Replaces a part, such as a letter in a sheet of letters.
  void Write(const glm::ivec2& at, const Picture& part);
  /// Replaces whole rows of a Screen, in the form in which `FrameBuffer::ReadRows` gives them.
  void WriteRows(int from, int count, const std::uint32_t* pixels);
  Picture Read() const;
  float AlphaAt(const glm::ivec2& pixel) const;
  /// Whether a small part is white and opaque everywhere. Remembers its answers.
  bool IsWhite(const glm::ivec2& from, const glm::ivec2& to) const;
  /// Binds it to a texture unit, from which a sampler reads.
  void Use(int unit = 0) const;
  /// Binds it to unit 0 with this mipmap level alone. Choosing a level for each pixel takes three times as
  /// long without a graphics card.
  void UseLevel(int level) const;
  static constexpr int kAnyLevel = -1;
  unsigned Id() const;

 private:
  void Upload() const;
  void Send(const glm::ivec2& at, const Picture& part) const;
  void SetLevel(int level) const;  // of the bound texture
  Picture ReadPart(const glm::ivec2& from, const glm::ivec2& size) const;

  glm::ivec2 _size;
  Kind _kind = Kind::Color;
  mutable std::function<Picture()> _load;
  mutable unsigned _id = 0;
  mutable int _levels = 0;  // mipmaps that it has beside the full size
  mutable int _level = kAnyLevel;
  mutable std::map<std::array<int, 4>, bool> _white;
};

/// A vertex and a fragment shader. Both texts begin after the "#version" line.
class Program {
 public:
  Program(const std::string& vertex, const std::string& fragment);
  ~Program();
  Program(const Program&) = delete;

  void Use() const;
  // Uniforms of the program in use; one that it doesn't have is passed over.
  void Set(const char* name, int value) const;
  void Set(const char* name, float value) const;
  void Set(const char* name, const glm::vec2& value) const;
  void Set(const char* name, const glm::vec3& value) const;
  void Set(const char* name, const glm::vec4& value) const;
  void Set(const char* name, const glm::mat4& value) const;
  void Set(const char* name, std::span<const glm::vec4> values) const;

 private:
  int Location(const char* name) const;

  unsigned _id;
  mutable std::unordered_map<std::string, int> _locations;
};

/// A record that many shaders read. Programs find it as their uniform block "Surroundings".
class UniformBlock {
 public:
  explicit UniformBlock(size_t length);
  ~UniformBlock();
  UniformBlock(const UniformBlock&) = delete;

  void Fill(const void* bytes);
  void Use() const;

 private:
  size_t _length;
  unsigned _id = 0;
};

/// Four numbers from 0 to 1 as a field of the kind Bytes4.
std::uint32_t PackBytes(const glm::vec4& parts);

/// Vertices in a layout of their own. Their fields are the shader's inputs 0, 1, 2 …
class Vertices {
 public:
  enum class Field { Float, Vec2, Vec3, Vec4, Bytes4 };  // Bytes4 reach the shader as a vec4 from 0 to 1
  enum class Shape { Triangles, Strip, Points };
  struct Range {
    int first, count;
  };

  explicit Vertices(std::initializer_list<Field> fields);
  ~Vertices();
  Vertices(const Vertices&) = delete;

  /// Replaces all vertices. Quick enough for every frame.
  template <class Corner>
  void Fill(const std::vector<Corner>& corners) {
    Fill(corners.data(), corners.size() * sizeof(Corner));
  }
  void Fill(const void* bytes, size_t length);
  /// Sets the vertex indices of the triangles. Without them the vertices are drawn in their own order.
  void SetIndices(const std::vector<std::uint32_t>& indices);

  void Draw(Shape shape = Shape::Triangles) const { Draw(0, _count, shape); }
  void Draw(int first, int count, Shape shape = Shape::Triangles) const;
  /// Draws everything once for each of `count` records of `copies`, from `first` on. The fields of the copies
  /// are the shader's next inputs.
  void DrawCopies(const Vertices& copies, int first, int count) const;
  void DrawRanges(std::span<const Range> ranges) const;
  int Count() const { return _count; }  // of vertices to draw

 private:
  /// Lets the shader's inputs from `place` on read the buffer, beginning at the record `first`. With
  /// `eachCopy`, all vertices of a copy read the same record.
  void Connect(unsigned place, int first, bool eachCopy) const;

  std::vector<Field> _fields;
  unsigned _array = 0, _buffer = 0, _indices = 0;
  int _stride = 0, _count = 0;
};

/// Whether anything shows of what is drawn between `Begin` and `End`. The card answers once it has drawn it.
class Glimpse {
 public:
  Glimpse();
  ~Glimpse();
  Glimpse(const Glimpse&) = delete;

  void Begin() const;
  void End() const;
  std::optional<bool> Answer() const;  // none until then

 private:
  unsigned _id = 0;
};

/// Draws a texture over the whole frame buffer in use, through a fragment shader that finds the texture as
/// `Drawn`, and the pixel's place from 0 to 1 as `place`.
class Filter {
 public:
  explicit Filter(const char* fragment);
  /// `mixed` reads the texture with linear filtering, which takes twice as long without a graphics card.
  void Draw(const Texture& drawn, bool mixed = false) const;

 private:
  Program _program;
  Vertices _corners;
};

bool HasGraphicsCard();

/// Lets the card begin to draw what it was told so far, while the game goes on.
void Flush();

/// A picture that can be drawn into, with a depth of its own.
class FrameBuffer {
 public:
  /// Smooth is multisampled, and `Resolve` brings it into the picture. Screen is for what the whole screen
  /// will show. Depth has no colours, and a shadow map as its depth.
  enum class Kind { Picture, Screen, Smooth, Depth };

  explicit FrameBuffer(const glm::ivec2& size, Kind kind = Kind::Picture);
  ~FrameBuffer();
  FrameBuffer(const FrameBuffer&) = delete;

  void Use() const;
  static void UseScreen();
  void Resolve() const;
  /// Gives back the memory of the multisampling until the next `Use`. The picture stays.
  void Rest() const;
  void CopyToScreen() const;  // scaled to fill it
  void CopyDepthTo(const FrameBuffer& other) const;
  const glm::ivec2& Size() const { return _size; }
  const std::shared_ptr<Texture>& Color() const { return _picture ? _picture->_color : _color; }
  const Texture& Depth() const { return *_depth; }
  Picture Read() const;
  static Picture ReadScreen();
  /// Reads rows of a frame buffer of the kind Screen, after its `UseToRead`.
  static void ReadRows(int from, int count, int width, std::uint32_t* pixels);
  void UseToRead() const;

 private:
  static Picture ReadInUse(const glm::ivec2& size);
  void CopyTo(unsigned id, unsigned what, const glm::ivec2& size) const;
  void Reserve(const glm::ivec2& size) const;

  glm::ivec2 _size;
  std::shared_ptr<Texture> _color;
  std::unique_ptr<Texture> _depth;
  std::unique_ptr<FrameBuffer> _picture;  // into which a smooth one is resolved
  unsigned _id = 0, _smooth[2] = {0, 0};
  mutable bool _isResting = false;
};

}  // namespace engine

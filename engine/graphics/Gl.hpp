// What the graphics card keeps for us, each let go of with its owner. Programs, vertices and frame buffers
// need the open window; a texture waits for it and reaches the card when it is first used.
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
  /// White is so everywhere and keeps only how opaque it is, in a quarter of the room. Shadow answers how
  /// much of a place lies in the light. Screen has its colours in the order in which the screen keeps them,
  /// and reaches it quickly.
  enum class Kind { Color, Screen, White, Depth, Shadow };

  explicit Texture(Picture picture);
  /// The picture is made when the texture is first used.
  Texture(const glm::ivec2& size, std::function<Picture()> load, Kind kind = Kind::Color);
  explicit Texture(const glm::ivec2& size, Kind kind = Kind::Color);
  ~Texture();
  Texture(const Texture&) = delete;

  const glm::ivec2& Size() const { return _size; }
  /// Replaces a part, such as a letter in a sheet of letters.
  void Write(const glm::ivec2& at, const Picture& part);
  /// Whole rows of a Screen, as `FrameBuffer::ReadRows` tells them.
  void WriteRows(int from, int count, const std::uint32_t* pixels);
  Picture Read() const;
  float AlphaAt(const glm::ivec2& pixel) const;
  /// Whether all of a small part is white and nothing shines through. Remembers what it was asked.
  bool IsWhite(const glm::ivec2& from, const glm::ivec2& to) const;
  /// For the sampler that reads from this place.
  void Use(int place = 0) const;
  /// The same at place 0, but only from the copy that is half as large for each level. Choosing among copies
  /// for each pixel takes three times as long without a graphics card.
  void UseLevel(int level) const;
  static constexpr int kAnyLevel = -1;
  unsigned Id() const;

 private:
  void Upload() const;
  void Send(const glm::ivec2& at, const Picture& part) const;
  void ReadFrom(int level) const;  // while it is bound
  Picture ReadPart(const glm::ivec2& from, const glm::ivec2& size) const;

  glm::ivec2 _size;
  Kind _kind = Kind::Color;
  mutable std::function<Picture()> _load;
  mutable unsigned _id = 0;
  mutable int _levels = 0;  // smaller copies that it has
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
  int Place(const char* name) const;

  unsigned _id;
  mutable std::unordered_map<std::string, int> _places;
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

/// Four parts from 0 to 1 as a field of Bytes4.
std::uint32_t PackBytes(const glm::vec4& parts);

/// Corners of triangles, three each, in a layout of their own. Their fields are the shader's inputs 0, 1, 2 …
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

  /// Replaces them all; as often as every frame.
  template <class Corner>
  void Fill(const std::vector<Corner>& corners) {
    Fill(corners.data(), corners.size() * sizeof(Corner));
  }
  void Fill(const void* bytes, size_t length);
  /// Which corners make the triangles; without it they stand in a row.
  void SetOrder(const std::vector<std::uint32_t>& order);

  void Draw(Shape shape = Shape::Triangles) const { Draw(0, _count, shape); }
  void Draw(int first, int count, Shape shape = Shape::Triangles) const;
  /// Draws everything once for each of some records of `copies`, whose fields follow these in the shader.
  void DrawCopies(const Vertices& copies, int first, int count) const;
  void DrawRanges(std::span<const Range> ranges) const;
  int Count() const { return _count; }  // of corners to draw

 private:
  /// Lets the shader's inputs from `place` on read the buffer, beginning at a record.
  void Connect(unsigned place, int first, bool eachCopy) const;

  std::vector<Field> _fields;
  unsigned _array = 0, _buffer = 0, _order = 0;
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

/// Draws the pixels of a texture over the whole picture in use. Its shader finds it as `Drawn`, at `place`
/// from 0 to 1.
class Filter {
 public:
  explicit Filter(const char* fragment);
  /// Mixing the pixels around a place takes twice as long without a graphics card.
  void Draw(const Texture& drawn, bool mixed = false) const;

 private:
  Program _program;
  Vertices _corners;
};

bool HasGraphicsCard();

/// What there is so far is drawn while the game goes on.
void Flush();

/// A picture that can be drawn into, with a depth of its own.
class FrameBuffer {
 public:
  /// With Smooth edges, what has been drawn reaches the picture by `Settle`. A Screen is one that the whole
  /// screen will show.
  enum class Kind { Picture, Screen, Smooth, Depth };

  explicit FrameBuffer(const glm::ivec2& size, Kind kind = Kind::Picture);
  ~FrameBuffer();
  FrameBuffer(const FrameBuffer&) = delete;

  void Use() const;
  static void UseScreen();
  void Settle() const;
  /// Nobody draws for a while. The picture stays, but what smooths its edges gives back its memory.
  void Rest() const;
  void CopyToScreen() const;  // all over it
  void CopyDepthTo(const FrameBuffer& other) const;
  const glm::ivec2& Size() const { return _size; }
  const std::shared_ptr<Texture>& Color() const { return _picture ? _picture->_color : _color; }
  const Texture& Depth() const { return *_depth; }
  Picture Read() const;
  static Picture ReadScreen();
  /// Rows of a Screen, after `UseToRead`.
  static void ReadRows(int from, int count, int width, std::uint32_t* pixels);
  void UseToRead() const;

 private:
  static Picture ReadInUse(const glm::ivec2& size);
  void CopyTo(unsigned id, unsigned what, const glm::ivec2& size) const;
  void Reserve(const glm::ivec2& size) const;

  glm::ivec2 _size;
  std::shared_ptr<Texture> _color;
  std::unique_ptr<Texture> _depth;
  std::unique_ptr<FrameBuffer> _picture;  // of a smooth one
  unsigned _id = 0, _smooth[2] = {0, 0};
  mutable bool _isResting = false;
};

}  // namespace engine

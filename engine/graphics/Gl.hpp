// Objects on the graphics card: textures, shaders, vertices, frame buffers. Each is freed with its object
// here. All but textures need the open window. A texture reaches the card when it is first used.
#pragma once

#include <array>
#include <functional>
#include <glm/mat4x4.hpp>
#include <map>
#include <optional>
#include <span>
#include <unordered_map>

#include "engine/graphics/Bitmap.hpp"

namespace engine {

class Texture {
 public:
  /// Alpha holds only alpha, in a quarter of the memory, and its colour is white. Depth and Shadow hold
  /// depths. A sample of a Shadow tells how much light arrives. Screen has the byte order of the screen, and
  /// is quickly copied there.
  enum class Kind { Color, Screen, Alpha, Depth, Shadow };

  explicit Texture(Bitmap picture);
  /// `load` makes the picture when the texture is first used.
  Texture(const glm::ivec2& size, std::function<Bitmap()> load, Kind kind = Kind::Color);
  explicit Texture(const glm::ivec2& size, Kind kind = Kind::Color);
  ~Texture();
  Texture(const Texture&) = delete;

  const glm::ivec2& Size() const { return _size; }
  /// Replaces a part, such as a letter in a sheet of letters.
  void Write(const glm::ivec2& at, const Bitmap& part);
  /// Replaces whole rows of a Screen, in the form in which `FrameBuffer::ReadRows` gives them.
  void WriteRows(int from, int count, const std::uint32_t* pixels);
  Bitmap Read() const;
  float AlphaAt(const glm::ivec2& pixel) const;
  /// Whether a small part is white and opaque everywhere. Remembers its answers.
  bool IsWhite(const glm::ivec2& from, const glm::ivec2& to) const;
  /// Binds the texture to a unit, from which a sampler reads.
  void Use(int unit = 0) const;
  /// Binds the texture to unit 0 with this mipmap level alone. Choosing a level for each pixel takes three
  /// times as long without a graphics card.
  void UseLevel(int level) const;
  static constexpr int kAnyLevel = -1;
  unsigned Id() const;

 private:
  void Upload() const;
  void Send(const glm::ivec2& at, const Bitmap& part) const;
  void SetLevel(int level) const;  // of the bound texture
  Bitmap ReadPart(const glm::ivec2& from, const glm::ivec2& size) const;

  glm::ivec2 _size;
  Kind _kind = Kind::Color;
  mutable std::function<Bitmap()> _load;
  mutable unsigned _id = 0;
  mutable int _levels = 0;  // mipmap levels besides the full size
  mutable int _level = kAnyLevel;
  mutable std::map<std::array<int, 4>, bool> _white;
};

/// A vertex and a fragment shader. Both texts begin after the "#version" line.
class ShaderProgram {
 public:
  ShaderProgram(const std::string& vertex, const std::string& fragment);
  ~ShaderProgram();
  ShaderProgram(const ShaderProgram&) = delete;

  void Use() const;
  // These set a uniform. The program has to be in use, and names that it doesn't have are ignored.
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

/// A record that many shaders read as their uniform block "ViewUniforms".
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

/// Vertices on the graphics card. Their fields are the shader's inputs 0, 1, 2 …
class VertexBuffer {
 public:
  enum class Field { Float, Vec2, Vec3, Vec4, Bytes4 };  // Bytes4 reach the shader as a vec4 from 0 to 1
  enum class Shape { Triangles, Strip, Points };
  struct Range {
    int first, count;
  };

  explicit VertexBuffer(std::initializer_list<Field> fields);
  ~VertexBuffer();
  VertexBuffer(const VertexBuffer&) = delete;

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
  /// Draws all vertices once for each of `count` records of `copies`, from `first` on. The fields of the
  /// copies are the shader's next inputs.
  void DrawInstanced(const VertexBuffer& copies, int first, int count) const;
  void DrawRanges(std::span<const Range> ranges) const;
  int Count() const { return _count; }  // of vertices to draw, or of indices if there are any

 private:
  /// Lets the shader's inputs from `place` on read the buffer, beginning at the record `first`. With
  /// `eachCopy`, all vertices of a copy read the same record.
  void Connect(unsigned place, int first, bool eachCopy) const;

  std::vector<Field> _fields;
  unsigned _array = 0, _buffer = 0, _indices = 0;
  int _stride = 0, _count = 0;
};

/// Asks the graphics card whether anything that is drawn between `Begin` and `End` can be seen. The card
/// answers after drawing it.
class OcclusionQuery {
 public:
  OcclusionQuery();
  ~OcclusionQuery();
  OcclusionQuery(const OcclusionQuery&) = delete;

  void Begin() const;
  void End() const;
  std::optional<bool> Answer() const;  // none before the card has answered

 private:
  unsigned _id = 0;
};

/// Post-processing: draws a texture over the whole frame buffer in use. The fragment shader has the texture
/// as `Drawn`, and the pixel's position, from 0 to 1, as `place`.
class FullscreenPass {
 public:
  explicit FullscreenPass(const char* fragment);
  /// `mixed` reads the texture with linear filtering, which takes twice as long without a graphics card.
  void Draw(const Texture& drawn, bool mixed = false) const;

 private:
  ShaderProgram _program;
  VertexBuffer _corners;
};

bool HasGraphicsCard();

/// Lets the card begin to draw what it was sent so far, while the game goes on.
void Flush();

/// A target to draw into other than the screen.
class FrameBuffer {
 public:
  /// Multisampled is copied by `Resolve` into the texture that `Color` returns. Screen is for what the whole
  /// screen will show. Depth is a shadow map without colours.
  enum class Kind { Picture, Screen, Multisampled, Depth };

  explicit FrameBuffer(const glm::ivec2& size, Kind kind = Kind::Picture);
  ~FrameBuffer();
  FrameBuffer(const FrameBuffer&) = delete;

  void Use() const;
  static void UseScreen();
  void Resolve() const;
  /// Frees the memory for multisampling until the next `Use`. The resolved picture stays.
  void FreeMultisampling() const;
  void CopyToScreen() const;  // scaled to fill it
  void CopyDepthTo(const FrameBuffer& other) const;
  const glm::ivec2& Size() const { return _size; }
  const std::shared_ptr<Texture>& Color() const { return _picture ? _picture->_color : _color; }
  const Texture& Depth() const { return *_depth; }
  Bitmap Read() const;
  static Bitmap ReadScreen();
  /// Reads rows of a frame buffer of the kind Screen, after a call of its `UseToRead`.
  static void ReadRows(int from, int count, int width, std::uint32_t* pixels);
  void UseToRead() const;

 private:
  static Bitmap ReadInUse(const glm::ivec2& size);
  void CopyTo(unsigned id, unsigned what, const glm::ivec2& size) const;
  void Reserve(const glm::ivec2& size) const;

  glm::ivec2 _size;
  std::shared_ptr<Texture> _color;
  std::unique_ptr<Texture> _depth;
  std::unique_ptr<FrameBuffer> _picture;  // into which a Multisampled frame buffer is resolved
  unsigned _id = 0, _multisampled[2] = {0, 0};
  mutable bool _isResting = false;
};

}  // namespace engine

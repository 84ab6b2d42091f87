#include "engine/graphics/Gl.hpp"

#include <epoxy/gl.h>

#include <deque>
#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>

#include "engine/app/Window.hpp"
#include "engine/base/Tally.hpp"
#include "engine/base/Text.hpp"

namespace engine {
namespace {

constexpr int kMipmaps = 2;  // levels, each half as large as the one before

unsigned Compile(unsigned kind, const std::string& text) {
  const unsigned shader = glCreateShader(kind);
  const std::string whole = "#version 330 core\n" + text;
  const char* const lines = whole.c_str();
  glShaderSource(shader, 1, &lines, nullptr);
  glCompileShader(shader);
  int good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (good) return shader;
  char message[2000] = "";
  glGetShaderInfoLog(shader, sizeof message, nullptr, message);
  throw std::runtime_error(std::string("a shader is wrong: ") + message);
}

int Parts(VertexBuffer::Field field) {
  return field == VertexBuffer::Field::Bytes4 ? 4 : static_cast<int>(field) + 1;
}

int Length(VertexBuffer::Field field) { return field == VertexBuffer::Field::Bytes4 ? 4 : 4 * Parts(field); }

/// Counts the objects on the card by trying ids, which begin at 1 and are used again.
Counts CountOnCard() {
  constexpr unsigned kMost = 20'000;
  Counts counts;
  for (unsigned id = 1; id < kMost; ++id) {
    counts["textures"] += glIsTexture(id);
    counts["buffers"] += glIsBuffer(id);
    counts["arrays"] += glIsVertexArray(id);
    counts["pictures to draw on"] += glIsFramebuffer(id);
  }
  return counts;
}
const Tally kOnCard("on the graphics card", CountOnCard);

}  // namespace

std::uint32_t PackBytes(const glm::vec4& parts) {
  std::uint32_t bytes = 0;
  for (int i = 0; i < 4; ++i)
    bytes |= static_cast<std::uint32_t>(std::lround(std::clamp(parts[i], 0.f, 1.f) * 255)) << (8 * i);
  return bytes;
}

Texture::Texture(Bitmap picture) : _size(picture.width, picture.height) {
  _load = [picture = std::move(picture)] { return picture; };
}

Texture::Texture(const glm::ivec2& size, std::function<Bitmap()> load, Kind kind)
    : _size(size), _kind(kind), _load(std::move(load)) {}

Texture::Texture(const glm::ivec2& size, Kind kind) : _size(size), _kind(kind) {}

Texture::~Texture() {
  if (_id) glDeleteTextures(1, &_id);
}

void Texture::Upload() const {
  glGenTextures(1, &_id);
  glBindTexture(GL_TEXTURE_2D, _id);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  const int filter = _kind == Kind::Depth ? GL_NEAREST : GL_LINEAR;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
  if (_kind == Kind::Depth || _kind == Kind::Shadow) {
    // 16 bits are enough: they tell depths apart that differ by 3 mm.
    const int form = _kind == Kind::Shadow ? GL_DEPTH_COMPONENT16 : GL_DEPTH_COMPONENT32F;
    glTexImage2D(GL_TEXTURE_2D, 0, form, _size.x, _size.y, 0, GL_DEPTH_COMPONENT, GL_FLOAT, nullptr);
    if (_kind == Kind::Shadow)
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    return;
  }
  const Bitmap picture = _load ? std::exchange(_load, nullptr)() : Bitmap{};
  if (!picture.IsEmpty() && glm::ivec2(picture.width, picture.height) != _size)
    throw std::runtime_error("a texture's picture has another size than it was told");
  if (!picture.IsEmpty()) {
    // Mipmaps keep icons from flickering at a distance. More levels would mix neighbours in an atlas. The
    // number of levels is set before the picture is sent, so that memory is reserved once.
    _levels = kMipmaps;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, _levels);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  }
  if (_kind == Kind::Alpha) {
    const int white[4] = {GL_ONE, GL_ONE, GL_ONE, GL_RED};
    glTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_RGBA, white);
  }
  const bool isScreen = _kind == Kind::Screen;  // only an unsized internal format keeps this byte order
  const int form = isScreen ? GL_RGBA : _kind == Kind::Alpha ? GL_R8 : GL_RGBA8;
  glTexImage2D(GL_TEXTURE_2D, 0, form, _size.x, _size.y, 0, isScreen ? GL_BGRA : GL_RGBA, GL_UNSIGNED_BYTE,
               nullptr);
  if (picture.IsEmpty()) return;
  Send({0, 0}, picture);
  glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Send(const glm::ivec2& at, const Bitmap& part) const {
  if (_kind != Kind::Alpha) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, at.x, at.y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    part.pixels.data());
    return;
  }
  std::vector<std::uint8_t> alphas(part.pixels.size() / 4);
  for (size_t i = 0; i < alphas.size(); ++i) alphas[i] = part.pixels[4 * i + 3];
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, at.x, at.y, part.width, part.height, GL_RED, GL_UNSIGNED_BYTE,
                  alphas.data());
}

unsigned Texture::Id() const {
  if (!_id) Upload();
  return _id;
}

void Texture::Write(const glm::ivec2& at, const Bitmap& part) {
  _white.clear();
  glBindTexture(GL_TEXTURE_2D, Id());
  Send(at, part);
}

void Texture::WriteRows(int from, int count, const std::uint32_t* pixels) {
  glBindTexture(GL_TEXTURE_2D, Id());
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, from, _size.x, count, GL_BGRA, GL_UNSIGNED_BYTE, pixels);
}

Bitmap Texture::Read() const {
  Bitmap picture{_size.x, _size.y, {}};
  picture.pixels.resize(4 * static_cast<size_t>(_size.x) * _size.y);
  glBindTexture(GL_TEXTURE_2D, Id());
  glGetTexImage(GL_TEXTURE_2D, 0, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  return picture;
}

/// The pixels as they are stored: the kind Alpha has its alpha as red.
Bitmap Texture::ReadPart(const glm::ivec2& from, const glm::ivec2& size) const {
  unsigned frame = 0;
  Use();  // makes all mipmap levels readable again
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Id(), 0);
  Bitmap part{size.x, size.y, std::vector<std::uint8_t>(4 * static_cast<size_t>(size.x) * size.y)};
  glReadPixels(from.x, from.y, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, part.pixels.data());
  glDeleteFramebuffers(1, &frame);
  return part;
}

float Texture::AlphaAt(const glm::ivec2& pixel) const {
  return static_cast<float>(ReadPart(pixel, {1, 1}).pixels[_kind == Kind::Alpha ? 0 : 3]) / 255;
}

bool Texture::IsWhite(const glm::ivec2& from, const glm::ivec2& to) const {
  const auto [known, isNew] = _white.try_emplace({from.x, from.y, to.x, to.y}, false);
  if (!isNew) return known->second;
  const std::vector<std::uint8_t> bytes = ReadPart(from, to - from).pixels;
  const size_t step = _kind == Kind::Alpha ? 4 : 1;
  for (size_t i = 0; i < bytes.size(); i += step)
    if (bytes[i] < 255) return false;
  return known->second = true;
}

void Texture::Use(int unit) const {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D, Id());  // a first `Id` binds it too, so its unit has to be active by now
  SetLevel(kAnyLevel);
  if (unit) glActiveTexture(GL_TEXTURE0);
}

void Texture::UseLevel(int level) const {
  glBindTexture(GL_TEXTURE_2D, Id());
  SetLevel(std::min(level, _levels));
}

void Texture::SetLevel(int level) const {
  if (!_levels || level == std::exchange(_level, level)) return;
  const bool any = level == kAnyLevel;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, any ? 0 : level);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, any ? _levels : level);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, any ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
}

ShaderProgram::ShaderProgram(const std::string& vertex, const std::string& fragment)
    : _id(glCreateProgram()) {
  for (const unsigned shader : {Compile(GL_VERTEX_SHADER, vertex), Compile(GL_FRAGMENT_SHADER, fragment)}) {
    glAttachShader(_id, shader);
    glDeleteShader(shader);  // takes effect when the program is deleted
  }
  glLinkProgram(_id);
  int good = 0;
  glGetProgramiv(_id, GL_LINK_STATUS, &good);
  const unsigned block = glGetUniformBlockIndex(_id, "ViewUniforms");
  if (block != GL_INVALID_INDEX) glUniformBlockBinding(_id, block, 0);
  if (good) return;
  char message[2000] = "";
  glGetProgramInfoLog(_id, sizeof message, nullptr, message);
  throw std::runtime_error(std::string("shaders don't fit together: ") + message);
}

ShaderProgram::~ShaderProgram() { glDeleteProgram(_id); }

void ShaderProgram::Use() const { glUseProgram(_id); }

int ShaderProgram::Location(const char* name) const {
  const auto known = _locations.find(name);
  if (known != _locations.end()) return known->second;
  return _locations[name] = glGetUniformLocation(_id, name);
}

void ShaderProgram::Set(const char* name, int value) const { glUniform1i(Location(name), value); }
void ShaderProgram::Set(const char* name, float value) const { glUniform1f(Location(name), value); }
void ShaderProgram::Set(const char* name, const glm::vec2& value) const {
  glUniform2f(Location(name), value.x, value.y);
}
void ShaderProgram::Set(const char* name, const glm::vec3& value) const {
  glUniform3f(Location(name), value.x, value.y, value.z);
}
void ShaderProgram::Set(const char* name, const glm::vec4& value) const {
  glUniform4f(Location(name), value.x, value.y, value.z, value.w);
}
void ShaderProgram::Set(const char* name, const glm::mat4& value) const {
  glUniformMatrix4fv(Location(name), 1, GL_FALSE, glm::value_ptr(value));
}
void ShaderProgram::Set(const char* name, std::span<const glm::vec4> values) const {
  if (!values.empty()) glUniform4fv(Location(name), static_cast<int>(values.size()), &values[0].x);
}

UniformBlock::UniformBlock(size_t length) : _length(length) { glGenBuffers(1, &_id); }
UniformBlock::~UniformBlock() { glDeleteBuffers(1, &_id); }

void UniformBlock::Fill(const void* bytes) {
  glBindBuffer(GL_UNIFORM_BUFFER, _id);
  glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(_length), bytes, GL_STREAM_DRAW);
}

void UniformBlock::Use() const { glBindBufferBase(GL_UNIFORM_BUFFER, 0, _id); }

VertexBuffer::VertexBuffer(std::initializer_list<Field> fields) : _fields(fields) {
  for (const Field field : fields) _stride += Length(field);
  glGenVertexArrays(1, &_array);
  glGenBuffers(1, &_buffer);
  glBindVertexArray(_array);
  Connect(0, 0, false);
}

VertexBuffer::~VertexBuffer() {
  glDeleteBuffers(1, &_buffer);
  if (_indices) glDeleteBuffers(1, &_indices);
  glDeleteVertexArrays(1, &_array);
}

void VertexBuffer::Connect(unsigned place, int first, bool eachCopy) const {
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  auto at = static_cast<std::uintptr_t>(first) * _stride;
  for (const Field field : _fields) {
    const bool bytes = field == Field::Bytes4;
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, Parts(field), bytes ? GL_UNSIGNED_BYTE : GL_FLOAT, bytes, _stride,
                          reinterpret_cast<void*>(at));
    if (eachCopy) glVertexAttribDivisor(place, 1);
    at += Length(field);
    ++place;
  }
}

void VertexBuffer::Fill(const void* bytes, size_t length) {
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(length), bytes, GL_STREAM_DRAW);
  if (!_indices) _count = static_cast<int>(length) / _stride;
}

void VertexBuffer::SetIndices(const std::vector<std::uint32_t>& indices) {
  if (!_indices) glGenBuffers(1, &_indices);
  glBindVertexArray(_array);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof indices[0]),
               indices.data(), GL_STATIC_DRAW);
  _count = static_cast<int>(indices.size());
}

void VertexBuffer::Draw(int first, int count, Shape shape) const {
  constexpr unsigned kModes[] = {GL_TRIANGLES, GL_TRIANGLE_STRIP, GL_POINTS};
  const unsigned mode = kModes[static_cast<int>(shape)];
  glBindVertexArray(_array);
  if (_indices)
    glDrawElements(mode, count, GL_UNSIGNED_INT, reinterpret_cast<void*>(std::uintptr_t{4} * first));
  else
    glDrawArrays(mode, first, count);
}

void VertexBuffer::DrawInstanced(const VertexBuffer& copies, int first, int count) const {
  glBindVertexArray(_array);
  copies.Connect(static_cast<unsigned>(_fields.size()), first, true);
  if (_indices)
    glDrawElementsInstanced(GL_TRIANGLES, _count, GL_UNSIGNED_INT, nullptr, count);
  else
    glDrawArraysInstanced(GL_TRIANGLES, 0, _count, count);
}

void VertexBuffer::DrawRanges(std::span<const Range> ranges) const {
  glBindVertexArray(_array);
  static auto& counts = *new std::vector<int>;  // static, to reuse their memory
  static auto& firsts = *new std::vector<int>;
  static auto& places = *new std::vector<const void*>;
  counts.clear();
  firsts.clear();
  places.clear();
  for (const Range& range : ranges) {
    counts.push_back(range.count);
    firsts.push_back(range.first);
    places.push_back(reinterpret_cast<void*>(std::uintptr_t{4} * range.first));
  }
  const int count = static_cast<int>(counts.size());
  if (_indices)
    glMultiDrawElements(GL_TRIANGLES, counts.data(), GL_UNSIGNED_INT, places.data(), count);
  else
    glMultiDrawArrays(GL_TRIANGLES, firsts.data(), counts.data(), count);
}

OcclusionQuery::OcclusionQuery() { glGenQueries(1, &_id); }
OcclusionQuery::~OcclusionQuery() { glDeleteQueries(1, &_id); }
void OcclusionQuery::Begin() const { glBeginQuery(GL_ANY_SAMPLES_PASSED, _id); }
void OcclusionQuery::End() const { glEndQuery(GL_ANY_SAMPLES_PASSED); }

std::optional<bool> OcclusionQuery::Answer() const {
  unsigned isReady = 0, any = 0;
  glGetQueryObjectuiv(_id, GL_QUERY_RESULT_AVAILABLE, &isReady);
  if (!isReady) return {};
  glGetQueryObjectuiv(_id, GL_QUERY_RESULT, &any);
  return any != 0;
}

FullscreenPass::FullscreenPass(const char* fragment)
    : _program(
          "layout(location = 0) in vec2 corner; out vec2 place;"
          "void main() { place = corner * 0.5 + 0.5; gl_Position = vec4(corner, 0.0, 1.0); }",
          fragment),
      _corners({VertexBuffer::Field::Vec2}) {
  // Two triangles that make an upright rectangle. Without a graphics card the driver copies only such a
  // rectangle row by row, which takes a tenth of the time.
  _corners.Fill(std::vector<glm::vec2>{{-1, -1}, {-1, 1}, {1, 1}, {-1, -1}, {1, 1}, {1, -1}});
}

void FullscreenPass::Draw(const Texture& drawn, bool mixed) const {
  glDisable(GL_DEPTH_TEST);
  _program.Use();
  _program.Set("Drawn", 0);
  drawn.Use();
  for (const unsigned filter : {GL_TEXTURE_MAG_FILTER, GL_TEXTURE_MIN_FILTER})
    glTexParameteri(GL_TEXTURE_2D, filter, mixed ? GL_LINEAR : GL_NEAREST);
  _corners.Draw();
}

bool HasGraphicsCard() {
  static const std::string name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return !Contains(name, "llvmpipe") && !Contains(name, "softpipe");
}

namespace {

/// Keeps the driver from freeing the last passes too early. Without a graphics card its threads draw one pass
/// while the next is prepared. The driver can free a pass just before a thread reports that the pass is done,
/// and the thread then writes into foreign memory. The threads are never as many passes behind as are held
/// here. Passes that the driver begins by itself stay a risk, which only LP_NUM_THREADS=0 ends.
void HoldPass() {
  constexpr size_t kMost = 100;
  static auto& held = *new std::deque<GLsync>;
  if (HasGraphicsCard()) return;
  held.push_back(glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
  if (held.size() <= kMost) return;
  glDeleteSync(held.front());
  held.pop_front();
}

}  // namespace

void Flush() {
  HoldPass();
  glFlush();
}

FrameBuffer::FrameBuffer(const glm::ivec2& size, Kind kind) : _size(size) {
  if (kind == Kind::Multisampled) _picture = std::make_unique<FrameBuffer>(size);
  glGenFramebuffers(1, &_id);
  glBindFramebuffer(GL_FRAMEBUFFER, _id);
  if (kind == Kind::Multisampled) {
    glGenRenderbuffers(2, _multisampled);
    Reserve(size);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _multisampled[0]);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _multisampled[1]);
  } else {
    _depth =
        std::make_unique<Texture>(size, kind == Kind::Depth ? Texture::Kind::Shadow : Texture::Kind::Depth);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _depth->Id(), 0);
  }
  if (kind == Kind::Picture || kind == Kind::Screen) {
    _color =
        std::make_shared<Texture>(size, kind == Kind::Screen ? Texture::Kind::Screen : Texture::Kind::Color);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _color->Id(), 0);
  }
  if (kind == Kind::Depth) {
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
  }
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
    throw std::runtime_error("the graphics card can't draw into a picture");
}

FrameBuffer::~FrameBuffer() {
  glDeleteFramebuffers(1, &_id);
  if (_multisampled[0]) glDeleteRenderbuffers(2, _multisampled);
}

void FrameBuffer::Reserve(const glm::ivec2& size) const {
  const unsigned forms[] = {GL_RGBA8, GL_DEPTH_COMPONENT24};
  for (int i = 0; i < 2; ++i) {
    glBindRenderbuffer(GL_RENDERBUFFER, _multisampled[i]);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, forms[i], size.x, size.y);
  }
}

void FrameBuffer::FreeMultisampling() const {
  if (_multisampled[0] && !std::exchange(_isResting, true)) Reserve({0, 0});
}

void FrameBuffer::Use() const {
  HoldPass();
  if (std::exchange(_isResting, false)) Reserve(_size);
  glBindFramebuffer(GL_FRAMEBUFFER, _id);
  glViewport(0, 0, _size.x, _size.y);
}

void FrameBuffer::UseScreen() {
  const glm::ivec2 size = Window::Size();
  HoldPass();
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, size.x, size.y);
}

void FrameBuffer::CopyTo(unsigned id, unsigned what, const glm::ivec2& size) const {
  HoldPass();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _id);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, id);
  glBlitFramebuffer(0, 0, _size.x, _size.y, 0, 0, size.x, size.y, what,
                    size == _size ? GL_NEAREST : GL_LINEAR);
}

void FrameBuffer::Resolve() const {
  if (_picture) CopyTo(_picture->_id, GL_COLOR_BUFFER_BIT, _size);
}

void FrameBuffer::CopyToScreen() const { CopyTo(0, GL_COLOR_BUFFER_BIT, Window::Size()); }

void FrameBuffer::CopyDepthTo(const FrameBuffer& other) const {
  CopyTo(other._id, GL_DEPTH_BUFFER_BIT, _size);
}

Bitmap FrameBuffer::ReadInUse(const glm::ivec2& size) {
  Bitmap picture{size.x, size.y, {}};
  picture.pixels.resize(4 * static_cast<size_t>(size.x) * size.y);
  glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  return picture;
}

void FrameBuffer::UseToRead() const {
  UseScreen();
  glFinish();  // else llvmpipe may return a half-drawn frame
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _id);
}

void FrameBuffer::ReadRows(int from, int count, int width, std::uint32_t* pixels) {
  glReadPixels(0, from, width, count, GL_BGRA, GL_UNSIGNED_BYTE, pixels);
}

Bitmap FrameBuffer::Read() const {
  if (_picture) return _picture->Read();
  Use();
  return ReadInUse(_size);
}

Bitmap FrameBuffer::ReadScreen() {
  UseScreen();
  return ReadInUse(Window::Size());
}

}  // namespace engine

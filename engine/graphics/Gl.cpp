#include "engine/graphics/Gl.hpp"

#include <epoxy/gl.h>

#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>

#include "engine/app/Window.hpp"

namespace engine {
namespace {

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

}  // namespace

Texture::Texture(Picture picture) : _size(picture.width, picture.height) {
  _load = [picture = std::move(picture)] { return picture; };
}

Texture::Texture(const glm::ivec2& size, std::function<Picture()> load)
    : _size(size), _load(std::move(load)) {}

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
  if (_kind != Kind::Color) {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, _size.x, _size.y, 0, GL_DEPTH_COMPONENT,
                 GL_UNSIGNED_INT, nullptr);
    if (_kind == Kind::Shadow)
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    return;
  }
  const Picture picture = _load ? std::exchange(_load, nullptr)() : Picture{};
  if (!picture.IsEmpty() && glm::ivec2(picture.width, picture.height) != _size)
    throw std::runtime_error("a texture's picture has another size than it was told");
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, _size.x, _size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE,
               picture.IsEmpty() ? nullptr : picture.pixels.data());
  if (picture.IsEmpty()) return;
  // Small copies keep icons calm at a distance. Smaller ones would mix neighbours in an atlas.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  glGenerateMipmap(GL_TEXTURE_2D);
}

unsigned Texture::Id() const {
  if (!_id) Upload();
  return _id;
}

void Texture::Write(const glm::ivec2& at, const Picture& part) {
  glBindTexture(GL_TEXTURE_2D, Id());
  glTexSubImage2D(GL_TEXTURE_2D, 0, at.x, at.y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE,
                  part.pixels.data());
}

void Texture::Use(int place) const {
  const unsigned id = Id();
  glActiveTexture(GL_TEXTURE0 + place);
  glBindTexture(GL_TEXTURE_2D, id);
  if (place) glActiveTexture(GL_TEXTURE0);
}

Program::Program(const std::string& vertex, const std::string& fragment) : _id(glCreateProgram()) {
  for (const unsigned shader : {Compile(GL_VERTEX_SHADER, vertex), Compile(GL_FRAGMENT_SHADER, fragment)}) {
    glAttachShader(_id, shader);
    glDeleteShader(shader);  // once the program lets go of it
  }
  glLinkProgram(_id);
  int good = 0;
  glGetProgramiv(_id, GL_LINK_STATUS, &good);
  if (good) return;
  char message[2000] = "";
  glGetProgramInfoLog(_id, sizeof message, nullptr, message);
  throw std::runtime_error(std::string("shaders don't fit together: ") + message);
}

Program::~Program() { glDeleteProgram(_id); }

void Program::Use() const { glUseProgram(_id); }

int Program::Place(const char* name) const {
  const auto known = _places.find(name);
  if (known != _places.end()) return known->second;
  return _places[name] = glGetUniformLocation(_id, name);
}

void Program::Set(const char* name, int value) const { glUniform1i(Place(name), value); }
void Program::Set(const char* name, float value) const { glUniform1f(Place(name), value); }
void Program::Set(const char* name, const glm::vec2& value) const {
  glUniform2f(Place(name), value.x, value.y);
}
void Program::Set(const char* name, const glm::vec3& value) const {
  glUniform3f(Place(name), value.x, value.y, value.z);
}
void Program::Set(const char* name, const glm::vec4& value) const {
  glUniform4f(Place(name), value.x, value.y, value.z, value.w);
}
void Program::Set(const char* name, const glm::mat4& value) const {
  glUniformMatrix4fv(Place(name), 1, GL_FALSE, glm::value_ptr(value));
}
void Program::Set(const char* name, std::span<const glm::vec4> values) const {
  if (!values.empty()) glUniform4fv(Place(name), static_cast<int>(values.size()), &values[0].x);
}

Vertices::Vertices(std::initializer_list<Field> fields) {
  const auto parts = [](Field field) { return field == Field::Bytes4 ? 4 : static_cast<int>(field) + 1; };
  const auto length = [&](Field field) { return field == Field::Bytes4 ? 4 : 4 * parts(field); };
  for (const Field field : fields) _stride += length(field);

  glGenVertexArrays(1, &_array);
  glGenBuffers(1, &_buffer);
  glBindVertexArray(_array);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  unsigned place = 0;
  std::uintptr_t at = 0;
  for (const Field field : fields) {
    const bool bytes = field == Field::Bytes4;
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place++, parts(field), bytes ? GL_UNSIGNED_BYTE : GL_FLOAT, bytes, _stride,
                          reinterpret_cast<void*>(at));
    at += length(field);
  }
}

Vertices::~Vertices() {
  glDeleteBuffers(1, &_buffer);
  glDeleteVertexArrays(1, &_array);
}

void Vertices::Fill(const void* bytes, size_t length) {
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(length), bytes, GL_STREAM_DRAW);
  _count = static_cast<int>(length) / _stride;
}

void Vertices::Draw(int first, int count) const {
  glBindVertexArray(_array);
  glDrawArrays(GL_TRIANGLES, first, count);
}

FrameBuffer::FrameBuffer(const glm::ivec2& size)
    : _color(std::make_shared<Texture>(size)), _depth(std::make_unique<Texture>(size, Texture::Kind::Depth)) {
  glGenFramebuffers(1, &_id);
  glBindFramebuffer(GL_FRAMEBUFFER, _id);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _color->Id(), 0);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _depth->Id(), 0);
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
    throw std::runtime_error("the graphics card can't draw into a picture");
}

FrameBuffer::~FrameBuffer() { glDeleteFramebuffers(1, &_id); }

void FrameBuffer::Use() const {
  glBindFramebuffer(GL_FRAMEBUFFER, _id);
  glViewport(0, 0, _color->Size().x, _color->Size().y);
}

void FrameBuffer::UseScreen() {
  const glm::ivec2 size = Window::Size();
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, size.x, size.y);
}

Picture FrameBuffer::Read() const {
  Picture picture{_color->Size().x, _color->Size().y, {}};
  picture.pixels.resize(4 * static_cast<size_t>(picture.width) * picture.height);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _id);
  glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  return picture;
}

}  // namespace engine

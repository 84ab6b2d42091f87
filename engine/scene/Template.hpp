// Templates (prefabs) describe objects with their children, components and fields as readable JSON, in
// `data/resources/<Folder>/<name>.json`:
//   { "use": "Controls/Button", "tag": "Yes", "position": [0, 1, 0],
//     "Image": { "Sprite": "button", "Color": "#ffcc66" },
//     "children": [ { "name": "Label", "Label": { "Text": "OK" } } ] }
// Small letters are the object's own: name, use, tag, layer, active, position, angles, scale, children.
// Capitals are components and their fields; a list holds several of one kind. "use" starts from another
// template and changes only what it names: children of the same name are changed, others added, and what is
// set to null goes. A child further below is named by its path: "Panel/Buttons/Ok". A component that says
// "enabled": false starts switched off. A template is named like its file.
#pragma once

#include <stdexcept>
#include <string>

#include "engine/scene/Object.hpp"

namespace engine {

/// A mistake in authored files that the program can't go on with.
struct ContentError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// The template of this path, such as "Windows/Pause": the same inert tree for everybody, loaded at first
/// use. None, without an error, when there is no such file; a file with a mistake is named in the log, with
/// the place and what was expected, and leaves out the object that has it.
Object* FindTemplate(const std::string& path);
/// A template with nothing but its models and `Portrait`, for objects that are only looked at.
Object* FindLook(const std::string& path);
/// Lets go of one template, or of all, as each change of scene does. Copies live on, and the next use loads
/// the file again.
void ReleaseTemplate(const std::string& path);
void ReleaseTemplates();
/// The names of all templates in a folder, in alphabetical order.
std::vector<std::string> TemplatesIn(const std::string& folder);

/// A template from JSON text, for bundles and tests. A mistake raises a ContentError.
Object& TemplateFromText(const std::string& json, const std::string& place = "text");

/// A field that names another template: "Items/Log".
struct TemplateRef {
  std::string Path;

  explicit operator bool() const { return Get(); }
  Object* Get() const { return Path.empty() ? nullptr : FindTemplate(Path); }
  Object* operator->() const { return Get(); }
};
void ReadValue(JsonReader& reader, TemplateRef& reference);
void WriteValue(JsonWriter& writer, TemplateRef& reference);

}  // namespace engine

#include "engine/scene/Animator.hpp"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Authored.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace engine {

/// The form of a controller's file:
///   { "Parameters": [{ "Name": "Walking", "Kind": "Bool" }],
///     "Layers": [{ "States": [{ "Name": "Idle", "Clip": "Breathe", "Loop": true }],   the first is the entry
///                  "Transitions": [{ "From": "Idle", "To": "Walk", "When": [{ "Parameter": "Walking" }] }]
///                  }],
///     "Clips": [{ "Name": "Breathe", "Length": 2, "Tracks": [...], "Events": [...] }] }
/// A value that the present clip doesn't move stays where the last clip left it.
struct AnimatorController {
  struct Parameter {
    enum class Form { Bool, Int, Float, Trigger };

    std::string Name;
    Form Kind = Form::Bool;
    float Value = 0;
    FIELDS(Parameter, Name, Kind, Value)
  };
  struct Condition {
    enum class Test { Set, Clear, Equal, Different, Above, Below };

    std::string Parameter;
    Test Is = Test::Set;
    float Value = 0;
    FIELDS(Condition, Parameter, Is, Value)

    int parameter = -1;
  };
  struct Transition {
    std::string From, To;  // From "" is any state
    std::vector<Condition> When;
    float After = 0;  // the part of the clip that plays first: 1 is the whole
    float Fade = 0;   // seconds in which the new clip takes over
    FIELDS(Transition, From, To, When, After, Fade)

    int from = -1, to = -1;
  };
  struct State {
    std::string Name, Tag, Clip;
    float Speed = 1;
    bool Loop = false;
    FIELDS(State, Name, Tag, Clip, Speed, Loop)

    int clip = -1;
  };
  struct Layer {
    std::vector<State> States;
    std::vector<Transition> Transitions;
    FIELDS(Layer, States, Transitions)
  };
  /// Moves the Field "Position", "Angles" or "Scale" of the object at Path, or numbers of a component, such
  /// as "Group.Alpha". The Field "Active" switches the object on or off at each key.
  struct Track {
    std::string Path, Field;
    Easing Ease = Easing::Linear;
    std::vector<std::vector<float>> Keys;  // each [time, value...]
    FIELDS(Track, Path, Field, Ease, Keys)
  };
  /// Calls an operation on the components of the animator's object. An event with Always is also called when
  /// the clip is cut short before it, for code that waits for the event, such as the end of hiding.
  struct Event {
    float Time = 0;
    std::string Call, Text;
    std::optional<float> Number;
    bool Always = false;
    FIELDS(Event, Time, Call, Text, Number, Always)
  };
  struct Clip {
    std::string Name;
    float Length = 0;
    std::vector<Track> Tracks;
    std::vector<Event> Events;  // in order of time
    FIELDS(Clip, Name, Length, Tracks, Events)
  };

  std::vector<Parameter> Parameters;
  std::vector<Layer> Layers;
  std::vector<Clip> Clips;
  FIELDS(AnimatorController, Parameters, Layers, Clips)
};
NAMES(AnimatorController::Parameter::Form, Bool, Int, Float, Trigger)
NAMES(AnimatorController::Condition::Test, Set, Clear, Equal, Different, Above, Below)

namespace {

using Controller = AnimatorController;

template <class T>
int IndexOf(const std::vector<T>& all, const std::string& name) {
  const auto found = std::find_if(all.begin(), all.end(), [&](const T& each) { return each.Name == name; });
  return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

/// Turns names into indices. Unknown names are logged, and a transition with one is never taken.
void Resolve(Controller& controller, const std::string& file) {
  const auto find = [&](const auto& all, const std::string& name, const char* kind) {
    const int index = IndexOf(all, name);
    if (index < 0) LogWarning(file + ": no " + kind + " is called " + name);
    return index;
  };
  for (Controller::Layer& layer : controller.Layers) {
    if (layer.States.empty()) LogWarning(file + ": expected a state in each layer");
    for (Controller::State& state : layer.States)
      if (!state.Clip.empty()) state.clip = find(controller.Clips, state.Clip, "clip");
    for (Controller::Transition& transition : layer.Transitions) {
      transition.to = find(layer.States, transition.To, "state");
      if (!transition.From.empty()) transition.from = find(layer.States, transition.From, "state");
      if (!transition.From.empty() && transition.from < 0) transition.to = -1;
      for (Controller::Condition& condition : transition.When) {
        condition.parameter = find(controller.Parameters, condition.Parameter, "parameter");
        if (condition.parameter < 0) transition.to = -1;
      }
    }
  }
  for (Controller::Clip& clip : controller.Clips) {
    std::stable_sort(clip.Events.begin(), clip.Events.end(),
                     [](const auto& one, const auto& other) { return one.Time < other.Time; });
    for (Controller::Track& track : clip.Tracks) {
      const auto wrong = [&](const auto& key) { return key.size() < 2 || key.size() > 5; };
      if (!track.Keys.empty() && std::none_of(track.Keys.begin(), track.Keys.end(), wrong)) continue;
      LogWarning(file + ": " + clip.Name + ": expected keys such as [0.5, 1] for " + track.Field);
      track.Keys.clear();
    }
  }
}

std::shared_ptr<const Controller> LoadController(const std::string& name) {
  return std::static_pointer_cast<const Controller>(ShareAsset("Animators/" + name, [&] {
    auto controller = std::make_shared<Controller>();
    const std::string file = "resources/Animators/" + name + ".json";
    auto json = ReadAuthored(file);
    if (!json) {
      LogWarning("no animator controller in " + file);
      return controller;
    }
    JsonReader reader(StrictData(std::move(*json), file));
    reader.Value(*controller);
    reader.Leave();
    Resolve(*controller, file);
    return controller;
  }));
}

/// One value that a clip moves: up to four numbers.
struct Values {
  std::array<float, 4> numbers{};
  size_t count = 0;

  Values() = default;
  explicit Values(std::span<const float> from) : count(std::min(from.size(), numbers.size())) {
    std::copy_n(from.begin(), count, numbers.begin());
  }
  explicit Values(const glm::vec3& vector) : numbers{vector.x, vector.y, vector.z}, count(3) {}

  glm::vec3 Vector() const { return {numbers[0], numbers[1], numbers[2]}; }
};

Values Mix(const Values& from, const Values& to, float part) {
  Values mixed = to;
  for (size_t index = 0; index < std::min(from.count, to.count); ++index)
    mixed.numbers[index] = from.numbers[index] + (to.numbers[index] - from.numbers[index]) * part;
  return mixed;
}

Values Sample(const Controller::Track& track, double time) {
  const auto values = [](const std::vector<float>& key) { return Values(std::span(key).subspan(1)); };
  const auto next = std::upper_bound(track.Keys.begin(), track.Keys.end(), time,
                                     [](double at, const auto& key) { return at < key[0]; });
  if (next == track.Keys.begin()) return values(*next);
  const auto& from = *std::prev(next);
  if (next == track.Keys.end() || track.Field == "Active") return values(from);
  const float part = static_cast<float>(time - from[0]) / ((*next)[0] - from[0]);
  return Mix(values(from), values(*next), Ease(track.Ease, part));
}

/// The value that one track moves.
class Target {
 public:
  Target(Object& root, const Controller::Track& track) : _object(root.At(track.Path)) {
    if (track.Keys.empty()) return;
    _kind = _object ? Find(track.Field) : Kind::None;
    if (_kind == Kind::None)
      LogWarning("an animator on " + root.Name() + " finds no " + track.Path + " " + track.Field);
  }

  /// False once the object or component has been destroyed. A new one with the same name may be there.
  bool IsFresh() const { return _kind == Kind::None || (_object && (_kind != Kind::Numbers || _component)); }

  Values Read() const {
    if (!_object) return {};
    switch (_kind) {
      case Kind::Position:
        return Values(_object->LocalPosition());
      case Kind::Angles:
        return Values(_object->LocalAngles());
      case Kind::Scale:
        return Values(_object->LocalScale());
      case Kind::Numbers:
        return _component ? Values(_numbers) : Values();
      default:
        return {};
    }
  }

  /// Mixes the values of a fade. Angles turn the short way.
  Values Between(Values from, const Values& to, float part) const {
    if (_kind == Kind::Angles)
      for (size_t index = 0; index < 3; ++index)
        from.numbers[index] =
            to.numbers[index] + std::remainder(from.numbers[index] - to.numbers[index], 360.f);
    return Mix(from, to, part);
  }

  void Write(const Values& values) const {
    if (!_object) return;
    switch (_kind) {
      case Kind::Position:
        return _object->SetLocalPosition(values.Vector());
      case Kind::Angles:
        return _object->SetLocalAngles(values.Vector());
      case Kind::Scale:
        return _object->SetLocalScale(values.Vector());
      case Kind::Active:
        return _object->SetActive(values.numbers[0] >= 0.5f);
      case Kind::Numbers:
        if (_component)
          std::copy_n(values.numbers.begin(), std::min(values.count, _numbers.size()), _numbers.begin());
        return;
      case Kind::None:
        return;
    }
  }

 private:
  enum class Kind { None, Position, Angles, Scale, Active, Numbers };

  Kind Find(std::string_view field) {
    if (field == "Position") return Kind::Position;
    if (field == "Angles") return Kind::Angles;
    if (field == "Scale") return Kind::Scale;
    if (field == "Active") return Kind::Active;
    const size_t point = std::min(field.find('.'), field.size() - 1);
    for (const auto& component : _object->Components()) {
      if (component->Type().name != field.substr(0, point)) continue;
      _component = component.get();
      _numbers = component->Type().numbers(*component, field.substr(point + 1));
      return _numbers.empty() ? Kind::None : Kind::Numbers;
    }
    return Kind::None;
  }

  Kind _kind = Kind::None;
  Ref<Object> _object;
  Ref<Component> _component;
  std::span<float> _numbers;
};

CallArgument ArgumentOf(const Controller::Event& event) {
  if (event.Number) return static_cast<double>(*event.Number);
  if (!event.Text.empty()) return event.Text;
  return {};
}

}  // namespace

COMPONENT(Animator)

struct Animator::Playing {
  struct Layer {
    int state = -1;
    int clip = -1;
    double time = 0;          // in the clip, whole rounds included
    std::int64_t rounds = 0;  // complete rounds, whose events were all called
    size_t nextEvent = 0;
    bool settled = false;  // the last values are written: code may change them now
    std::vector<Values> fadeFrom;
    double fade = 0, faded = 0;
    int entered = 0;  // how often the state changed
  };

  Playing(Animator& animator, const std::string& name)
      : animator(animator), controller(LoadController(name)), targets(controller->Clips.size()) {}

  void Begin() {
    parameters.clear();
    for (const auto& parameter : controller->Parameters) parameters.push_back(parameter.Value);
    layers.assign(controller->Layers.size(), {});
    for (size_t layer = 0; layer < layers.size(); ++layer)
      if (!controller->Layers[layer].States.empty()) Enter(layer, 0);
  }

  /// Ends all layers. The events with Always that are still to come are called now, also those of a clip that
  /// was only about to begin.
  void End() {
    std::vector<const Controller::Event*> left;
    for (size_t index = 0; index < layers.size(); ++index) {
      AddLeft(left, layers[index].clip, layers[index].nextEvent);
      if (const auto* next = Due(index)) AddLeft(left, StateOf(index, next->to).clip, 0);
    }
    layers.clear();
    for (const Controller::Event* event : left) Raise(*event);
  }

  const Controller::State& StateOf(size_t layer, int state) const {
    return controller->Layers[layer].States[state];
  }
  const Controller::Clip* ClipOf(const Layer& layer) const {
    return layer.clip < 0 ? nullptr : &controller->Clips[layer.clip];
  }

  std::vector<Target>& TargetsOf(int clip) {
    std::vector<Target>& found = targets[clip];
    const auto isFresh = [](const Target& target) { return target.IsFresh(); };
    if (found.empty() || !std::all_of(found.begin(), found.end(), isFresh)) {
      found.clear();
      for (const Controller::Track& track : controller->Clips[clip].Tracks)
        found.emplace_back(animator.Owner(), track);
    }
    return found;
  }

  void Enter(size_t index, int state, float part = 0, double fade = 0) {
    CutShort(index);
    if (index >= layers.size()) return;
    Layer layer;
    layer.state = state;
    layer.clip = StateOf(index, state).clip;
    layer.fade = fade;
    layer.entered = layers[index].entered + 1;
    if (const Controller::Clip* const clip = ClipOf(layer)) {
      layer.time = part * clip->Length;
      if (StateOf(index, state).Loop) layer.rounds = static_cast<std::int64_t>(part);
      const double start = layer.time - layer.rounds * clip->Length;
      while (layer.nextEvent < clip->Events.size() && clip->Events[layer.nextEvent].Time < start)
        ++layer.nextEvent;
      if (fade > 0)
        for (const Target& target : TargetsOf(layer.clip)) layer.fadeFrom.push_back(target.Read());
    }
    layers[index] = std::move(layer);
    Pose(index);
  }

  void Pose(size_t index) {
    Layer& layer = layers[index];
    const Controller::Clip* const clip = ClipOf(layer);
    if (!clip || layer.settled) return;
    const bool loops = StateOf(index, layer.state).Loop && clip->Length > 0;
    const double time =
        loops ? std::fmod(layer.time, clip->Length) : std::min<double>(layer.time, clip->Length);
    const float share = layer.fade > 0 ? static_cast<float>(std::min(1.0, layer.faded / layer.fade)) : 1;
    layer.settled = !loops && layer.time >= clip->Length && share >= 1;
    const int entered = layer.entered;
    const std::vector<Target>& moved = TargetsOf(layer.clip);
    for (size_t track = 0; track < moved.size(); ++track) {
      if (clip->Tracks[track].Keys.empty()) continue;
      Values values = Sample(clip->Tracks[track], time);
      if (share < 1) values = moved[track].Between(layers[index].fadeFrom[track], values, share);
      moved[track].Write(values);
      // Switching an object off may end this very state.
      if (index >= layers.size() || layers[index].entered != entered) return;
    }
  }

  /// Ends the clip of a layer. Its events with Always that are still to come are called now.
  void CutShort(size_t index) {
    std::vector<const Controller::Event*> left;
    AddLeft(left, std::exchange(layers[index].clip, -1), layers[index].nextEvent);
    for (const Controller::Event* event : left) Raise(*event);
  }
  void AddLeft(std::vector<const Controller::Event*>& left, int clip, size_t from) const {
    if (clip < 0) return;
    const auto& events = controller->Clips[clip].Events;
    for (size_t event = from; event < events.size(); ++event)
      if (events[event].Always) left.push_back(&events[event]);
  }

  void Raise(const Controller::Event& event) const { animator.Owner().Call(event.Call, ArgumentOf(event)); }

  bool Holds(const Controller::Condition& condition) const {
    using Test = Controller::Condition::Test;
    const float value = parameters[condition.parameter];
    switch (condition.Is) {
      case Test::Set:
        return value != 0;
      case Test::Clear:
        return value == 0;
      case Test::Equal:
        return value == condition.Value;
      case Test::Different:
        return value != condition.Value;
      case Test::Above:
        return value > condition.Value;
      case Test::Below:
        return value < condition.Value;
    }
    return false;
  }

  const Controller::Transition* Due(size_t index) const {
    const Layer& layer = layers[index];
    if (layer.state < 0) return nullptr;
    const Controller::Clip* const clip = ClipOf(layer);
    const double played = clip && clip->Length > 0 ? layer.time / clip->Length : 1;
    for (const Controller::Transition& transition : controller->Layers[index].Transitions) {
      // A transition from any state may also lead to the present one, which then begins again. Without a
      // condition it would do so for ever.
      const bool isFromHere = transition.From.empty()
                                  ? transition.to != layer.state || !transition.When.empty()
                                  : transition.from == layer.state;
      if (transition.to >= 0 && isFromHere && played >= transition.After &&
          std::all_of(transition.When.begin(), transition.When.end(),
                      [&](const auto& condition) { return Holds(condition); }))
        return &transition;
    }
    return nullptr;
  }

  /// Takes the first transition that is due; its triggers are used up.
  bool Follow(size_t index) {
    const Controller::Transition* const transition = Due(index);
    if (!transition) return false;
    for (const Controller::Condition& condition : transition->When)
      if (controller->Parameters[condition.parameter].Kind == Controller::Parameter::Form::Trigger)
        parameters[condition.parameter] = 0;
    Enter(index, transition->to, 0, transition->Fade);
    return true;
  }

  void Advance(size_t index) {
    for (int change = 0; change < 8 && index < layers.size() && Follow(index);) ++change;
    if (index >= layers.size() || layers[index].state < 0) return;
    const double step = clock::Delta() * animator._speed;
    layers[index].time += step * StateOf(index, layers[index].state).Speed;
    layers[index].faded += step;
    const int entered = layers[index].entered;
    Pose(index);
    // An event may switch the animator off or change its state. Then later events are no longer due.
    while (index < layers.size() && layers[index].entered == entered && RaiseNext(index)) {
    }
  }

  bool RaiseNext(size_t index) {
    Layer& layer = layers[index];
    const Controller::Clip* const clip = ClipOf(layer);
    if (!clip) return false;
    const bool loops = StateOf(index, layer.state).Loop && clip->Length > 0;
    const double start = loops ? layer.rounds * clip->Length : 0;
    if (layer.nextEvent < clip->Events.size()) {
      const Controller::Event& event = clip->Events[layer.nextEvent];
      if (layer.time < start + std::min(event.Time, clip->Length)) return false;
      ++layer.nextEvent;
      Raise(event);
      return true;
    }
    if (!loops || clip->Events.empty() || layer.time < start + clip->Length) return false;
    ++layer.rounds;
    layer.nextEvent = 0;
    return true;
  }

  Animator& animator;
  std::shared_ptr<const AnimatorController> controller;
  std::vector<float> parameters;             // in the controller's order
  std::vector<Layer> layers;                 // empty while the animator is switched off
  std::vector<std::vector<Target>> targets;  // for each clip, found at its first use
};

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::SetController(const std::string& name) {
  if (_playing) _playing->layers.clear();  // ends the loop over layers, whose events may call this
  Controller = name;
  _playing = name.empty() ? nullptr : std::make_shared<Playing>(*this, name);
  if (_playing && IsRunning()) _playing->Begin();
}

void Animator::OnCreated() { SetController(Controller); }
void Animator::OnEnabled() {
  if (_playing) _playing->Begin();
}
void Animator::OnDisabled() {
  if (_playing && !Owner().IsEnding()) _playing->End();
}
void Animator::OnFrame() {
  if (!_playing || _speed == 0) return;
  const auto playing = _playing;
  for (size_t layer = 0; layer < playing->layers.size(); ++layer) playing->Advance(layer);
}

void Animator::SetFloat(const std::string& name, float value) {
  const int index = _playing && IsRunning() ? IndexOf(_playing->controller->Parameters, name) : -1;
  if (index >= 0) _playing->parameters[index] = value;
}
void Animator::SetBool(const std::string& name, bool value) { SetFloat(name, value); }
void Animator::SetInt(const std::string& name, int value) { SetFloat(name, static_cast<float>(value)); }
void Animator::SetTrigger(const std::string& name) { SetFloat(name, 1); }
void Animator::ResetTrigger(const std::string& name) { SetFloat(name, 0); }

float Animator::GetFloat(const std::string& name) const {
  const int index = _playing ? IndexOf(_playing->controller->Parameters, name) : -1;
  return index < 0 || _playing->parameters.empty() ? 0 : _playing->parameters[index];
}
bool Animator::GetBool(const std::string& name) const { return GetFloat(name) != 0; }
int Animator::GetInt(const std::string& name) const { return static_cast<int>(GetFloat(name)); }

void Animator::Play(const std::string& state, float part, int layer) {
  if (!_playing || layer < 0 || layer >= static_cast<int>(_playing->layers.size())) return;
  const int index = IndexOf(_playing->controller->Layers[layer].States, state);
  if (index >= 0) _playing->Enter(layer, index, part);
}

Animator::StateInfo Animator::State(int layer) const {
  if (!_playing || layer < 0 || layer >= static_cast<int>(_playing->layers.size())) return {};
  const Playing::Layer& playing = _playing->layers[layer];
  if (playing.state < 0) return {};
  const auto& state = _playing->StateOf(layer, playing.state);
  const AnimatorController::Clip* const clip = _playing->ClipOf(playing);
  const double length = clip ? clip->Length : 0;
  return {state.Name, state.Tag, length > 0 ? static_cast<float>(playing.time / length) : 0, length};
}

std::string Animator::ClipName(int layer) const {
  if (!_playing || layer < 0 || layer >= static_cast<int>(_playing->layers.size())) return "";
  const AnimatorController::Clip* const clip = _playing->ClipOf(_playing->layers[layer]);
  return clip ? clip->Name : "";
}

std::vector<ClipInfo> Animator::Clips() const {
  std::vector<ClipInfo> clips;
  if (_playing)
    for (const auto& clip : _playing->controller->Clips) clips.push_back({clip.Name, clip.Length});
  return clips;
}

}  // namespace engine

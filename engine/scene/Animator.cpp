#include "engine/scene/Animator.hpp"

#include <algorithm>
#include <map>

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
  };
  struct Transition {
    std::string From, To;  // From "" is any other state
    std::vector<Condition> When;
    float After = 0;  // the part of the clip that plays first: 1 is the whole
    float Fade = 0;   // seconds in which the new clip takes over
    FIELDS(Transition, From, To, When, After, Fade)
  };
  struct State {
    std::string Name, Tag, Clip;
    float Speed = 1;
    bool Loop = false;
    FIELDS(State, Name, Tag, Clip, Speed, Loop)
  };
  struct Layer {
    std::vector<State> States;
    std::vector<Transition> Transitions;
    FIELDS(Layer, States, Transitions)
  };
  /// Moves Position, Angles, Scale or Active of the object at Path, or numbers of a component: "Group.Alpha".
  struct Track {
    std::string Path, Field;
    Easing Ease = Easing::Linear;
    std::vector<std::vector<float>> Keys;  // each [time, value...]
    FIELDS(Track, Path, Field, Ease, Keys)
  };
  /// Calls an operation on the components of the animator's object. One that comes Always is also called when
  /// the clip is cut short before it.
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

  const Clip* FindClip(const std::string& name) const {
    const auto clip =
        std::find_if(Clips.begin(), Clips.end(), [&](const Clip& each) { return each.Name == name; });
    return clip == Clips.end() ? nullptr : &*clip;
  }
};
NAMES(AnimatorController::Parameter::Form, Bool, Int, Float, Trigger)
NAMES(AnimatorController::Condition::Test, Set, Clear, Equal, Different, Above, Below)

namespace {

using Controller = AnimatorController;

/// Names that lead nowhere are told once, when the file is read.
void Check(const Controller& controller, const std::string& file) {
  const auto complain = [&](const std::string& what) { LogWarning(file + ": " + what); };
  for (const Controller::Layer& layer : controller.Layers) {
    const auto hasState = [&](const std::string& name) {
      return std::any_of(layer.States.begin(), layer.States.end(),
                         [&](const Controller::State& state) { return state.Name == name; });
    };
    if (layer.States.empty()) complain("expected a state in each layer");
    for (const Controller::State& state : layer.States)
      if (!state.Clip.empty() && !controller.FindClip(state.Clip))
        complain("no clip is called " + state.Clip);
    for (const Controller::Transition& transition : layer.Transitions) {
      if (!hasState(transition.To)) complain("no state is called " + transition.To);
      if (!transition.From.empty() && !hasState(transition.From))
        complain("no state is called " + transition.From);
      for (const Controller::Condition& condition : transition.When)
        if (std::none_of(controller.Parameters.begin(), controller.Parameters.end(),
                         [&](const auto& parameter) { return parameter.Name == condition.Parameter; }))
          complain("no parameter is called " + condition.Parameter);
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
    Reader reader(StrictData(std::move(*json), file));
    reader.Value(*controller);
    for (Controller::Clip& clip : controller->Clips)
      std::stable_sort(clip.Events.begin(), clip.Events.end(),
                       [](const auto& one, const auto& other) { return one.Time < other.Time; });
    Check(*controller, file);
    return controller;
  }));
}

/// What one track moves.
struct Target {
  enum class Kind { None, Position, Angles, Scale, Active, Numbers };

  Kind kind = Kind::None;
  Ref<Object> object;
  Ref<Component> component;
  std::span<float> numbers;

  static Target Find(Object& root, const Controller::Track& track) {
    Target target;
    target.object = root.At(track.Path);
    const auto lost = [&] {
      LogWarning("an animator on " + root.Name() + " finds no " + track.Path + " " + track.Field);
      return Target();
    };
    if (!target.object) return lost();
    constexpr std::pair<std::string_view, Kind> kOwn[] = {{"Position", Kind::Position},
                                                          {"Angles", Kind::Angles},
                                                          {"Scale", Kind::Scale},
                                                          {"Active", Kind::Active}};
    for (const auto& [name, kind] : kOwn)
      if (track.Field == name) {
        target.kind = kind;
        return target;
      }
    const size_t point = track.Field.find('.');
    for (const auto& component : target.object->Components()) {
      if (component->Type().name != track.Field.substr(0, point) || point == track.Field.npos) continue;
      target.component = component.get();
      target.numbers = component->Type().numbers(*component, std::string_view(track.Field).substr(point + 1));
      target.kind = Kind::Numbers;
      return target.numbers.empty() ? lost() : target;
    }
    return lost();
  }

  std::vector<float> Read() const {
    const auto list = [](const glm::vec3& vector) { return std::vector{vector.x, vector.y, vector.z}; };
    if (!object) return {};
    switch (kind) {
      case Kind::Position:
        return list(object->LocalPosition());
      case Kind::Angles:
        return list(object->LocalAngles());
      case Kind::Scale:
        return list(object->LocalScale());
      case Kind::Active:
        return {object->IsActiveItself() ? 1.f : 0.f};
      case Kind::Numbers:
        return component ? std::vector(numbers.begin(), numbers.end()) : std::vector<float>();
      case Kind::None:
        return {};
    }
    return {};
  }

  void Write(const std::vector<float>& values) const {
    if (!object || kind == Kind::None || values.empty()) return;
    if (kind == Kind::Active) return object->SetActive(values[0] >= 0.5f);
    if (kind == Kind::Numbers) {
      if (component) std::copy_n(values.begin(), std::min(values.size(), numbers.size()), numbers.begin());
      return;
    }
    if (values.size() < 3) return;
    const glm::vec3 vector(values[0], values[1], values[2]);
    if (kind == Kind::Position) object->SetLocalPosition(vector);
    if (kind == Kind::Angles) object->SetLocalAngles(vector);
    if (kind == Kind::Scale) object->SetLocalScale(vector);
  }
};

std::vector<float> Sample(const Controller::Track& track, double time) {
  const auto& keys = track.Keys;
  const auto next =
      std::find_if(keys.begin(), keys.end(), [&](const auto& key) { return !key.empty() && key[0] > time; });
  if (keys.empty()) return {};
  const auto& to = next == keys.end() ? keys.back() : *next;
  const auto& from = next == keys.begin() ? to : *std::prev(next);
  std::vector<float> values(to.begin() + !to.empty(), to.end());
  if (&from == &to || next == keys.end()) return values;
  const float part = Ease(track.Ease, static_cast<float>(time - from[0]) / (to[0] - from[0]));
  for (size_t index = 0; index < values.size() && index + 1 < from.size(); ++index)
    values[index] = from[index + 1] + (values[index] - from[index + 1]) * part;
  return values;
}

CallArgument ArgumentOf(const Controller::Event& event) {
  if (event.Number) return static_cast<double>(*event.Number);
  if (!event.Text.empty()) return event.Text;
  return {};
}

}  // namespace

COMPONENT(Animator)

struct Animator::Playing {
  struct Layer {
    const Controller::State* state = nullptr;
    const Controller::Clip* clip = nullptr;
    double time = 0;          // in the clip, whole rounds included
    std::int64_t rounds = 0;  // whose events have all come
    size_t nextEvent = 0;
    bool settled = false;  // the last values are written: code may change them now
    std::vector<Target> targets;
    std::vector<std::vector<float>> fadeFrom;
    double fade = 0, faded = 0;
  };

  Playing(Animator& animator, const std::string& name)
      : animator(animator), controller(LoadController(name)) {}

  void Begin() {
    parameters.clear();
    for (const auto& parameter : controller->Parameters) parameters[parameter.Name] = parameter;
    layers.assign(controller->Layers.size(), {});
    for (size_t layer = 0; layer < layers.size(); ++layer)
      if (const auto& states = controller->Layers[layer].States; !states.empty())
        Enter(layer, states[0].Name);
  }

  void End() {
    for (size_t layer = 0; layer < layers.size(); ++layer) CutShort(layer);
    layers.clear();
  }

  void Enter(size_t index, const std::string& name, float part = 0, double fade = 0) {
    const auto& states = controller->Layers[index].States;
    const auto state =
        std::find_if(states.begin(), states.end(), [&](const auto& each) { return each.Name == name; });
    if (state == states.end()) return;
    CutShort(index);
    if (index >= layers.size()) return;
    Layer layer;
    layer.state = &*state;
    layer.clip = controller->FindClip(state->Clip);
    layer.fade = fade;
    if (layer.clip) {
      layer.time = part * layer.clip->Length;
      while (layer.nextEvent < layer.clip->Events.size() &&
             layer.clip->Events[layer.nextEvent].Time < layer.time)
        ++layer.nextEvent;
      for (const Controller::Track& track : layer.clip->Tracks) {
        layer.targets.push_back(Target::Find(animator.Owner(), track));
        if (fade > 0) layer.fadeFrom.push_back(layer.targets.back().Read());
      }
    }
    layers[index] = std::move(layer);
    Pose(index);
  }

  void Pose(size_t index) {
    Layer& layer = layers[index];
    if (!layer.clip || layer.settled) return;
    const double length = layer.clip->Length;
    const double time =
        layer.state->Loop && length > 0 ? std::fmod(layer.time, length) : std::min(layer.time, length);
    const float share = layer.fade > 0 ? static_cast<float>(std::min(1.0, layer.faded / layer.fade)) : 1;
    layer.settled = !layer.state->Loop && layer.time >= length && share >= 1;
    const auto& tracks = layer.clip->Tracks;
    const auto targets = layer.targets;  // switching an object off may end this very layer
    const auto fadeFrom = layer.fadeFrom;
    for (size_t track = 0; track < targets.size(); ++track) {
      std::vector<float> values = Sample(tracks[track], time);
      if (share < 1)
        for (size_t part = 0; part < std::min(values.size(), fadeFrom[track].size()); ++part)
          values[part] = fadeFrom[track][part] + (values[part] - fadeFrom[track][part]) * share;
      targets[track].Write(values);
    }
  }

  /// The events that must not be lost come now.
  void CutShort(size_t index) {
    const Controller::Clip* const clip = std::exchange(layers[index].clip, nullptr);
    if (!clip) return;
    for (size_t event = layers[index].nextEvent; event < clip->Events.size(); ++event)
      if (clip->Events[event].Always) Raise(clip->Events[event]);
  }

  void Raise(const Controller::Event& event) const { animator.Owner().Call(event.Call, ArgumentOf(event)); }

  bool Holds(const Controller::Condition& condition) const {
    using Test = Controller::Condition::Test;
    const auto parameter = parameters.find(condition.Parameter);
    const float value = parameter == parameters.end() ? 0 : parameter->second.Value;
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

  /// Takes the first transition that is due; its triggers are used up.
  bool Follow(size_t index) {
    const Layer& layer = layers[index];
    if (!layer.state) return false;
    for (const Controller::Transition& transition : controller->Layers[index].Transitions) {
      const bool isFromHere = transition.From.empty()
                                  ? transition.To != layer.state->Name || !transition.When.empty()
                                  : transition.From == layer.state->Name;
      const double played = layer.clip && layer.clip->Length > 0 ? layer.time / layer.clip->Length : 1;
      if (!isFromHere || played < transition.After) continue;
      if (!std::all_of(transition.When.begin(), transition.When.end(),
                       [&](const auto& each) { return Holds(each); }))
        continue;
      for (const Controller::Condition& condition : transition.When)
        if (auto& parameter = parameters[condition.Parameter];
            parameter.Kind == Controller::Parameter::Form::Trigger)
          parameter.Value = 0;
      Enter(index, transition.To, 0, transition.Fade);
      return true;
    }
    return false;
  }

  void Advance(size_t index) {
    for (int change = 0; change < 8 && index < layers.size() && Follow(index);) ++change;
    if (index >= layers.size() || !layers[index].state) return;
    const Controller::State* const state = layers[index].state;
    const Controller::Clip* const clip = layers[index].clip;
    const double step = clock::Frame() * animator._speed;
    layers[index].time += step * state->Speed;
    layers[index].faded += step;
    Pose(index);
    // An event may switch the animator off or change its state: what follows is no longer due then.
    while (clip && index < layers.size() && layers[index].clip == clip && layers[index].state == state)
      if (!RaiseNext(layers[index])) return;
  }

  bool RaiseNext(Layer& layer) {
    const Controller::Clip& clip = *layer.clip;
    const bool loops = layer.state->Loop && clip.Length > 0;
    const double start = loops ? layer.rounds * clip.Length : 0;
    if (layer.nextEvent < clip.Events.size()) {
      const Controller::Event& event = clip.Events[layer.nextEvent];
      if (layer.time < start + std::min(event.Time, clip.Length)) return false;
      ++layer.nextEvent;
      Raise(event);
      return true;
    }
    if (!loops || clip.Events.empty() || layer.time < start + clip.Length) return false;
    ++layer.rounds;
    layer.nextEvent = 0;
    return true;
  }

  void Set(const std::string& name, float value) {
    if (const auto parameter = parameters.find(name); parameter != parameters.end())
      parameter->second.Value = value;
  }
  float Get(const std::string& name) const {
    const auto parameter = parameters.find(name);
    return parameter == parameters.end() ? 0 : parameter->second.Value;
  }

  Animator& animator;
  std::shared_ptr<const AnimatorController> controller;
  std::map<std::string, AnimatorController::Parameter> parameters;
  std::vector<Layer> layers;
};

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::SetController(const std::string& name) {
  Controller = name;
  _playing = name.empty() ? nullptr : std::make_unique<Playing>(*this, name);
  if (_playing && IsRunning()) _playing->Begin();
}

void Animator::OnCreated() { SetController(Controller); }
void Animator::OnEnabled() {
  if (_playing) _playing->Begin();
}
void Animator::OnDisabled() {
  if (_playing) _playing->End();
}
void Animator::OnFrame() {
  if (!_playing || _speed == 0) return;
  for (size_t layer = 0; layer < _playing->layers.size(); ++layer) _playing->Advance(layer);
}

void Animator::SetFloat(const std::string& name, float value) {
  if (_playing && IsRunning()) _playing->Set(name, value);
}
void Animator::SetBool(const std::string& name, bool value) { SetFloat(name, value); }
void Animator::SetInt(const std::string& name, int value) { SetFloat(name, static_cast<float>(value)); }
void Animator::SetTrigger(const std::string& name) { SetFloat(name, 1); }
void Animator::ResetTrigger(const std::string& name) { SetFloat(name, 0); }

float Animator::GetFloat(const std::string& name) const { return _playing ? _playing->Get(name) : 0; }
bool Animator::GetBool(const std::string& name) const { return GetFloat(name) != 0; }
int Animator::GetInt(const std::string& name) const { return static_cast<int>(GetFloat(name)); }

void Animator::Play(const std::string& state, float part, int layer) {
  if (_playing && layer >= 0 && layer < static_cast<int>(_playing->layers.size()))
    _playing->Enter(layer, state, part);
}

Animator::StateInfo Animator::State(int layer) const {
  if (!_playing || layer < 0 || layer >= static_cast<int>(_playing->layers.size())) return {};
  const Playing::Layer& playing = _playing->layers[layer];
  if (!playing.state) return {};
  const double length = playing.clip ? playing.clip->Length : 0;
  return {playing.state->Name, playing.state->Tag, length > 0 ? static_cast<float>(playing.time / length) : 0,
          length};
}

std::string Animator::ClipName(int layer) const {
  if (!_playing || layer < 0 || layer >= static_cast<int>(_playing->layers.size())) return "";
  const Playing::Layer& playing = _playing->layers[layer];
  return playing.clip ? playing.clip->Name : "";
}

std::vector<ClipInfo> Animator::Clips() const {
  std::vector<ClipInfo> clips;
  if (_playing)
    for (const auto& clip : _playing->controller->Clips) clips.push_back({clip.Name, clip.Length});
  return clips;
}

}  // namespace engine

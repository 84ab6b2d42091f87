#include "engine/services/Analytics.hpp"

#include "engine/base/Fields.hpp"

namespace engine {

static void WriteValue(JsonWriter& writer, EventValue& value) {
  std::visit(
      [&](auto& content) {
        if constexpr (std::is_same_v<decltype(content), EventValues&>) {
          writer.Open('{');
          for (auto& [name, inner] : content) writer(name.c_str(), inner);
          writer.Close();
        } else {
          writer.Put(content);
        }
      },
      value.value);
}

namespace {

class StubAnalytics : public Analytics {
 public:
  explicit StubAnalytics(ServiceStubs& stubs) : _stubs(stubs) {}

  void Start(Channel, Ref<Alive> owner, std::function<void(bool)> done) override {
    _stubs.Ask(Service::Analytics, owner, [=](Conduct conduct) { done(conduct != Conduct::Fail); });
  }

  void Send(Channel channel, const std::string& event, const EventValues& values) override {
    const std::string told = values.empty() ? "" : " " + ToText(EventValue(values));
    _stubs.Note(std::string(NameOf(channel)), event + told);
  }

 private:
  ServiceStubs& _stubs;
};

}  // namespace

std::unique_ptr<Analytics> MakeStubAnalytics(ServiceStubs& stubs) {
  return std::make_unique<StubAnalytics>(stubs);
}

}  // namespace engine

#include "server/LocalServer.hpp"

#include <httplib.h>
#include <openssl/crypto.h>

#include <chrono>
#include <ctime>
#include <deque>
#include <mutex>
#include <regex>
#include <stdexcept>
#include <thread>
#include <utility>

#include "engine/base/Log.hpp"
#include "server/Clock.hpp"
#include "server/Routes.hpp"
#include "server/Tables.hpp"

namespace server {
namespace {

constexpr size_t kLongestForm = 64 << 20;
constexpr size_t kRememberedRequests = 100, kRememberedLength = 1000;

/// The part of a request that `GetRequests` shows: the beginning, without the password.
std::string Remember(const std::string& request) {
  static const std::regex password("password=[^&]*&?");
  return std::regex_replace(request.substr(0, kRememberedLength), password, "");
}

/// The name of the route that a request asks for, as `Routes` have it.
std::string NameOf(const httplib::Request& request) {
  return (request.method == "HEAD" ? "GET" : request.method) + " " + request.path;
}

/// A time in the form of an answer's "Date" header.
std::string DateText(engine::clock::Ticks utc) {
  const time_t seconds = (utc - engine::clock::kUnixEpoch) / engine::clock::kTicksPerSecond;
  tm parts{};
  char text[40];
  return {text, std::strftime(text, sizeof text, "%a, %d %b %Y %T GMT", gmtime_r(&seconds, &parts))};
}

}  // namespace

struct LocalServer::Data {
  explicit Data(const engine::Path& file);

  bool IsOwn(const httplib::Request& request) const;
  Fault FindFault(const std::string& path) const;

  void Receive(const httplib::Request& request, const std::string& form, httplib::Response& response);
  void Serve(const httplib::Request& request, const std::string& form, httplib::Response& response);
  void KeepTime();
  void Delay(int port, double seconds);

  engine::Database database;
  Clock clock{database};
  Routes open;    // routes for everybody: the game's own files, which tell nothing of the player
  Routes routes;  // all routes, the open ones included
  Addresses addresses;
  std::string key;  // the value of the header "Authorization" in the game's own requests

  std::mutex mutex;  // guards what follows, and the handlers while they work
  std::map<std::string, Fault> faults;
  std::map<int, double> delays;  // ends of delays, by the ports of the requests
  std::deque<std::string> requests;
  bool isClosing = false;

  httplib::Server http;
  std::thread thread;
};

LocalServer::Data::Data(const engine::Path& file) : database(OpenTables(file)) {
  AddCloudSave(routes, database);
  AddTime(routes, clock);
  AddLeaderboards(routes, database, clock);
  AddFeedback(routes, file.empty() ? file : file.parent_path() / kLetters);
  AddAuthoredFiles(open);
  routes.insert(open.begin(), open.end());

  // Each request has its own connection, and so its own port. No open connection delays the server's end.
  http.set_keep_alive_max_count(1);
  http.set_socket_options([](socket_t) {});
  http.set_payload_max_length(kLongestForm);
  // Refuses requests of other programs before anything of them is kept.
  http.set_pre_routing_handler([this](const httplib::Request& request, httplib::Response& response) {
    if (open.contains(NameOf(request)) || IsOwn(request)) return httplib::Server::HandlerResponse::Unhandled;
    response.status = 403;
    response.set_content("only the game itself is answered", "text/plain");
    return httplib::Server::HandlerResponse::Handled;
  });
  http.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
    Receive(request, "", response);
  });
  // Read by hand, because the library takes no form above 8 KiB.
  http.Post(".*", [this](const httplib::Request& request, httplib::Response& response,
                         const httplib::ContentReader& read) {
    std::string form;
    const bool isWhole = read([&](const char* bytes, size_t length) {
      form.append(bytes, length);
      return true;
    });
    if (isWhole) Receive(request, form, response);
  });
}

/// Whether the request comes from the game. Other users of this machine can find the port as well, and so can
/// web pages in its browser. The comparison always takes the same time, which tells them nothing of the key.
bool LocalServer::Data::IsOwn(const httplib::Request& request) const {
  const std::string given = request.get_header_value("Authorization");
  return given.size() == key.size() && CRYPTO_memcmp(given.data(), key.data(), key.size()) == 0;
}

Fault LocalServer::Data::FindFault(const std::string& path) const {
  const std::pair<const std::string, Fault>* nearest = nullptr;
  for (const auto& each : faults)
    if (path.ends_with(each.first) && (!nearest || each.first.size() > nearest->first.size()))
      nearest = &each;
  return nearest ? nearest->second : Fault();
}

void LocalServer::Data::Receive(const httplib::Request& request, const std::string& form,
                                httplib::Response& response) {
  Fault fault;
  {
    const std::lock_guard lock(mutex);
    std::string text = request.method + " " + request.target;
    for (const std::string& more : {request.get_header_value("Range"), form})
      if (!more.empty()) text += " " + more;
    requests.push_back(Remember(text));
    if (requests.size() > kRememberedRequests) requests.pop_front();

    fault = FindFault(request.path);
    if (fault.Status)
      response.status = fault.Status;
    else
      Serve(request, form, response);
  }
  if (fault.Delay > 0) Delay(request.remote_port, fault.Delay);
  if (!fault.BrokenAnswer.empty()) response.body = fault.BrokenAnswer;
  if (fault.WrongByte && !response.body.empty()) ++response.body[response.body.size() / 2];
  // The library would still cut the answer down to the part that was asked for.
  if (fault.WholeAnswer) const_cast<httplib::Request&>(request).ranges.clear();
  if (fault.CutAnswer) {
    const std::string body = std::exchange(response.body, "");
    response.set_content_provider(std::max<size_t>(1, body.size()), "text/plain",
                                  [body](size_t, size_t, httplib::DataSink& sink) {
                                    sink.write(body.data(), body.size() / 2);
                                    return false;
                                  });
  }
}

void LocalServer::Data::Serve(const httplib::Request& request, const std::string& form,
                              httplib::Response& response) {
  Request asked;
  httplib::Params fields = request.params;
  httplib::detail::parse_query_text(form, fields);
  asked.Fields.insert(fields.begin(), fields.end());
  try {
    const auto route = routes.find(NameOf(request));
    if (route == routes.end()) throw Refusal{404, "nothing answers here"};
    const Answer answer = route->second(asked);
    KeepTime();
    response.set_header("Date", DateText(clock.Utc()));
    response.set_content(answer.Body, answer.Kind);
  } catch (const Refusal& refusal) {
    response.status = refusal.Status;
    response.set_content(refusal.Reason, "text/plain");
  } catch (const std::exception& error) {
    engine::LogException("the local server at " + request.path, error);
    response.status = 500;
  }
}

/// Stores the clock's time. A failure is only logged, since answers are right also when the disk is full.
void LocalServer::Data::KeepTime() {
  try {
    clock.Keep();
  } catch (const std::exception& error) {
    engine::LogWarning("the local server can't keep its time: " + std::string(error.what()));
  }
}

/// Waits before an answer. The time is that of the game's frames, so that a delay lasts as long in a script.
void LocalServer::Data::Delay(int port, double seconds) {
  std::unique_lock lock(mutex);
  const double until = delays[port] = engine::clock::Real() + seconds;
  while (!isClosing && engine::clock::Real() < until) {
    lock.unlock();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    lock.lock();
  }
  delays.erase(port);
}

LocalServer::LocalServer(const engine::Path& file) : _data(std::make_unique<Data>(file)) {
  httplib::Server& http = _data->http;
  const int number = http.bind_to_any_port("127.0.0.1");
  if (number < 0) throw std::runtime_error("the local server finds no port to listen on");
  const std::string port = std::to_string(number), password = NewPassword();
  _data->key = httplib::make_basic_authentication_header("poldra", password).second;
  _data->thread = std::thread([&http] { http.listen_after_bind(); });
  while (!http.is_running()) std::this_thread::yield();  // a server can't be stopped before it runs

  const std::string open = "http://127.0.0.1:" + port;
  const std::string host = "http://poldra:" + password + "@127.0.0.1:" + port;
  _data->addresses = {.Leaderboards = host + "/",
                      .SaveUrl = host + "/cloud/save",
                      .GetStatusUrl = host + "/cloud/status",
                      .GetDataUrl = host + "/cloud/list",
                      .GetSaveUrl = host + "/cloud/save",
                      .TimeUrl = host + "/poldra/time",
                      .GeoUrl = open + "/geodb/api/geo",
                      .CrossPromoUrl = open + "/crosspromo/",
                      .FeedbackUrl = host + "/poldra/feedback",
                      .FileServer = "localhost:" + port};
}

LocalServer::~LocalServer() {
  {
    const std::lock_guard lock(_data->mutex);
    _data->isClosing = true;
  }
  _data->http.stop();
  _data->thread.join();
  _data->KeepTime();  // so that changes of the machine's clock since the last answer don't count
}

const Addresses& LocalServer::GetAddresses() const { return _data->addresses; }

void LocalServer::SetFault(const Fault& fault, const std::string& path) {
  const std::lock_guard lock(_data->mutex);
  _data->faults[path] = fault;
}

bool LocalServer::IsDelaying(int port) const {
  const std::lock_guard lock(_data->mutex);
  const auto until = _data->delays.find(port);
  return until != _data->delays.end() && engine::clock::Real() < until->second;
}

std::vector<std::string> LocalServer::GetRequests() const {
  const std::lock_guard lock(_data->mutex);
  return {_data->requests.begin(), _data->requests.end()};
}

}  // namespace server

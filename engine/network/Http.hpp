// Requests to web servers. Answers arrive on the main thread, in `Poll`, which the frame loop calls once a
// frame. A routine can wait for the answer:
//   HttpCall call = http.Send({.Url = url, .TimeOut = 30});
//   while (!call.IsDone()) co_await NextFrame{};
// Or a callback gets it, unless its owner is gone by then:
//   http.Send({.Url = url}, this, [this](const HttpResponse& response) { Show(response.Body); });
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Clock.hpp"
#include "engine/base/Ref.hpp"
#include "engine/storage/Files.hpp"

namespace engine {

enum class Reachability { None, Carrier, Local };
enum class HttpMethod { Get, Head, Post };

struct HttpRequest {
  using Pairs = std::vector<std::pair<std::string, std::string>>;

  std::string Url;
  HttpMethod Method = HttpMethod::Get;
  Pairs Form = {};     // posted URL-encoded, in this order
  Pairs Headers = {};  // besides those that every request has
  /// Appends the body straight to this file and asks only for what the file lacks. The body of an error
  /// answer never gets there.
  Path File = {};
  std::int64_t LongestFile = 0;  // bytes; the request fails when the file gets longer. 0: no limit
  double TimeOut = 0;            // seconds for the whole request; 0 waits for ever
  double IdleTimeOut = 0;        // seconds without a byte; 0 waits for ever
};

struct HttpResponse {
  int Status = 0;    // 0 when there is no whole answer
  std::string Body;  // empty when it went to a file
  HttpRequest::Pairs Headers;
  std::string Error;         // what went wrong; empty for a whole answer below status 400
  bool IsUnwritten = false;  // because the disk refused the body

  bool IsNetworkError() const { return Status == 0; }
  bool IsHttpError() const { return Status >= 400; }
  bool IsError() const { return IsNetworkError() || IsHttpError(); }
  /// The header with this name, in any letter case; empty when the answer has none.
  std::string Header(std::string_view name) const;
  /// When the server sent the answer, by the server's clock; 0 when unknown.
  clock::Ticks Date() const;
};

/// A request whose answer is awaited. The request is aborted when this is destroyed.
class HttpCall {
 public:
  HttpCall();  // no request; counts as done
  HttpCall(HttpCall&&) noexcept;
  HttpCall& operator=(HttpCall&&) noexcept;
  ~HttpCall();

  bool IsDone() const;
  void Abort();
  /// Bytes of the body so far, also when it is done.
  std::int64_t Received() const;
  /// Where in its file the body begins: the file's length at the start, or 0 when the server sent all anew.
  std::int64_t FileStart() const;
  const HttpResponse& Response() const;  // whole once it is done

 private:
  friend class Http;
  struct Transfer;
  explicit HttpCall(std::shared_ptr<Transfer> transfer);
  std::shared_ptr<Transfer> _transfer;
};

class Http {
 public:
  using Tell = std::function<void(const HttpResponse&)>;

  Http();
  ~Http();
  Http(const Http&) = delete;

  HttpCall Send(HttpRequest request);
  /// Calls `done` with the answer. The request goes on when the owner is gone, but `done` isn't called then.
  void Send(HttpRequest request, Ref<Alive> owner, Tell done);
  /// For a long form that would hold a frame up: another thread calls `build` and sends the request.
  void SendLong(std::function<HttpRequest()> build, Ref<Alive> owner, Tell done);

  /// Ends all requests, without calling anybody.
  void AbortAll();

  /// Moves every request on, and calls `done` of those that have an answer. Waits up to `seconds` of real
  /// time for something to do.
  void Poll(double seconds = 0);
  /// Whether a request to this machine is under way, for which scripted play holds the frame. `isHeld` tells
  /// by a request's port that the local server delays its answer on purpose, which doesn't count.
  bool IsBusy(const std::function<bool(int port)>& isHeld = nullptr) const;

  bool IsIdle() const;  // nothing at all is under way

  /// Asks the system, without a request.
  Reachability GetReachability() const;
  /// Whether a request to `url` may succeed. This machine answers without a network, too.
  bool CanReach(const std::string& url) const;
  /// Pretends this reachability. Without a value, the real one counts again. With Reachability::None all
  /// requests but those of `SendLong` fail in the next `Poll`.
  void SetReachability(std::optional<Reachability> reachability);

 private:
  struct Data;
  std::unique_ptr<Data> _data;
};

/// Whether the address leads to this machine itself.
bool IsLocalhost(const std::string& url);

/// Letters, digits and "-._~" stay, every other byte becomes %XX.
std::string PercentEncode(std::string_view text);

}  // namespace engine

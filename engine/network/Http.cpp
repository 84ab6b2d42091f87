#include "engine/network/Http.hpp"

#include <curl/curl.h>
#include <fcntl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <strings.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cctype>
#include <chrono>
#include <future>
#include <list>

#include "engine/base/Log.hpp"
#include "engine/base/RestTime.hpp"

namespace engine {
namespace {

/// The longest body that is kept in memory. Those of the game's servers are far shorter.
constexpr size_t kLongestBody = 64 << 20;

std::string FormText(const HttpRequest::Pairs& form) {
  std::string text;
  for (const auto& [name, value] : form)
    text += (text.empty() ? "" : "&") + PercentEncode(name) + "=" + PercentEncode(value);
  return text;
}

Reachability AskSystem() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return Reachability::Local;
  Reachability reachability = Reachability::None;
  for (const ifaddrs* one = all; one; one = one->ifa_next) {
    const bool hasAddress =
        one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    if (!hasAddress || !(one->ifa_flags & IFF_RUNNING) || one->ifa_flags & IFF_LOOPBACK) continue;
    const std::string_view name = one->ifa_name;
    const bool isCarrier = name.starts_with("ww") || name.starts_with("ppp");
    reachability = std::max(reachability, isCarrier ? Reachability::Carrier : Reachability::Local);
  }
  freeifaddrs(all);
  return reachability;
}

Http::Tell ToLiving(Ref<Alive> owner, Http::Tell done) {
  return [owner = std::move(owner), done = std::move(done)](const HttpResponse& response) {
    if (owner) done(response);
  };
}

void TellSafely(const Http::Tell& tell, const HttpResponse& response) {
  try {
    tell(response);
  } catch (const std::exception& error) {
    LogException("the answer to a request", error);
  }
}

}  // namespace

bool IsLocalhost(const std::string& url) {
  CURLU* parts = curl_url();
  char* text = nullptr;
  std::string host;
  if (curl_url_set(parts, CURLUPART_URL, url.c_str(), 0) == CURLUE_OK &&
      curl_url_get(parts, CURLUPART_HOST, &text, 0) == CURLUE_OK)
    host = text;
  curl_free(text);
  curl_url_cleanup(parts);
  return host == "localhost" || host.ends_with(".localhost") || host.starts_with("127.") || host == "[::1]";
}

std::string PercentEncode(std::string_view text) {
  static constexpr char kDigits[] = "0123456789ABCDEF";
  std::string encoded;
  for (const unsigned char byte : text) {
    if (byte < 0x80 && (std::isalnum(byte) || std::string_view("-._~").find(byte) != std::string_view::npos))
      encoded += static_cast<char>(byte);
    else
      encoded.append({'%', kDigits[byte >> 4], kDigits[byte & 15]});
  }
  return encoded;
}

std::string HttpResponse::Header(std::string_view name) const {
  for (const auto& [key, value] : Headers)
    if (key.size() == name.size() && strncasecmp(key.data(), name.data(), name.size()) == 0) return value;
  return "";
}

clock::Ticks HttpResponse::Date() const {
  const time_t date = curl_getdate(Header("Date").c_str(), nullptr);
  return date > 0 ? clock::kUnixEpoch + date * clock::kTicksPerSecond : 0;
}

/// One request with its connection; libcurl calls back into it.
struct HttpCall::Transfer {
  explicit Transfer(HttpRequest asked);
  ~Transfer();
  Transfer(const Transfer&) = delete;

  size_t TakeHeader(std::string_view line);
  size_t TakeBody(std::string_view bytes);
  bool OpenFile();
  bool Fail(const std::string& why);
  bool FailToWrite();
  const char* OverdueBecause() const;
  void Finish(CURLcode result);

  template <class T>
  T Ask(CURLINFO what) const {
    T value{};
    curl_easy_getinfo(easy, what, &value);
    return value;
  }
  int Status() const { return static_cast<int>(Ask<long>(CURLINFO_RESPONSE_CODE)); }
  bool IsForFile() const { return !request.File.empty() && Status() / 100 == 2; }

  HttpRequest request;
  HttpResponse response;
  std::int64_t received = 0, fileStart = 0;
  bool isDone = false, isAborted = false;
  std::function<void(const HttpResponse&)> tell;

  CURL* easy = curl_easy_init();
  curl_slist* headers = nullptr;
  std::string form, statusLine, failure;
  char curlError[CURL_ERROR_SIZE] = "";
  int file = -1;
  double started = clock::RealWithRest(), lastHeard = started;
  bool isLocal;
};

HttpCall::Transfer::Transfer(HttpRequest asked)
    : request(std::move(asked)), isLocal(IsLocalhost(request.Url)) {
  const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
  set(CURLOPT_URL, request.Url.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_ERRORBUFFER, curlError);
  if (isLocal) set(CURLOPT_PROXY, "");

  if (request.Method == HttpMethod::Post) {
    form = FormText(request.Form);
    set(CURLOPT_POSTFIELDS, form.c_str());
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.size()));
    headers = curl_slist_append(headers, "Expect:");  // a long form goes out without asking first
  } else {
    set(CURLOPT_NOBODY, request.Method == HttpMethod::Head ? 1L : 0L);
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
  }
  for (const auto& [name, value] : request.Headers)
    headers = curl_slist_append(headers, (name + ": " + value).c_str());
  set(CURLOPT_HTTPHEADER, headers);
  if (!request.File.empty()) {
    fileStart = std::max<std::int64_t>(0, files::Size(request.File));
    set(CURLOPT_RANGE, (std::to_string(fileStart) + "-").c_str());
  }

  using Take = size_t (*)(char*, size_t, size_t, Transfer*);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_HEADERFUNCTION, Take([](char* bytes, size_t, size_t length, Transfer* transfer) {
        return transfer->TakeHeader({bytes, length});
      }));
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_WRITEFUNCTION, Take([](char* bytes, size_t, size_t length, Transfer* transfer) {
        return transfer->TakeBody({bytes, length});
      }));
}

HttpCall::Transfer::~Transfer() {
  curl_easy_cleanup(easy);
  curl_slist_free_all(headers);
  if (file >= 0) close(file);
}

size_t HttpCall::Transfer::TakeHeader(std::string_view line) {
  const size_t length = line.size();
  lastHeard = clock::RealWithRest();
  while (!line.empty() && std::isspace(static_cast<unsigned char>(line.back()))) line.remove_suffix(1);
  const size_t colon = line.find(':');
  if (line.starts_with("HTTP/")) {  // the answer begins; after a redirection once more
    response.Headers.clear();
    statusLine = line.substr(std::min(line.size(), line.find(' ') + 1));
  } else if (colon != std::string_view::npos) {
    const size_t value = std::min(line.size(), line.find_first_not_of(" \t", colon + 1));
    response.Headers.emplace_back(line.substr(0, colon), line.substr(value));
  }
  return length;
}

/// Returns less than it was given to end the transfer.
size_t HttpCall::Transfer::TakeBody(std::string_view bytes) {
  lastHeard = clock::RealWithRest();
  if (!IsForFile()) {
    if (response.Body.size() + bytes.size() > kLongestBody) return Fail("the answer is too long");
    response.Body += bytes;
  } else {
    if (file < 0 && !OpenFile()) return 0;
    const std::int64_t length = fileStart + received + static_cast<std::int64_t>(bytes.size());
    if (request.LongestFile > 0 && length > request.LongestFile) return Fail("the file is too long");
    if (!files::TakeRoom(bytes.size()) ||
        write(file, bytes.data(), bytes.size()) != static_cast<ssize_t>(bytes.size()))
      return FailToWrite();
  }
  received += static_cast<std::int64_t>(bytes.size());
  return bytes.size();
}

bool HttpCall::Transfer::OpenFile() {
  if (Status() != 206) {
    fileStart = 0;  // the server sends everything, whatever was asked for
  } else if (!response.Header("Content-Range").starts_with("bytes " + std::to_string(fileStart) + "-")) {
    return Fail("the server sent another part of the file");
  }
  file = open(request.File.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0666);
  if (file >= 0 && ftruncate(file, fileStart) == 0 && lseek(file, fileStart, SEEK_SET) == fileStart)
    return true;
  return FailToWrite();
}

bool HttpCall::Transfer::Fail(const std::string& why) {
  if (failure.empty()) failure = why;
  return false;
}

bool HttpCall::Transfer::FailToWrite() {
  response.IsUnwritten = true;
  return Fail("can't write " + request.File.string());
}

const char* HttpCall::Transfer::OverdueBecause() const {
  const double now = clock::RealWithRest();
  if (request.TimeOut > 0 && now - started >= request.TimeOut) return "the request took too long";
  if (request.IdleTimeOut > 0 && now - lastHeard >= request.IdleTimeOut) return "the server fell silent";
  return nullptr;
}

void HttpCall::Transfer::Finish(CURLcode result) {
  const bool isWhole = result == CURLE_OK && failure.empty();
  if (isWhole && IsForFile() && file < 0) OpenFile();  // an empty body
  if (file >= 0) close(std::exchange(file, -1));
  if (!failure.empty() || result != CURLE_OK) {
    response.Body.clear();
    response.Error = !failure.empty() ? failure : *curlError ? curlError : curl_easy_strerror(result);
  } else {
    response.Status = Status();
    if (response.Status >= 400) response.Error = statusLine;
  }
  isDone = true;
}

HttpCall::HttpCall() = default;
HttpCall::HttpCall(std::shared_ptr<Transfer> transfer) : _transfer(std::move(transfer)) {}
HttpCall::HttpCall(HttpCall&&) noexcept = default;
HttpCall& HttpCall::operator=(HttpCall&& other) noexcept {
  std::swap(_transfer, other._transfer);
  return *this;
}
HttpCall::~HttpCall() { Abort(); }

bool HttpCall::IsDone() const { return !_transfer || _transfer->isDone; }
void HttpCall::Abort() {
  if (_transfer) _transfer->isAborted = true;
}
std::int64_t HttpCall::Received() const { return _transfer ? _transfer->received : 0; }
std::int64_t HttpCall::FileStart() const { return _transfer ? _transfer->fileStart : 0; }
const HttpResponse& HttpCall::Response() const {
  static const HttpResponse none;
  return _transfer ? _transfer->response : none;
}

struct Http::Data {
  using Transfer = HttpCall::Transfer;

  void Add(const std::shared_ptr<Transfer>& transfer) {
    curl_multi_add_handle(multi, transfer->easy);
    running.push_back(transfer);
  }
  void Drop(const std::shared_ptr<Transfer>& transfer) {
    curl_multi_remove_handle(multi, transfer->easy);
    std::erase(running, transfer);
  }
  void TakeLong(double seconds);
  std::vector<std::shared_ptr<Transfer>> TakeFinished();

  CURLM* multi = curl_multi_init();
  std::vector<std::shared_ptr<Transfer>> running;
  /// A request that another thread builds, sends and waits for.
  struct Long {
    Tell tell;                  // stays on the main thread, where its owner lives
    std::atomic<int> port = 0;  // 0 before the connection, -1 for a connection to another machine
    std::future<HttpResponse> response;
  };
  std::atomic<bool> isEnding = false;
  std::list<Long> longOnes;
  std::optional<Reachability> pretended;
};

void Http::Data::TakeLong(double seconds) {
  const std::chrono::duration<double> wait(running.empty() ? seconds : 0);
  for (auto next = longOnes.begin(); next != longOnes.end();) {
    const auto each = next++;
    if (each->response.wait_for(wait) != std::future_status::ready) continue;
    std::list<Long> done;  // `tell` may send the next one
    done.splice(done.begin(), longOnes, each);
    TellSafely(each->tell, each->response.get());
  }
}

std::vector<std::shared_ptr<HttpCall::Transfer>> Http::Data::TakeFinished() {
  std::vector<std::shared_ptr<Transfer>> finished;
  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
    const auto transfer = std::find_if(running.begin(), running.end(),
                                       [=](const auto& one) { return one->easy == message->easy_handle; });
    (*transfer)->Finish(message->data.result);
    finished.push_back(*transfer);
  }
  for (const auto& transfer : running) {
    if (transfer->isDone) continue;
    if (const char* why = transfer->OverdueBecause()) transfer->Fail(why);
    if (transfer->failure.empty()) continue;
    transfer->Finish(CURLE_OK);
    finished.push_back(transfer);
  }
  for (const auto& transfer : finished) Drop(transfer);
  return finished;
}

Http::Http() {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  if (ready != CURLE_OK) LogError("no HTTP: " + std::string(curl_easy_strerror(ready)));
  _data = std::make_unique<Data>();
}

Http::~Http() {
  AbortAll();
  curl_multi_cleanup(_data->multi);
}

void Http::AbortAll() {
  _data->isEnding = true;
  _data->longOnes.clear();
  _data->isEnding = false;
  while (!_data->running.empty()) _data->Drop(_data->running.back());
}

HttpCall Http::Send(HttpRequest request) {
  const auto transfer = std::make_shared<HttpCall::Transfer>(std::move(request));
  _data->Add(transfer);
  return HttpCall(transfer);
}

void Http::Send(HttpRequest request, Ref<Alive> owner, Tell done) {
  const auto transfer = std::make_shared<HttpCall::Transfer>(std::move(request));
  transfer->tell = ToLiving(std::move(owner), std::move(done));
  _data->Add(transfer);
}

void Http::SendLong(std::function<HttpRequest()> build, Ref<Alive> owner, Tell done) {
  Data::Long& sent = _data->longOnes.emplace_back();
  sent.tell = ToLiving(std::move(owner), std::move(done));
  const auto send = [&sent, &isEnding = _data->isEnding, build = std::move(build)]() mutable {
    const auto once = std::exchange(build, nullptr);  // so that what it holds ends in this thread
    try {
      Http http;
      const HttpCall call = http.Send(once());
      const HttpCall::Transfer& transfer = *call._transfer;
      // A newer curl says -1 as long as there is no connection, an older one 0.
      for (; !call.IsDone() && !isEnding; http.Poll(0.01))
        sent.port =
            transfer.isLocal ? std::max(0, static_cast<int>(transfer.Ask<long>(CURLINFO_LOCAL_PORT))) : -1;
      return call.Response();
    } catch (const std::exception& error) {
      return HttpResponse{.Error = error.what()};
    }
  };
  sent.response = std::async(std::launch::async, send);
}

void Http::Poll(double seconds) {
  Data& data = *_data;
  data.TakeLong(seconds);
  const auto running = data.running;
  for (const auto& transfer : running)
    if (transfer->isAborted) data.Drop(transfer);
  if (data.running.empty()) return;

  if (data.pretended == Reachability::None) {
    for (const auto& transfer : data.running) transfer->Fail("no network");
  } else {
    int left = 0;
    if (seconds > 0) curl_multi_poll(data.multi, nullptr, 0, static_cast<int>(seconds * 1000), nullptr);
    curl_multi_perform(data.multi, &left);
  }
  for (const auto& transfer : data.TakeFinished())
    if (transfer->tell) TellSafely(transfer->tell, transfer->response);
}

bool Http::IsBusy(const std::function<bool(int port)>& isHeld) const {
  const auto isAwaited = [&](int port) { return !isHeld || !isHeld(port); };
  const auto isLongAwaited = [&](const auto& sent) { return sent.port >= 0 && isAwaited(sent.port); };
  return std::ranges::any_of(_data->longOnes, isLongAwaited) ||
         std::ranges::any_of(_data->running, [&](const auto& transfer) {
           return transfer->isLocal && !transfer->isAborted &&
                  isAwaited(static_cast<int>(transfer->template Ask<long>(CURLINFO_LOCAL_PORT)));
         });
}

bool Http::IsIdle() const { return _data->longOnes.empty() && _data->running.empty(); }

Reachability Http::GetReachability() const { return _data->pretended.value_or(AskSystem()); }
bool Http::CanReach(const std::string& url) const {
  return GetReachability() != Reachability::None || (!_data->pretended && IsLocalhost(url));
}
void Http::SetReachability(std::optional<Reachability> reachability) { _data->pretended = reachability; }

}  // namespace engine

#include "engine/network/Ftp.hpp"

#include <curl/curl.h>

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/network/Http.hpp"

namespace engine {
namespace {

constexpr long kIdleTimeOut = 10;  // seconds
constexpr size_t kLongest = 64 << 20;

std::string Encode(const Path& path) {
  std::string text;
  for (const Path& part : path) text += (text.empty() ? "" : "/") + PercentEncode(part.string());
  return text;
}

class Transfer {
 public:
  Transfer(const std::string& server, const std::string& user, const std::string& password,
           const Path& path) {
    Set(CURLOPT_URL, ("ftp://" + server + "/" + Encode(path.relative_path())).c_str());
    Set(CURLOPT_PROTOCOLS_STR, "ftp");
    Set(CURLOPT_USERNAME, user.c_str());
    Set(CURLOPT_PASSWORD, password.c_str());
    Set(CURLOPT_FTP_FILEMETHOD, long(CURLFTPMETHOD_NOCWD));
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_CONNECTTIMEOUT, kIdleTimeOut);
    Set(CURLOPT_SERVER_RESPONSE_TIMEOUT, kIdleTimeOut);
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, kIdleTimeOut);
  }
  ~Transfer() { curl_easy_cleanup(_easy); }
  Transfer(const Transfer&) = delete;

  template <class T>
  void Set(CURLoption option, T value) {
    curl_easy_setopt(_easy, option, value);
  }
  /// The error; empty when all went well.
  std::string Run() {
    const CURLcode result = curl_easy_perform(_easy);
    return result == CURLE_OK ? "" : curl_easy_strerror(result);
  }

 private:
  CURL* const _easy = curl_easy_init();
};

size_t Give(char* to, size_t, size_t most, std::string_view* left) {
  const size_t length = std::min(most, left->size());
  std::copy_n(left->data(), length, to);
  left->remove_prefix(length);
  return length;
}

size_t Take(const char* bytes, size_t, size_t length, std::string* text) {
  if (text->size() + length > kLongest) return 0;
  text->append(bytes, length);
  return length;
}

}  // namespace

bool Ftp::Upload(const Path& file, const std::string& server, const std::string& user,
                 const std::string& password, const std::string& initialPath) {
  const auto bytes = files::Read(file);
  std::string error = "there is no " + file.string();
  const Path path = Path(initialPath) / file.filename();
  if (bytes) {
    std::string_view left = *bytes;
    Transfer transfer(server, user, password, path);
    transfer.Set(CURLOPT_UPLOAD, 1L);
    transfer.Set(CURLOPT_INFILESIZE_LARGE, static_cast<curl_off_t>(left.size()));
    transfer.Set(CURLOPT_READFUNCTION, Give);
    transfer.Set(CURLOPT_READDATA, &left);
    error = transfer.Run();
  }
  if (!error.empty()) return LogError("Error uploading file: " + error), false;
  LogInfo(Format("Upload file {0} to server {1} with path {2} successful.", file.string(), server,
                 path.string()));
  return true;
}

std::string Ftp::Download(const std::string& name, const std::string& server, const std::string& user,
                          const std::string& password, const std::string& initialPath) {
  std::string text;
  Transfer transfer(server, user, password, Path(initialPath) / name);
  transfer.Set(CURLOPT_WRITEFUNCTION, Take);
  transfer.Set(CURLOPT_WRITEDATA, &text);
  const std::string error = transfer.Run();
  if (!error.empty()) return LogError("Error downloading file: " + error), "";
  LogInfo("Download successful.");
  return text;
}

}  // namespace engine

#include "engine/base/Checksum.hpp"

#include <openssl/evp.h>

#include <array>

namespace engine {

std::string Checksum(std::string_view bytes) {
  constexpr char kDigits[] = "0123456789abcdef";
  std::array<unsigned char, 32> sum{};
  EVP_Digest(bytes.data(), bytes.size(), sum.data(), nullptr, EVP_sha256(), nullptr);
  std::string text;
  for (const unsigned char byte : sum) text.append({kDigits[byte >> 4], kDigits[byte & 15]});
  return text;
}

}  // namespace engine

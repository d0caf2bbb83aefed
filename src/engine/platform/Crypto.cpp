/*
 * Makes random bytes, digests and hex text, and hashes passwords with scrypt through OpenSSL.
 * HashPassword writes its cost, a fresh salt and the key into one text; IsPassword takes that text
 * apart and repeats the hash with the same cost and salt. A failing library call throws instead of
 * returning an unfilled result.
 */
#include "engine/platform/Crypto.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <stdexcept>

#include "engine/platform/Base64.h"
#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"

namespace engine {

namespace {

constexpr size_t kSaltBytes = 16, kKeyBytes = 32;
// Scrypt needs about 128 * n * r bytes, 16 MiB at the default cost; a cost that would pass this
// limit makes the call fail.
constexpr uint64_t kMostMemory = 256 << 20;

// Stored beside each hash, so that they can grow.
struct Cost {
  uint64_t n = 1 << 14, r = 8, p = 5;
};

std::string Scrypt(std::string_view password, std::string_view salt, Cost cost) {
  std::string key(kKeyBytes, '\0');
  if (!EVP_PBE_scrypt(password.data(), password.size(),
                      reinterpret_cast<const unsigned char*>(salt.data()), salt.size(), cost.n,
                      cost.r, cost.p, kMostMemory, reinterpret_cast<unsigned char*>(key.data()),
                      key.size())) {
    throw std::runtime_error("a password can't be hashed");
  }
  return key;
}

}  // namespace

std::string RandomBytes(size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(count)) != 1) {
    throw std::runtime_error("the system gives no random numbers");
  }
  return bytes;
}

std::string Sha256(std::string_view bytes) {
  std::string digest(32, '\0');
  if (!EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(digest.data()),
                  nullptr, EVP_sha256(), nullptr)) {
    throw std::runtime_error("a text can't be hashed");
  }
  return digest;
}

std::string ToHex(std::string_view bytes) {
  constexpr char kDigits[] = "0123456789abcdef";
  std::string hex;
  // Unsigned, so that bytes from 128 on don't give a negative index; 0xAF gives "af".
  for (unsigned char byte : bytes) hex += {kDigits[byte >> 4], kDigits[byte & 15]};
  return hex;
}

std::string HashPassword(std::string_view password) {
  Cost cost;
  std::string salt = RandomBytes(kSaltBytes);
  // Makes six parts; the Base64 alphabet has no `$`, so IsPassword can split at it.
  return Format("scrypt${}${}${}${}${}", cost.n, cost.r, cost.p, ToBase64(salt),
                ToBase64(Scrypt(password, salt, cost)));
}

bool IsPassword(std::string_view password, std::string_view hash) {
  std::vector<std::string> parts = Split(hash, '$');
  if (parts.size() != 6 || parts[0] != "scrypt") return false;
  auto n = ParseInt64(parts[1]), r = ParseInt64(parts[2]), p = ParseInt64(parts[3]);
  auto salt = FromBase64(parts[4]), key = FromBase64(parts[5]);
  // The key's length must be right before the comparison below reads kKeyBytes from it.
  if (!n || !r || !p || !salt || !key || key->size() != kKeyBytes) return false;
  std::string tried =
      Scrypt(password, *salt,
             {static_cast<uint64_t>(*n), static_cast<uint64_t>(*r), static_cast<uint64_t>(*p)});
  // Takes equally long wherever the first difference lies.
  return CRYPTO_memcmp(tried.data(), key->data(), kKeyBytes) == 0;
}

}  // namespace engine

/*
 * Small checks and helpers for accounts: the form of an email address, network and login state,
 * and nonces for signing in. A nonce is made as random text first, and its SHA-256 hash is derived
 * from that text as hex digits.
 */
#include "online/CloudUtils.h"

#include <algorithm>
#include <stdexcept>

#include "engine/platform/Crypto.h"
#include "online/FirebaseManager.h"
#include "services/ServiceThread.h"

namespace online {

namespace {

constexpr std::string_view kNonceLetters =
    "0123456789ABCDEFGHIJKLMNOPQRSTUVXYZabcdefghijklmnopqrstuvwxyz-._";
static_assert(kNonceLetters.size() == 64);

bool IsLetterOrDigit(char c) {
  // Letters beyond ASCII are allowed in addresses too.
  return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c & 0x80;
}

// Words with single dots between them.
bool AreDottedWords(std::string_view text, std::string_view alsoAllowed) {
  // Begins as if a dot came before, so a leading dot fails like a double one. The test after the
  // loop refuses a trailing dot and, for the same reason, empty text.
  char before = '.';
  for (char c : text) {
    if (c == '.' ? before == '.'
                 : !IsLetterOrDigit(c) && alsoAllowed.find(c) == std::string_view::npos) {
      return false;
    }
    before = c;
  }
  return before != '.';
}

}  // namespace

bool CloudUtils::IsValidEmail(const std::string& email) {
  // Splits at the last @. An earlier one falls into the name, where it isn't allowed, so a@b@c is
  // refused.
  size_t at = email.rfind('@');
  if (at == std::string::npos) return false;
  std::string_view name = std::string_view(email).substr(0, at);
  std::string_view domain = std::string_view(email).substr(at + 1);
  // The domain's word check fails for empty text, so front() and back() are reached only when
  // there is a character.
  return AreDottedWords(name, "!#$%&'*+-/=?^_`{|}~") && AreDottedWords(domain, "-") &&
         domain.front() != '-' && domain.back() != '-';
}

bool CloudUtils::InternetAvailable() {
  return services::HasNetwork();
}

bool CloudUtils::IsUserAdult() {
  return FirebaseManager::IsEnabled();
}

bool CloudUtils::IsUserAlreadyLogged() {
  // The manager's instance is asked for only when Firebase is enabled.
  return IsUserAdult() && FirebaseManager::Instance()->IsLoggedIn();
}

std::string CloudUtils::GenerateRandomString(int length) {
  if (length <= 0) throw std::invalid_argument("Expected nonce to have positive length");
  std::string nonce;
  while (nonce.size() < static_cast<size_t>(length)) {
    for (unsigned char byte : engine::RandomBytes(16)) {
      // Bytes of 64 and above are thrown away rather than wrapped, which makes a letter depend on
      // one byte value only. About a quarter pass, some 4 of 16, so the outer loop usually runs
      // several times. The second condition stops at the exact length.
      if (byte < kNonceLetters.size() && nonce.size() < static_cast<size_t>(length)) {
        nonce += kNonceLetters[byte];
      }
    }
  }
  return nonce;
}

std::string CloudUtils::GenerateSHA256NonceFromRawNonce(const std::string& rawNonce) {
  return engine::ToHex(engine::Sha256(rawNonce));
}

}  // namespace online

#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

// Nobody can guess them. Throws std::runtime_error when the system has none.
std::string RandomBytes(size_t count);

std::string Sha256(std::string_view bytes);
std::string ToHex(std::string_view bytes);

// What to store of a password. Salted, and slow on purpose: a tenth of a second.
std::string HashPassword(std::string_view password);
bool IsPassword(std::string_view password, std::string_view hash);

}  // namespace engine

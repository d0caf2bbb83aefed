#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Type.h"

namespace toolkit {

// A part of the game's code, which is a namespace, whose described classes authored data may name.
struct Assembly {
  std::string name;
  // By the name without namespace; none when there is no such class.
  const engine::TypeInfo* GetType(std::string_view className) const;
};

namespace AppDomainExtensions {

// None for a name without any described class.
std::optional<Assembly> GetAssemblyByName(std::string_view name);

}  // namespace AppDomainExtensions
}  // namespace toolkit

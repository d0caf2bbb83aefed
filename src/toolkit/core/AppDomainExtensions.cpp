/*
 * Finds described types by their full name, "namespace::Class", and takes a namespace to exist
 * when some described type's name starts with it.
 */
#include "toolkit/core/AppDomainExtensions.h"

namespace toolkit {

const engine::TypeInfo* Assembly::GetType(std::string_view className) const {
  std::string fullName = name + "::" + std::string(className);
  for (const engine::TypeInfo* type : engine::types::All()) {
    if (type->fullName == fullName) return type;
  }
  return nullptr;
}

std::optional<Assembly> AppDomainExtensions::GetAssemblyByName(std::string_view name) {
  // The "::" keeps "tool" from matching "toolkit::Bounds".
  std::string prefix = std::string(name) + "::";
  bool exists = std::ranges::any_of(engine::types::All(), [&](const engine::TypeInfo* type) {
    return type->fullName.starts_with(prefix);
  });
  return exists ? std::optional(Assembly{std::string(name)}) : std::nullopt;
}

}  // namespace toolkit

/*
 * Finds a GraphQL operation by file, name and kind, and describes the asset's types to the engine.
 */
#include "online/accounts/GraphqlConfiguration.h"

namespace online {

// The result points into files, so it holds only while that list is unchanged. The first match
// wins; a file without one doesn't end the search.
const GraphqlOperation* GraphqlConfiguration::Find(std::string_view file, std::string_view name,
                                                   GraphqlKind kind) const {
  for (const GraphqlFile& each : files) {
    if (each.name != file) continue;
    for (const GraphqlOperation& operation : each.operations) {
      if (operation.name == name && operation.kind == kind) return &operation;
    }
  }
  return nullptr;
}

ENGINE_ENUM(GraphqlKind, Query, Mutation);
ENGINE_TYPE(GraphqlOperation) {
  ENGINE_FIELDS(name, kind, document);
}
ENGINE_TYPE(GraphqlFile) {
  ENGINE_FIELDS(name, operations);
}
ENGINE_TYPE(GraphqlConfiguration) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(files);
}

}  // namespace online

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

namespace online {

enum class GraphqlKind { Query, Mutation };

struct GraphqlOperation {
  std::string name;
  GraphqlKind kind = GraphqlKind::Query;
  std::string document;
};

struct GraphqlFile {
  std::string name;
  std::vector<GraphqlOperation> operations;
};

// What can be asked of the account service, in its own language.
class GraphqlConfiguration : public engine::DataAsset {
 public:
  // None when there is no such operation.
  const GraphqlOperation* Find(std::string_view file, std::string_view name,
                               GraphqlKind kind) const;

 private:
  ENGINE_DESCRIBED(GraphqlConfiguration);
  std::vector<GraphqlFile> files;
};

}  // namespace online

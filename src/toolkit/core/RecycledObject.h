#pragma once

#include <string>

#include "engine/core/Component.h"

namespace toolkit {

// Marks an object that came from the pool.
class RecycledObject : public engine::Component {
 public:
  // Gives the object back and detaches it. Does nothing when there is no pool, or when the object
  // is in it already.
  void Recycle();

  std::string Type;

 private:
  friend class PoolManager;
  bool _inPool = false;
  int _timesTaken = 0;
};

}  // namespace toolkit

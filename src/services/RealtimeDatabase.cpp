/*
 * Keeps JSON values by path in the cloud folder and tells this game's handlers of them. Listen
 * reads a node and Set writes one, both on the service thread; their answers come back on the main
 * thread to Tell, which invokes the path's event.
 */
#include "services/RealtimeDatabase.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "services/CloudStore.h"
#include "services/ServiceThread.h"

namespace services {

void RealtimeDatabase::Listen(const std::string& path) {
  if (answers == Answers::Never) return;
  if (answers != Answers::Normally) {
    return engine::State<ServiceThread>().Reply(
        [this, path] { Tell(path, {.error = "Permission denied"}); });
  }
  engine::State<ServiceThread>().Do(
      [this, path, folder = engine::Platform::Current().cloudFolder]() -> ServiceThread::Answer {
        CloudStore store(folder);
        // Works run in the order they were asked for, so a Listen after a Set reads the new value.
        auto rows = store.Run("SELECT value FROM nodes WHERE path = ?", {path});
        DatabaseChange change;
        if (!rows.empty()) change.json = rows[0][0];
        return [this, path, change] { Tell(path, change); };
      });
}

// Handlers hear the value only after the commit; when the store throws, the service thread logs it
// and nobody is told.
void RealtimeDatabase::Set(const std::string& path, const std::string& json) {
  engine::State<ServiceThread>().Do(
      [this, path, json,
       folder = engine::Platform::Current().cloudFolder]() -> ServiceThread::Answer {
        CloudStore store(folder);
        store.Run("INSERT OR REPLACE INTO nodes VALUES(?, ?)", {path, json});
        store.Commit();
        return [this, path, json] { Tell(path, {.json = json}); };
      });
}

void RealtimeDatabase::Tell(const std::string& path, DatabaseChange change) {
  // Offline it stays silent.
  if (HasNetwork()) _changed[path].Invoke(change);
}

}  // namespace services

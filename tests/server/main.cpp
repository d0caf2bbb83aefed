// A server to play against:
//   makers_server [--port N] [--database FILE]
// Lines on its input change how it answers; "help" names them.
#include <cstdlib>
#include <iostream>
#include <map>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "server/MakersServer.h"

namespace {

using server::MakersServer;
using server::Trouble;

// There is no order named help: Obey refuses that word like any other it doesn't know, and main
// answers each refusal with this text.
constexpr const char* kHelp =
    "code NAME GEMS|COINS QUANTITY     a new reward code\n"
    "fail PATH status [NUMBER] | cut | slow [SECONDS] | lost | broken | empty\n"
    "heal\n";

// What the game's own cheats need to be called from afar.
std::string Call(const std::string& method, const std::string& parameters) {
  // Both arguments go in as they are, without escaping. The method must hold no quotes, and the
  // parameters are either empty or whole JSON objects separated by commas.
  return R"({"Variables":[],"Methods":[{"classGUID":"9D99A232-12D2-4E5C-B411-698E98A24CE7",)"
         R"("methodGUID":")" +
         method + R"(","parameters":[)" + parameters + "]}]}";
}

void AddExamples(MakersServer& makers) {
  const std::string typed = R"({"type":"System.String","value":"%%1%%"})";
  makers.AddReward("sunflower", "Enjoy!", {{"COINS", 300}});
  makers.AddReward("fullcheeks", "Enjoy!", {{"GEMS", 10}});
  makers.AddCheat("ñjointheherd", Call("BBA2DE0D-49D3-41B4-8624-6407988B71D5", typed), true);
  makers.AddCheat("ñverify", Call("FAAC838E-BC28-468F-9750-78F4275EDF6B", typed), true);
  makers.AddCheat("ñwarmpebble", Call("C6189084-7BD0-4E3C-9FCC-7B7E8B67E6C4", ""));
  makers.AddCheat("ñsnapshot", Call("E0CDC787-6BB0-4C13-9543-D3C2858D0830", typed));
}

// False means the line was not understood and nothing was changed. Words left over after a
// complete order are ignored.
bool Obey(MakersServer& makers, const std::string& line) {
  std::istringstream words(line);
  std::string order;
  words >> order;
  if (order == "heal") {
    makers.Heal();
    return true;
  }
  if (order == "code") {
    std::string code, type;
    int quantity = 0;
    // The kind of reward is checked here, so a misspelt one is refused before a code is made. The
    // quantity must begin with a whole number but may be negative.
    if (!(words >> code >> type >> quantity) || (type != "GEMS" && type != "COINS")) return false;
    makers.AddReward(code, "Enjoy!", {{type, quantity}});
    return true;
  }
  static const std::map<std::string, Trouble::Kind> kKinds = {
      {"status", Trouble::Kind::Status},     {"cut", Trouble::Kind::Cut},
      {"slow", Trouble::Kind::Slow},         {"lost", Trouble::Kind::LostReply},
      {"broken", Trouble::Kind::BrokenJson}, {"empty", Trouble::Kind::EmptyBody}};
  std::string path, kind;
  words >> path >> kind;
  // Any unknown first word ends up here and is refused too. The lookup with contains comes first
  // because at() would throw on a missing kind and end the server.
  if (order != "fail" || !kKinds.contains(kind)) return false;
  Trouble trouble{kKinds.at(kind)};
  double number = 0;
  // One number fills both fields, whatever the kind: "fail /x slow 2.5" sets seconds to 2.5 and
  // status to 2. Without a number both keep their defaults.
  if (words >> number) {
    trouble.status = static_cast<int>(number);
    trouble.seconds = number;
  }
  makers.Fail(path, trouble);
  return true;
}

}  // namespace

int main(int count, char** arguments) try {
  MakersServer::Options options{.port = 8080, .mail = [](auto& address, auto& text) {
                                  std::cout << "Mail to " << address << ": " << text << std::endl;
                                }};
  // Options are read in pairs, so a name without its value fails both tests and ends with the
  // usage line and code 2.
  for (int i = 1; i < count; i += 2) {
    std::string name = arguments[i];
    if (i + 1 < count && name == "--port") {
      // atoi gives 0 for text that is no number, which the range check then refuses.
      options.port = std::atoi(arguments[i + 1]);
      if (options.port < 1 || options.port > 65535) {
        throw std::runtime_error("--port wants a number from 1 to 65535");
      }
    } else if (i + 1 < count && name == "--database") {
      options.database = arguments[i + 1];
    } else {
      std::cerr << "makers_server [--port N] [--database FILE]\n";
      return 2;
    }
  }
  MakersServer makers(options);
  AddExamples(makers);
  std::cout << makers.Url() << std::endl;
  for (std::string line; std::getline(std::cin, line);) {
    if (!line.empty() && !Obey(makers, line)) std::cout << kHelp << std::flush;
  }
  // Without an input it serves until it is ended.
  while (true) std::this_thread::sleep_for(std::chrono::hours(1));
} catch (const std::exception& error) {
  std::cerr << error.what() << "\n";
  return 1;
}

#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/platform/Http.h"
#include "monetisation/codes/RewardResponse.h"

namespace engine {
class Button;
class InputField;
}  // namespace engine

namespace monetisation {

class HttpPasswordRequest;

// A typed text on its way through the services.
struct CodeRequest {
  std::string code;        // in small letters
  std::string parameters;  // of a tester's command, joined by commas
  engine::Ref<HttpPasswordRequest> sender;
  bool wasAnswered = false;  // by the rewards service, which didn't know it
};

// Asks the rewards service what a typed code is worth. What it doesn't know may be a tester's
// command: that goes on to the cheats' server. Minors send nothing. Codes are money: no log may
// name one, nor hold an answer that might.
class HttpPasswordRequest : public engine::Component {
 public:
  static engine::Event<const CodeRequest&, const RewardResponse&>& OnSuccessCheat();
  static engine::Event<const CodeRequest&>& OnFailCheat();

  // "CODE" or "COMMAND parameter, parameter".
  static CodeRequest Split(const std::string& text);
  // "" without a field.
  std::string inputText() const;
  void SetinputText(const std::string& text);

  void OnButtonClick();
  static void RedeemCheat(const std::string& text, HttpPasswordRequest* sender = nullptr);
  static void CallSafeCodeCheat(const CodeRequest& request);
  static void CallTovraCheat(CodeRequest request);

  // This one's request ended, whichever way.
  virtual void OnAnswered() {}

  void OnCreate() override;

 protected:
  engine::Ref<engine::Button> _acceptButton;
  engine::Ref<engine::InputField> _inputField;

 private:
  ENGINE_DESCRIBED(HttpPasswordRequest);
  static void OnSuccess(const engine::HttpReply& reply, CodeRequest request);
  static void OnSuccessNew(const engine::HttpReply& reply, const CodeRequest& request);
  static void Fail(const CodeRequest& request);
};

}  // namespace monetisation

/*
 * Gives static, typed access to the tools that a scene's root refers to. Each getter hands a
 * pointer to one of the root's fields to Tool, which finds the root through Instance and casts the
 * stored component to the wanted type. A component of another type therefore gives null, just as
 * an empty field does. PopUp goes further and searches the scenes when its field gives nothing.
 */
#pragma once

#include "engine/core/GameRun.h"
#include "framework/tools/TovraToolManager.h"

namespace toolkit {
// Declarations are enough for the default template arguments; the cast in Tool needs the full
// class only where a getter is used.
class CameraDrag;
class ParticleController;
class ToolAudioManager;
}  // namespace toolkit
namespace inn {
class NotificationManager;
}
namespace monetisation {
class RateMeManager;
class ShareManager;
class ToolAdsManager;
}  // namespace monetisation
namespace online {
class FirebaseManager;
}
namespace devtools {
class CheatsManager;
}

namespace framework {

class NTimeManager;
class PopupNavigationController;
class TransitionController;

// The way to the framework's tools: `Tovra::PopUp()->...`. Include the tool's own header too. Each
// gives none when the scene has no root, or the root no such tool.
class Tovra : public engine::Component {
 public:
  // The first one in the loaded scenes.
  static Tovra* Instance();

  template <class T = PopupNavigationController>
  static T* PopUp() {
    T* tool = Tool<T>(&Tovra::popUpManager);
    // The chained assignment stores the search result in the root as well, so later calls find it
    // there. Without a root nothing is searched.
    if (!tool && Instance()) Instance()->popUpManager = tool = engine::FindFirst<T>();
    return tool;
  }
  template <class T = toolkit::ToolAudioManager>
  static T* AudioManager() {
    return Tool<T>(&Tovra::audioManager);
  }
  template <class T = monetisation::ToolAdsManager>
  static T* Ads() {
    return Tool<T>(&Tovra::adsManager);
  }
  template <class T = online::FirebaseManager>
  static T* Firebase() {
    return Tool<T>(&Tovra::firebaseManager);
  }
  template <class T = TransitionController>
  static T* Transitions() {
    return Tool<T>(&Tovra::transitionManager);
  }
  template <class T = toolkit::ParticleController>
  static T* ParticleController() {
    return Tool<T>(&Tovra::particleController);
  }
  template <class T = NTimeManager>
  static T* TimeManager() {
    return Tool<T>(&Tovra::timeManager);
  }
  template <class T = inn::NotificationManager>
  static T* Notifications() {
    return Tool<T>(&Tovra::notificationManager);
  }
  template <class T = monetisation::RateMeManager>
  static T* RateMe() {
    return Tool<T>(&Tovra::rateMeManager);
  }
  template <class T = monetisation::ShareManager>
  static T* Share() {
    return Tool<T>(&Tovra::share);
  }
  template <class T = devtools::CheatsManager>
  static T* CheatsManager() {
    return Tool<T>(&Tovra::cheatsManager);
  }
  // Sets itself at its creation.
  template <class T = toolkit::CameraDrag>
  static T* CameraDrag() {
    return Tool<T>(&Tovra::cameraDrag);
  }
  static void SetCameraDrag(engine::Component* drag);

  void OnStart() override;

  engine::Ref<engine::Component> notificationManager, rateMeManager, share;
  // These are held as TovraToolManager because OnStart calls Init on them; the fields held as
  // plain components are not initialised by the root.
  engine::Ref<TovraToolManager> cheatsManager, audioManager, adsManager, popUpManager;
  engine::Ref<engine::Component> firebaseManager, transitionManager, particleController;
  engine::Ref<engine::Component> timeManager, cameraDrag;

 private:
  template <class T, class Base>
  static T* Tool(engine::Ref<Base> Tovra::* tool) {
    Tovra* root = Instance();
    // For Ads() this reads root->adsManager; an empty reference passes through the cast as null.
    return root ? dynamic_cast<T*>((root->*tool).Get()) : nullptr;
  }
};

}  // namespace framework

/*
 * Plays a sign-in service whose accounts lie in the cloud folder, in the tables `accounts` and
 * `providers`. Each request packs its steps into a function for Impl::Ask, which runs it on the
 * service thread within one CloudStore and commits at the end; a Refusal thrown on the way ends it
 * with an error. Back on the main thread Settle applies the outcome to the signed-in user, and
 * then the caller's answer is called. The user is also kept in the preferences, so the next start
 * begins with the same one.
 */
#include "services/SignInService.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "engine/platform/Crypto.h"
#include "engine/platform/Utf8.h"
#include "services/CloudStore.h"
#include "services/DevelopmentToken.h"
#include "services/ServiceThread.h"

namespace services {

namespace {

constexpr const char* kUserKey = "SignedInUser";
constexpr size_t kShortestPassword = 6;

// Ends a request.
struct Refusal {
  SignInError error;
  // Must outlive the throw; the callers pass literals.
  const char* message;
};

[[noreturn]] void Refuse(SignInError error, const char* message) {
  throw Refusal{error, message};
}

// Stored and sought emails both go through this, so " Ann@Mail " and "ann@mail" are one address.
std::string CleanEmail(const std::string& email) {
  return engine::ToLower(engine::Trim(email));
}

// Wants something on both sides of the first @ and no white space: "a@b" passes, while "ab", "@b"
// and "ab@" are refused. Expects an email that CleanEmail has trimmed.
void CheckEmail(const std::string& email) {
  if (email.empty()) Refuse(SignInError::MissingEmail, "An email address must be provided.");
  size_t at = email.find('@');
  if (at == 0 || at == std::string::npos || at + 1 == email.size() ||
      email.find_first_of(" \t\r\n") != std::string::npos) {
    Refuse(SignInError::InvalidEmail, "The email address is badly formatted.");
  }
}

// None when the account is gone.
std::optional<SignedInUser> FindUser(CloudStore& store, const std::string& id) {
  auto accounts = store.Run("SELECT name, email FROM accounts WHERE id = ?", {id});
  if (accounts.empty()) return std::nullopt;
  SignedInUser user{.id = id, .displayName = accounts[0][0], .email = accounts[0][1]};
  // By rowid, so the providers come in the order in which they were added.
  for (auto& row : store.Run(
           "SELECT provider, name, email FROM providers WHERE account = ? ORDER BY rowid", {id})) {
    user.providers.push_back({row[0], row[1], row[2]});
  }
  return user;
}

// For requests that can't go on without an account. While signed out the id is "", which no
// account has, so they end here with UserNotFound.
SignedInUser UserOf(CloudStore& store, const std::string& id) {
  auto user = FindUser(store, id);
  if (!user) Refuse(SignInError::UserNotFound, "There is no such user.");
  return *std::move(user);
}

std::string NewAccount(CloudStore& store, const std::string& name, const std::string& email) {
  // 14 random bytes make an id of 28 hex digits. Until a provider is added the account counts as a
  // guest.
  std::string id = engine::ToHex(engine::RandomBytes(14));
  store.Run("INSERT INTO accounts(id, name, email) VALUES(?, ?, ?)", {id, name, email});
  return id;
}

void AddProvider(CloudStore& store, const std::string& account, const std::string& provider,
                 const std::string& subject, const std::string& name, const std::string& email) {
  // No column names are given, so the values must keep the order of the table's columns.
  store.Run("INSERT INTO providers VALUES(?, ?, ?, ?, ?)",
            {account, provider, subject, name, email});
}

// All checks come before the first write. For this provider the subject is the email itself, by
// which AccountWith finds the account at sign-in.
void SetPassword(CloudStore& store, const std::string& account, const std::string& email,
                 const std::string& password) {
  CheckEmail(email);
  if (password.empty()) Refuse(SignInError::MissingPassword, "A password must be provided.");
  // Counts characters, not bytes: "äöü" takes 6 bytes in UTF-8 but is only 3 long, and is refused.
  if (engine::CodePointCount(password) < kShortestPassword) {
    Refuse(SignInError::WeakPassword, "The password must be 6 characters long or more.");
  }
  AddProvider(store, account, provider::kPassword, email, "", email);
  store.Run("UPDATE accounts SET password = ? WHERE id = ?",
            {engine::HashPassword(password), account});
}

std::string AccountWith(CloudStore& store, const std::string& provider,
                        const std::string& subject) {
  auto found = store.Run("SELECT account FROM providers WHERE provider = ? AND subject = ?",
                         {provider, subject});
  // "" stands for no account; the callers test for it.
  return found.empty() ? "" : found[0][0];
}

bool IsEmailInUse(CloudStore& store, const std::string& email) {
  // Guests all have an empty email, so that never counts as taken. Both places must be searched: a
  // password linked later can have another email than the account's own.
  return !email.empty() && (!AccountWith(store, provider::kPassword, email).empty() ||
                            !store.Run("SELECT id FROM accounts WHERE email = ?", {email}).empty());
}

std::string SignInByPassword(CloudStore& store, const Credential& credential) {
  std::string email = CleanEmail(credential.email);
  CheckEmail(email);
  if (credential.secret.empty()) {
    Refuse(SignInError::MissingPassword, "A password must be provided.");
  }
  std::string account = AccountWith(store, provider::kPassword, email);
  if (account.empty()) Refuse(SignInError::UserNotFound, "There is no user with this email.");
  std::string hash = store.Run("SELECT password FROM accounts WHERE id = ?", {account})[0][0];
  if (!engine::IsPassword(credential.secret, hash)) {
    Refuse(SignInError::WrongPassword, "The password is invalid.");
  }
  return account;
}

DevelopmentToken TokenOf(const Credential& credential) {
  auto token = DevelopmentToken::Read(credential.secret);
  if (!token) Refuse(SignInError::Failure, "The credential can't be read.");
  return *std::move(token);
}

// The games service and its maker know players by the same id, so either leads to the account that
// the other made.
std::string SignInByToken(CloudStore& store, const Credential& credential) {
  DevelopmentToken token = TokenOf(credential);
  std::string email = CleanEmail(token.email);
  // A player seen before with this very provider is done here, and nothing is written.
  std::string account = AccountWith(store, credential.providerId, token.uid);
  if (!account.empty()) return account;
  for (const char* sibling : {provider::kGoogle, provider::kPlayGames}) {
    // Say "g10042" came first by the games service and now comes by its maker: the first lookup
    // finds nothing, the sibling's row gives the account, and a row for the new provider is added
    // below.
    if (account.empty()) account = AccountWith(store, sibling, token.uid);
  }
  if (account.empty()) {
    // Only for an account yet to be made. An email that matches doesn't join the two by itself;
    // the player has to sign in the other way and use Link.
    if (IsEmailInUse(store, email)) {
      Refuse(SignInError::AccountExistsWithDifferentCredentials,
             "An account already exists with the same email address but other credentials.");
    }
    account = NewAccount(store, token.name, email);
  }
  AddProvider(store, account, credential.providerId, token.uid, token.name, email);
  return account;
}

// Every provider but the password's is taken to bring a token.
std::string SignInBy(CloudStore& store, const Credential& credential) {
  return credential.providerId == provider::kPassword ? SignInByPassword(store, credential)
                                                      : SignInByToken(store, credential);
}

}  // namespace

// The state behind the service. Requests under way share it, so it lives until their answers are
// dropped.
struct SignInService::Impl {
  // What a request makes of who is signed in.
  enum class Effect { Enters, Changes, Leaves, Nothing };
  using Work = std::function<std::optional<SignedInUser>(CloudStore&)>;

  SignInService& service;
  // Null while signed out. CurrentUser hands out this same object, so a holder sees later changes
  // to the same user.
  std::shared_ptr<SignedInUser> user;

  explicit Impl(SignInService& s) : service(s) {
    try {
      // The remembered user is taken without asking the store, and without stateChanged. Text that
      // can't be read, or a user without an id, leaves nobody signed in.
      auto stored = engine::json::FromFields<SignedInUser>(
          engine::Platform::Current().preferences.GetText(kUserKey));
      if (stored && !stored->id.empty()) user = std::make_shared<SignedInUser>(*stored);
    } catch (const engine::json::Error&) {
    }
  }

  std::string UserId() const { return user ? user->id : ""; }

  void Remember() const {
    engine::Preferences& stored = engine::Platform::Current().preferences;
    if (user) {
      stored.SetText(kUserKey, engine::json::ToFields(*user));
    } else {
      stored.Delete(kUserKey);
    }
  }

  void Enter(SignedInUser next) {
    // The same user is updated in place and raises no event. For another one a new object is made,
    // so whoever holds the old pointer keeps the former user.
    bool isSame = next.id == UserId();
    if (isSame) {
      *user = std::move(next);
    } else {
      user = std::make_shared<SignedInUser>(std::move(next));
    }
    // Before the event, so that its handlers find the preferences up to date.
    Remember();
    if (!isSame) service.stateChanged.Invoke();
  }

  void Leave() {
    // Signing out twice raises the event once.
    if (!user) return;
    user.reset();
    Remember();
    service.stateChanged.Invoke();
  }

  // Entering applies whoever is signed in by now. The other effects apply only while the asker is
  // still the user: when A asks for a new name and signs out before the answer, UserId() is "" and
  // the late answer doesn't bring A back.
  void Settle(Effect effect, const std::string& asker, std::optional<SignedInUser> next) {
    if (effect == Effect::Enters && next) Enter(*std::move(next));
    if (asker != UserId()) return;
    if (effect == Effect::Changes && next) Enter(*std::move(next));
    if (effect == Effect::Leaves) Leave();
  }

  // The path of every request that goes to the store. `answers` and the network can end it early,
  // but even then the answer waits for a later frame; only Never leaves the caller without one.
  static void Ask(const std::shared_ptr<Impl>& self, Effect effect, Work work, Answer answer) {
    auto& thread = engine::State<ServiceThread>();
    auto fail = [&](SignInResult result) {
      thread.Reply([result, answer] {
        if (answer) answer(result);
      });
    };
    const SignInResult kNoNetwork{.error = SignInError::NetworkRequestFailed,
                                  .message = "A network error has occurred."};
    switch (self->service.answers) {
      case Answers::Never:
        return;
      case Answers::Cancelled:
        return fail({.cancelled = true});
      case Answers::WithFailure:
        return fail({.error = self->service.failure, .message = "The service refused."});
      case Answers::Normally:
        if (!HasNetwork()) return fail(kNoNetwork);
    }
    // Asker and folder are read here on the main thread, since the work must not touch the game's
    // state. The asker is compared again in Settle.
    thread.Do([self, effect, work = std::move(work), answer = std::move(answer), kNoNetwork,
               asker = self->UserId(),
               folder = engine::Platform::Current().cloudFolder]() -> ServiceThread::Answer {
      SignInResult result;
      std::optional<SignedInUser> user;
      try {
        CloudStore store(folder);
        user = work(store);
        // A throw in the work skips this, so a request that was refused halfway commits nothing.
        store.Commit();
      } catch (const Refusal& refusal) {
        // Refusal isn't derived from std::exception, so it needs a catch of its own.
        result = {.error = refusal.error, .message = refusal.message};
      } catch (const std::runtime_error& e) {
        result = {.error = SignInError::Failure, .message = e.what()};
      }
      return [self, effect, answer, kNoNetwork, asker, result, user] {
        // An answer that was cut off is as good as none.
        SignInResult heard = HasNetwork() ? result : kNoNetwork;
        // Settled before the answer is called, so the caller already finds the new user in
        // CurrentUser.
        if (heard.Succeeded()) self->Settle(effect, asker, user);
        if (answer) answer(heard);
      };
    });
  }
};

SignInService::SignInService() : _impl(std::make_shared<Impl>(*this)) {}
SignInService::~SignInService() = default;

std::shared_ptr<const SignedInUser> SignInService::CurrentUser() const {
  return _impl->user;
}

void SignInService::CreateUser(const std::string& email, const std::string& password,
                               Answer answer) {
  auto create = [email = CleanEmail(email), password](CloudStore& store) {
    CheckEmail(email);
    if (IsEmailInUse(store, email)) {
      Refuse(SignInError::EmailAlreadyInUse, "The email address is already in use.");
    }
    std::string account = NewAccount(store, "", email);
    // A weak password is refused only here, after the account's row was written; the throw then
    // keeps Ask from committing that row.
    SetPassword(store, account, email, password);
    return FindUser(store, account);
  };
  Impl::Ask(_impl, Impl::Effect::Enters, create, std::move(answer));
}

void SignInService::SignIn(const Credential& credential, Answer answer) {
  auto signIn = [credential](CloudStore& store) {
    // Read anew after the sign-in, so the user includes a provider that was just added.
    return FindUser(store, SignInBy(store, credential));
  };
  Impl::Ask(_impl, Impl::Effect::Enters, signIn, std::move(answer));
}

void SignInService::SignInAnonymously(Answer answer) {
  // A guest stays the same guest.
  auto signIn = [id = _impl->UserId()](CloudStore& store) {
    auto user = FindUser(store, id);
    // Only a user without providers is a guest. With nobody signed in, or with a user who has a
    // provider, a new guest account is made.
    if (user && user->providers.empty()) return user;
    return FindUser(store, NewAccount(store, "", ""));
  };
  Impl::Ask(_impl, Impl::Effect::Enters, signIn, std::move(answer));
}

// Needs no store and no network: it takes effect before the call returns, handlers of stateChanged
// included.
void SignInService::SignOut() {
  _impl->Leave();
}

void SignInService::Link(const Credential& credential, Answer answer) {
  auto link = [id = _impl->UserId(), credential](CloudStore& store) {
    SignedInUser user = UserOf(store, id);
    const std::string& provider = credential.providerId;
    // One of each provider per user; a second password or a second token of the same kind is
    // refused.
    if (std::ranges::count(user.providers, provider, &ProviderRecord::providerId)) {
      Refuse(SignInError::ProviderAlreadyLinked, "The user has been linked to this provider.");
    }
    bool isPassword = provider == provider::kPassword;
    // A password credential has no token to read, so an empty one fills its place. Its email then
    // serves as the subject too.
    DevelopmentToken token = isPassword ? DevelopmentToken() : TokenOf(credential);
    std::string email = CleanEmail(isPassword ? credential.email : token.email);
    std::string subject = isPassword ? email : token.uid;
    // The user's own email may come again: an account with a@b can add a password for a@b. Any
    // other email must be free, and the subject must belong to nobody yet.
    if (!AccountWith(store, provider, subject).empty() ||
        (email != user.email && IsEmailInUse(store, email))) {
      Refuse(SignInError::EmailAlreadyInUse, "The credential belongs to another account.");
    }
    if (isPassword) {
      SetPassword(store, id, email, credential.secret);
    } else {
      AddProvider(store, id, provider, subject, token.name, email);
    }
    // A guest gets its first email here. Later links leave it alone: after a token with a@b, a
    // password for c@d keeps a@b as the account's email.
    if (user.email.empty()) {
      store.Run("UPDATE accounts SET email = ? WHERE id = ?", {email, id});
    }
    return FindUser(store, id);
  };
  Impl::Ask(_impl, Impl::Effect::Changes, link, std::move(answer));
}

void SignInService::Unlink(const std::string& providerId, Answer answer) {
  auto unlink = [id = _impl->UserId(), providerId](CloudStore& store) {
    // Called only for its refusal when the account is gone.
    UserOf(store, id);
    // RETURNING gives a row for what was deleted, so an empty result means that there was nothing
    // to unlink.
    if (store
            .Run("DELETE FROM providers WHERE account = ? AND provider = ? RETURNING provider",
                 {id, providerId})
            .empty()) {
      Refuse(SignInError::Failure, "The user was not linked to this provider.");
    }
    if (providerId == provider::kPassword) {
      // The hash goes along with the provider's row. A user who loses the last provider counts as
      // a guest again for SignInAnonymously.
      store.Run("UPDATE accounts SET password = '' WHERE id = ?", {id});
    }
    return FindUser(store, id);
  };
  Impl::Ask(_impl, Impl::Effect::Changes, unlink, std::move(answer));
}

void SignInService::ReAuthenticate(const Credential& credential, Answer answer) {
  auto check = [id = _impl->UserId(), credential](CloudStore& store) {
    // A token is only looked up here. SignInByToken would add a provider or even an account for an
    // unknown one.
    std::string account = credential.providerId == provider::kPassword
                              ? SignInByPassword(store, credential)
                              : AccountWith(store, credential.providerId, TokenOf(credential).uid);
    // The credential may be valid and still lead to another account; that doesn't switch users but
    // is refused.
    if (account != id) Refuse(SignInError::UserNotFound, "The credential is another user's.");
    return FindUser(store, id);
  };
  Impl::Ask(_impl, Impl::Effect::Changes, check, std::move(answer));
}

void SignInService::SetDisplayName(const std::string& name, Answer answer) {
  auto rename = [id = _impl->UserId(), name](CloudStore& store) {
    store.Run("UPDATE accounts SET name = ? WHERE id = ?", {name, id});
    // An update of a missing account changes no row and raises no error, so reading the user
    // afterwards is what notices it.
    return UserOf(store, id);
  };
  Impl::Ask(_impl, Impl::Effect::Changes, rename, std::move(answer));
}

void SignInService::DeleteUser(Answer answer) {
  // The type is written out because nullopt alone wouldn't become an optional user. Settle needs
  // no user to sign out the asker.
  auto remove = [id = _impl->UserId()](CloudStore& store) -> std::optional<SignedInUser> {
    UserOf(store, id);
    store.Run("DELETE FROM accounts WHERE id = ?", {id});
    return std::nullopt;
  };
  Impl::Ask(_impl, Impl::Effect::Leaves, remove, std::move(answer));
}

void SignInService::GetToken(TokenAnswer answer) {
  // Carries the token from the work to the answer, as the work's own return value is the user. The
  // two don't touch it at once: the answer runs after the work has ended.
  auto token = std::make_shared<std::string>();
  auto issue = [id = _impl->UserId(), token](CloudStore& store) {
    SignedInUser user = UserOf(store, id);
    *token = DevelopmentToken{user.id, user.email, user.displayName}.ToText();
    return user;
  };
  auto tell = [impl = _impl, id = _impl->UserId(), token, answer](const SignInResult& result) {
    // A failed request skips Settle, so a user whose account is gone is signed out here, unless
    // someone else has signed in since.
    if (result.error == SignInError::UserNotFound && id == impl->UserId()) impl->Leave();
    // `answer` is called without a test, so it must not be empty.
    answer(result, result.Succeeded() ? *token : "");
  };
  Impl::Ask(_impl, Impl::Effect::Changes, issue, tell);
}

// Sends no mail: on success the cleaned address is added to `mailedTo`. The work only checks that
// the email has a password account, and Effect::Nothing leaves the signed-in user as it is.
void SignInService::SendPasswordReset(const std::string& email, Answer answer) {
  auto check = [email = CleanEmail(email)](CloudStore& store) -> std::optional<SignedInUser> {
    CheckEmail(email);
    if (AccountWith(store, provider::kPassword, email).empty()) {
      Refuse(SignInError::UserNotFound, "There is no user with this email.");
    }
    return std::nullopt;
  };
  auto tell = [this, email, answer](const SignInResult& result) {
    // Done in the answer and not in the work, so the list is touched on the main thread only.
    if (result.Succeeded()) mailedTo.push_back(email);
    if (answer) answer(result);
  };
  Impl::Ask(_impl, Impl::Effect::Nothing, check, tell);
}

ENGINE_TYPE(ProviderRecord) {
  ENGINE_FIELDS(providerId, displayName, email);
}
ENGINE_TYPE(SignedInUser) {
  ENGINE_FIELDS(id, displayName, email, providers);
}
ENGINE_ENUM(SignInError, None, Failure, AccountExistsWithDifferentCredentials, EmailAlreadyInUse,
            RequiresRecentLogin, InvalidEmail, WrongPassword, UserNotFound, ProviderAlreadyLinked,
            NetworkRequestFailed, WeakPassword, MissingEmail, MissingPassword, Cancelled);

}  // namespace services

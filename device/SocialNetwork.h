#pragma once

#include "device/Replaceable.h"
#include "engine/files/Json.h"
#include "engine/net/HttpClient.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace device
{

/// The social network that players sign in to, with dialogs of its own. Answers come on any thread.
/// This one is not available: it never starts, and every request fails.
class SocialNetwork : public Replaceable<SocialNetwork>
{
public:
    using Texts = std::vector<std::string>;

    /// What came back, a JSON text; none when nothing did.
    using Reply = std::optional<std::string>;
    using Answer = std::function<void(const Reply& reply)>;

    /// Something to show on a player's page.
    struct Post
    {
        std::string userId; ///< whose page
        std::string link;
        std::string title;
        std::string text;
        std::string picture; ///< its address; may be empty
    };

    /// What players ask of their friends.
    struct Appeal
    {
        std::string message;
        std::string title;
        std::string data; ///< for the game that the friends will open
        Texts to;         ///< ids of users; empty to have the player choose
        Texts excluded;
        int mostRecipients = 0; ///< 0 for any number
    };

    virtual ~SocialNetwork() = default;

    // --- What it may do with what it learns; also before the start

    virtual void SetDataUseLimited(bool /*isLimited*/) {}
    virtual void SetAdvertiserTracking(bool /*isOn*/) {}

    // --- The player

    /// @param finished comes in either case; `IsStarted` says how it went
    virtual void Start(const std::string& /*appId*/, const std::string& /*locale*/,
                       std::function<void()> finished)
    {
        finished();
    }
    virtual bool IsStarted() const { return false; }

    /// @param answer brings nothing when the player refused
    virtual void LogIn(const Texts& /*permissions*/, Answer answer) { answer({}); }
    virtual void LogOut() {}
    virtual bool IsLoggedIn() const { return false; }
    virtual std::string UserId() const { return {}; }
    virtual std::string AccessToken() const { return {}; }

    // --- Dialogs and requests

    virtual void Share(const Post& /*post*/, Answer answer) { answer({}); }
    virtual void Send(const Appeal& /*appeal*/, Answer answer) { answer({}); }
    virtual void CallGraph(const std::string& /*path*/, bool /*isPost*/,
                           const engine::HttpFields& /*form*/, Answer answer)
    {
        answer({});
    }

    /// Asks for the link through which the game was opened; empty when it was none.
    virtual void GetAppLink(std::function<void(const std::string& url)> answer) { answer(""); }

    // --- Reports

    /// @param value to be summed up over all events of this name
    virtual void LogEvent(const std::string& /*name*/, const engine::JsonValue& /*parameters*/,
                          std::optional<double> /*value*/)
    {
    }
    virtual void LogPurchase(double /*value*/, const std::string& /*currency*/) {}

    virtual std::string Version() const { return {}; }
};

} // namespace device

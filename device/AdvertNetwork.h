#pragma once

#include <functional>
#include <memory>
#include <string>

namespace device
{

enum class AdvertKind
{
    Interstitial,
    Video, ///< with a reward
    Banner,
};

/// What a network has to say about its adverts.
enum class AdvertReport
{
    Loaded,
    LoadFailed, ///< or what was loaded is there no more
    Opened,
    ShowFailed,
    Clicked,
    Rewarded, ///< the player has earned the reward of a video
    Ended,    ///< a video has stopped playing, whether it was watched or not
    Closed,
};

/// A strip at an edge of the screen.
struct BannerShape
{
    enum class Edge
    {
        Top,
        Bottom,
    };
    enum class Side
    {
        Left,
        Centre,
        Right,
    };

    Edge edge = Edge::Bottom;
    Side side = Side::Centre;
    int width = 0; ///< in the network's own points; 0 for what suits the screen
    int height = 0;
};

/// A network that brings adverts, which cover the game's screen. This one is not available: it
/// never has an advert and never reports.
class AdvertNetwork
{
public:
    /// @param detail what went wrong, or the name of a reward
    using Listener =
        std::function<void(AdvertKind kind, AdvertReport report, const std::string& detail)>;

    struct Settings
    {
        std::string key;         ///< by which the network knows the application
        bool hasConsent = false; ///< as `SetConsent`
        bool isDebug = false;    ///< tells more in the log, or shows adverts for testers
        float refreshTime = 0;   ///< s between two contents of a banner; 0 for the network's own
    };

    virtual ~AdvertNetwork() = default;

    /// Once, before everything else.
    /// @param listener may be called on any thread, and inside any call of the network
    virtual void Start(const Settings& /*settings*/, Listener /*listener*/) {}

    /// The player has changed their mind on whether advertisers may know them.
    virtual void SetConsent(bool /*hasConsent*/) {}

    virtual void Load(AdvertKind /*kind*/) {}
    virtual bool IsReady(AdvertKind /*kind*/) { return false; }

    /// @param placement a place for adverts that the network's own settings know; may be empty
    virtual void Show(AdvertKind /*kind*/, const std::string& /*placement*/) {}

    /// Loads a banner and shows it as soon as it is there.
    virtual void CreateBanner(const BannerShape& /*shape*/) {}
    virtual void HideBanner() {} ///< until `Show`
    virtual void DestroyBanner() {}

    /// The network of this name. Until `Add` brings one, it is not available.
    static AdvertNetwork& Named(const std::string& name);
    static void Add(const std::string& name, std::shared_ptr<AdvertNetwork> network);
};

} // namespace device

#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Vector.h"
#include "game/ui/commands/ButtonCommand.h"
#include "game/ui/visibility/ShowElement.h"

#include <cstdint>
#include <string>

enum class PrefNamesInt : std::int32_t;
enum class RemoteParamName : std::int32_t;

namespace PluginAgents
{

/// Lets players tell others about the game, and thanks them with coins: once for each way, if the
/// publisher gives any.
class SocialAgent final : public engine::Referable
{
public:
    /// Begins to listen, once.
    static void Init();

    /// Opens the panel beside a button.
    static void OpenSharePanel(const engine::Vector3& buttonPosition);

    /// Opens the game's page in the store.
    static void RateThisApp();

    /// Open the publisher's page. Whoever stays there for a while is taken to like it.
    static void LikeFacebook();
    static void FollowTwitter();

    static bool IsFacebookLiked();
    static bool IsTwitterFollowed();
    static bool IsFacebookBribeEnabled(); ///< there are coins for it
    static bool IsTwitterBribeEnabled();

    static inline engine::Event<> OpeningSharePanel;
    static inline engine::Event<> OpeningRateThisApp;
    static inline engine::Event<> FacebookLiked;
    static inline engine::Event<> TwitterFollowed;

private:
    /// What the player was sent away for.
    enum class Errand
    {
        None,
        Like,
        Follow
    };

    static SocialAgent& Instance();

    void Start(Errand newErrand, std::string appAddress, std::string pageAddress);

    /// Tries the network's own application first; without one the page opens in the browser.
    engine::Routine OpenPage(std::string appAddress, std::string pageAddress);
    void HandleApplicationPause(bool isPaused);
    void HandleRated();

    /// False when there is nothing to give, or when it was given before.
    static bool Reward(RemoteParamName coins, PrefNamesInt done);

    bool isSubscribed = false;
    Errand errand = Errand::None;
    double startTime = 0.0; ///< on the wall clock
    bool leftApp = false;
    engine::RoutineHandle opening;
};

class FacebookLikeCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<FacebookLikeCommand>& type);

    void HandlePressed(Button& pressed) override;
};

class TwitterFollowCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<TwitterFollowCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// Shown or hidden once there are no coins to get for it any more.
class ShowElementWithFacebookLiked final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithFacebookLiked>& type);

    void OnCreate() override;

    bool stateWithFacebookLiked = false;

private:
    bool IsShown() override;
};

class ShowElementWithTwitterFollowed final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithTwitterFollowed>& type);

    void OnCreate() override;

    bool stateWithTwitterFollowed = false;

private:
    bool IsShown() override;
};

} // namespace PluginAgents

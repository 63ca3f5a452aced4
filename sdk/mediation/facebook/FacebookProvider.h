#pragma once

#include "device/SocialNetwork.h"
#include "sdk/core/providers/IProvider.h"
#include "sdk/core/providers/ServiceProviders.h"

#include <deque>
#include <optional>
#include <string>
#include <vector>

/// Signs players in to the social network and opens its dialogs, one at a time. A dialog first
/// starts the network and signs the player in, where that is missing, and always ends with its
/// completed or its fail event. It has no tag: only the core reaches it.
class FacebookProvider final : public IProvider, public IFacebookProvider, public IConsent
{
public:
    static void Describe(engine::TypeBuilder<FacebookProvider>& type);

    // --- Start, player and reports (FacebookProvider.cpp)

    /// @param ids the application's id; without one the network never starts
    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;
    void SetConsent(bool hasConsent) override { consent = hasConsent; }
    void ChangeConsent(bool hasConsent) override;
    void SetAdvertiserTracking(bool isOn) override;
    void OnApplicationPause(bool isPaused) override;

    bool IsFacebookInitialized() override;
    bool IsFacebookLoggedIn() override;
    std::string FacebookUserId() override;
    std::string FacebookAccessToken() override;

    void FacebookLogin() override;
    void FacebookLogin(Texts permissions) override;
    void FacebookLogout() override;
    void GetFBUserName() override;
    void GetFBLoginInfo(); ///< brings `FacebookLoginCompletedEvent`
    const PMFacebookInfo& FBInfo() const { return fbInfo; }

    void FacebookLogEvent(Text eventName, const TextDictionary& parameters) override;
    static void FacebookLogEvent(Text eventName, const TextDictionary& parameters,
                                 std::optional<double> valueToSum);
    void FacebookLogValue(double value, Text currency) override;
    static void LogLevelEvent(int level);
    static void LogCompletedTutorialEvent(Text contentId, bool success);
    static void LogSpentCreditsEvent(Text contentId, Text contentType, double totalValue);

    void GetAppLink(std::function<void(const std::string& url)> answer) override;

    // --- Dialogs and requests (FacebookProviderActions.cpp)

    void FacebookShare(Text subject, Text link, Text picture, Text message) override;

    /// The same with a picture that the publisher's server takes in first.
    void FacebookShareWithTexture(Text subject, Text link, const engine::Texture& picture,
                                  Text message);

    /// @param users ids; empty to have the player choose. They are asked in groups of 50.
    void FacebookInvite(Text subject, Text message, Text link, Texts users) override;

    /// Who was not asked yet, also after an invitation that broke off.
    const std::vector<std::string>& UsersToInvite() const { return usersToInvite; }

    void FacebookAppRequest(Text message, Texts to, Text data, Text title, Texts excludeIds,
                            int maxRecipients, const FacebookAnswer& answer) override;
    void FacebookGraphRequest(
        Text path, HTTPMethod method, const FacebookAnswer& answer,
        const engine::Dictionary<std::string, engine::Value>& parameters) override;

private:
    using Reply = device::SocialNetwork::Reply;

    /// What the player is doing with the network.
    enum class FacebookAction
    {
        waiting, ///< nothing
        login,
        share,
        share_with_texture,
        invite,
        app_request,
    };

    struct GraphRequest
    {
        std::string path;
        HTTPMethod method;
        engine::HttpFields form;
        FacebookAnswer answer;
    };

    void StartClient();
    void OnClientStarted();
    engine::Routine ReportReady();
    void OnLogin(const Reply& reply);
    void OnUserName(const Reply& reply);
    void OnLoginInfo(const Reply& reply);

    /// False, with the fail event, while another one runs.
    bool BeginAction(FacebookAction action);

    /// Takes the next step of the action: starts the network, signs the player in, opens the
    /// dialog.
    void ContinueAction();
    void EndAction(const engine::Event<>& outcome);
    void FailAction();
    const engine::Event<>& FailEventOf(FacebookAction action) const;

    void OpenShareDialog();
    engine::Routine UploadPicture();
    void OnShared(const Reply& reply);
    void InviteNextUsers();
    void OnInvited(const Reply& reply);
    void OnAppRequestSent(const Reply& reply);

    void RunGraphRequests();
    void OnGraphAnswer(const Reply& reply);

    bool consent = false;
    std::string facebookAppid;
    bool isClientStarting = false;

    FacebookAction actualAction = FacebookAction::waiting;
    std::vector<std::string> userPermissions; ///< to ask for with the next login
    engine::Value fbResult;                   ///< of the last login; null before
    PMFacebookInfo fbInfo;

    // --- What the action is about
    device::SocialNetwork::Post post;
    std::string jpeg; ///< the picture to upload
    device::SocialNetwork::Appeal appeal;
    std::vector<std::string> usersToInvite;
    FacebookAnswer appRequestHandler;

    std::deque<GraphRequest> graphRequestQueue;
    bool whileGraphRequestProgress = false; ///< the first one waits for its answer
};

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/android/AndroidPluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/core/providers/ServiceProviders.h"

using namespace engine;

void AndroidPluginManager::InitUtilityProviders()
{
    StartProvider("PellorAdsProvider", "PellorAdsProvider", {"QV"});

    const Ref<IProvider> social = StartProvider("FacebookProvider", "FacebookProvider", {},
                                                {*localParameters.Find("Facebook_appId")});
    facebook = dynamic_cast<IFacebookProvider*>(social.Get());
    if (facebook != nullptr)
    {
        ConnectFacebook(*facebook);
    }
    const Ref<IProvider> games =
        StartProvider("GameCenterProivider", "AndroidGameCenterProvider", {});
    gameCenter = dynamic_cast<IGameCenterProvider*>(games.Get());
    if (gameCenter != nullptr)
    {
        ConnectGameCenter(*gameCenter);
    }
    sharing = dynamic_cast<ISharingProvider*>(
        StartProvider("Sharing", "AndroidSharingProvider", {}).Get());

    StartProvider("EmptyAdProvider", "EmptyAdProvider", {"Empty", "empty", "EMPTY"});
}

void AndroidPluginManager::InitAdProviders()
{
    if (providers->IsFree("MG"))
    {
        StartProvider("MoreGamesProvider", "QVMoreGamesProvider", {"MG"});
    }
}

void AndroidPluginManager::ConnectFacebook(IFacebookProvider& provider)
{
    using Self = AndroidPluginManager;
    provider.FacebookIsInitializedEvent.Add(this, &Self::OnFacebookIsInitialized);
    provider.FacebookIsInitializedEvent.Add(this, &Self::AskForDeepLink);
    provider.FacebookInviteFailEvent.Add(this, &Self::OnFacebookInviteFail);
    provider.FacebookInviteCompletedEvent.Add(this, &Self::OnFacebookInviteCompleted);
    provider.FacebookLoginCompletedEvent.Add(this, &Self::OnFacebookLoginCompleted);
    provider.FacebookLoginCompletedWithResultEvent.Add(this,
                                                       &Self::OnFacebookLoginCompletedWithResult);
    provider.FacebookLoginFailEvent.Add(this, &Self::OnFacebookLoginFail);
    provider.FacebookUserNameDownloadedEvent.Add(this, &Self::OnFacebookUserNameDownloaded);
    provider.FacebookLogoutEvent.Add(this, &Self::OnFacebookLogout);
    provider.FacebookShareCompletedEvent.Add(this, &Self::OnFacebookShareCompleted);
    provider.FacebookShareFailEvent.Add(this, &Self::OnFacebookShareFail);
    provider.FacebookAppRequestCompletedEvent.Add(this, &Self::OnFacebookAppRequestCompleted);
    provider.FacebookAppRequestFailEvent.Add(this, &Self::OnFacebookAppRequestFail);
}

void AndroidPluginManager::ConnectGameCenter(IGameCenterProvider& provider)
{
    using Self = AndroidPluginManager;
    provider.LoginInGCSuccessfullEvent.Add(this, &Self::OnLoginInGCSuccessfull);
    provider.LoginInGCFailEvent.Add(this, &Self::OnLoginInGCFail);
    provider.SignOutEvent.Add(this, &Self::OnLoggedOutGC);
    provider.GetWorldRankFailEvent.Add(this, &Self::OnGetWorldRankFail);
    provider.GetWorldRankSucesfullEvent.Add(this, &Self::OnGetWorldRankSucesfull);
    provider.GetWorldRankWithLeaderboardKeyEvent.Add(this, &Self::OnGetWorldRankSucesfull);
    provider.GetBestRankFailEvent.Add(this, &Self::OnGetBestRankFail);
    provider.GetBestRankSuccessEvent.Add(this, &Self::OnGetBestRankSuccess);
    provider.GetBestRankWithLeaderboardEvent.Add(this, &Self::OnGetBestRankSuccess);
    provider.CheckCloudSuccessEvent.Add(this, &Self::OnCheckCloudSuccess);
    provider.CheckCloudFailEvent.Add(this, &Self::OnCheckCloudFail);
    provider.LoadCloudSuccessEvent.Add(this, &Self::OnLoadCloudSuccess);
    provider.LoadCloudFailEvent.Add(this, &Self::OnLoadCloudFail);
    provider.SaveCloudSuccessEvent.Add(this, &Self::OnSaveCloudSuccess);
    provider.SaveCloudFailEvent.Add(this, &Self::OnSaveCloudFail);
    provider.DeleteCloudSuccessEvent.Add(this, &Self::OnDeleteCloudSuccess);
    provider.DeleteCloudFailEvent.Add(this, &Self::OnDeleteCloudFail);
    provider.SelectCloudSuccessEvent.Add(this, &Self::OnSelectCloudSuccess);
    provider.SelectCloudFailEvent.Add(this, &Self::OnSelectCloudFail);
}

void AndroidPluginManager::AskForDeepLink()
{
    facebook->GetAppLink([self = Ref<AndroidPluginManager>(this)](Text url) {
        if (self != nullptr)
        {
            self->FacebookDeepLinkCallback(url);
        }
    });
}

void AndroidPluginManager::FacebookDeepLinkCallback(Text url)
{
    if (url.empty())
    {
        ZQLogger::Info("FacebookDeepLinkCallback NO RESPONSE");
        return;
    }
    constexpr std::string_view dataMark = "app_data=";
    if (const std::size_t mark = url.find(dataMark); mark != std::string::npos)
    {
        const std::size_t start = mark + dataMark.size();
        ZQLogger::Info("FacebookDeepLinkCallback APP_DATA=",
                       url.substr(start, url.find('&', start) - start));
    }
    ZQLogger::Info("FacebookDeepLinkCallback: ", url);
    OnFacebookDeepLinking(url);
}

// --- Adverts

AdEntry AndroidPluginManager::CheckAlternativeAdVersion(const AdEntry& ad)
{
    std::vector<std::string> tags;
    for (const std::string& tag : ad->Alternative())
    {
        if (providers->ContainsKey(tag))
        {
            tags.push_back(tag);
        }
    }
    const int count = static_cast<int>(tags.size());
    ZQLogger::Info("{PM} CheckAlternativeAdVersion alternatives count=", count);
    const int choice = World::Current().Outside().random->IntUpTo(0, count);
    return choice == count ? ad : std::make_shared<Ad>(tags[static_cast<std::size_t>(choice)]);
}

Ref<IProvider> AndroidPluginManager::TryShowAd(const AdEntry& original)
{
    const AdEntry ad = CheckAlternativeAdVersion(original);
    ZQLogger::Info("{PM} TryShowAd name -> ", original->Name(), ", shown by ", ad->Name());
    HideBannerIfShowed();
    const Ref<IProvider> provider = providers->Item(ad->Name());
    auto* adverts = dynamic_cast<IAdsProvider*>(provider.Get());
    if (adverts == nullptr || !provider->IsProviderEnable)
    {
        ZQLogger::Info("{PM} ", ad->Name(), " provider is disable");
        return nullptr;
    }
    auto* byLocation = dynamic_cast<ILocationAdsProvider*>(provider.Get());
    auto* byShare = dynamic_cast<IPercentageAds*>(provider.Get());
    const bool suitsLocation =
        ad->Percentage() <= 0 || World::Current().Outside().random->Fraction() <= ad->Percentage();
    const bool isShown = (byLocation != nullptr && !ad->Location().empty() && suitsLocation &&
                          byLocation->ShowAdWithLocation(ad->Location())) ||
                         (byShare != nullptr && ad->Percentage() > 0 &&
                          byShare->ShowPercentageAd(ad->Percentage())) ||
                         (ad->AlwaysMoreGames() ? adverts->ShowMoreGames(ad->Variant())
                                                : adverts->ShowAd(ad->Variant()));
    if (isShown)
    {
        ad->AdShowed();
    }
    return isShown ? provider : nullptr;
}

Ref<IProvider> AndroidPluginManager::TryShowMoreGames(const AdEntry& ad)
{
    ZQLogger::Info("{PM} TryShowMoreGames(", ad->Name(), ")");
    HideBannerIfShowed();
    const Ref<IProvider> provider = providers->Item(ad->Name());
    auto* adverts = dynamic_cast<IAdsProvider*>(provider.Get());
    if (adverts == nullptr || !provider->IsProviderEnable)
    {
        ZQLogger::Info("{PM} ", ad->Name(), " provider is disable");
        return nullptr;
    }
    auto* byLocation = dynamic_cast<ILocationAdsProvider*>(provider.Get());
    const bool isShown = (byLocation != nullptr && !ad->Location().empty() &&
                          byLocation->ShowMoreGamesWithLocation(ad->Location())) ||
                         adverts->ShowMoreGames(ad->Variant());
    if (isShown)
    {
        ad->AdShowed();
    }
    return isShown ? provider : nullptr;
}

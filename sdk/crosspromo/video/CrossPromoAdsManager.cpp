#include "sdk/crosspromo/video/CrossPromoAdsManager.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"

void CrossPromoInterstitialVideoAdsManager::Describe(
    engine::TypeBuilder<CrossPromoInterstitialVideoAdsManager>& type)
{
    type.Method("InterstitialVideoClicked",
                &CrossPromoInterstitialVideoAdsManager::InterstitialVideoClicked)
        .Method("InterstitialVideoSuccess",
                &CrossPromoInterstitialVideoAdsManager::InterstitialVideoSuccess)
        .Method("InterstitialVideoClose",
                &CrossPromoInterstitialVideoAdsManager::InterstitialVideoClose)
        .Method("InterstitialVideoFail",
                &CrossPromoInterstitialVideoAdsManager::InterstitialVideoFail)
        .Method("InterstitialVideoCanceled",
                &CrossPromoInterstitialVideoAdsManager::InterstitialVideoCanceled);
}

void CrossPromoInterstitialVideoAdsManager::InterstitialVideoClicked(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Interstitial Video Click");
    CrossPromoAdsManagerInterstitialVideoClickEvent();
}

void CrossPromoInterstitialVideoAdsManager::InterstitialVideoSuccess(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Interstitial Video Success");
    CrossPromoAdsManagerInterstitialVideoSuccessEvent();
}

void CrossPromoInterstitialVideoAdsManager::InterstitialVideoClose(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Interstitial Video Close");
    CrossPromoAdsManagerInterstitialVideoCloseEvent();
}

void CrossPromoInterstitialVideoAdsManager::InterstitialVideoFail(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Interstitial Video Fail");
    CrossPromoAdsManagerInterstitialVideoFailEvent();
}

void CrossPromoInterstitialVideoAdsManager::InterstitialVideoCanceled(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Interstitial Video Canceled");
    CrossPromoAdsManagerInterstitialVideoCanceledEvent();
}

void CrossPromoAdsManager::Describe(engine::TypeBuilder<CrossPromoAdsManager>& type)
{
    type.Base<CrossPromoInterstitialVideoAdsManager>()
        .Method("VideoClicked", &CrossPromoAdsManager::VideoClicked)
        .Method("VideoSuccess", &CrossPromoAdsManager::VideoSuccess)
        .Method("VideoClose", &CrossPromoAdsManager::VideoClose)
        .Method("VideoFail", &CrossPromoAdsManager::VideoFail)
        .Method("VideoCanceled", &CrossPromoAdsManager::VideoCanceled);
}

void CrossPromoAdsManager::VideoClicked(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Video Click");
    CrossPromoAdsManagerVideoClickEvent();
}

void CrossPromoAdsManager::VideoSuccess(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Video Success");
    CrossPromoAdsManagerVideoSuccessEvent();
}

void CrossPromoAdsManager::VideoClose(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Video Close");
    CrossPromoAdsManagerVideoCloseEvent();
}

void CrossPromoAdsManager::VideoFail(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Video Fail");
    CrossPromoAdsManagerVideoFailEvent();
}

void CrossPromoAdsManager::VideoCanceled(const std::string&)
{
    ZQLogger::Info("CrossPromoAdsManager : CrossPromoAds Video Canceled");
    CrossPromoAdsManagerVideoCanceledEvent();
}

#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <string>

/// Hears from the phone's player what becomes of interstitial videos. The player calls the private
/// methods by the name of the component's object, "CrossPromoInterstitialVideoAdsManager".
class CrossPromoInterstitialVideoAdsManager : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CrossPromoInterstitialVideoAdsManager>& type);

    engine::Event<> CrossPromoAdsManagerInterstitialVideoClickEvent;
    engine::Event<> CrossPromoAdsManagerInterstitialVideoSuccessEvent;
    engine::Event<> CrossPromoAdsManagerInterstitialVideoCloseEvent;
    engine::Event<> CrossPromoAdsManagerInterstitialVideoFailEvent;
    engine::Event<> CrossPromoAdsManagerInterstitialVideoCanceledEvent;

private:
    void InterstitialVideoClicked(const std::string& message);
    void InterstitialVideoSuccess(const std::string& message);
    void InterstitialVideoClose(const std::string& message);
    void InterstitialVideoFail(const std::string& message);
    void InterstitialVideoCanceled(const std::string& message);
};

/// Hears of rewarded videos as well; its object is "CrossPromoAdsManager".
class CrossPromoAdsManager final : public CrossPromoInterstitialVideoAdsManager
{
public:
    static void Describe(engine::TypeBuilder<CrossPromoAdsManager>& type);

    engine::Event<> CrossPromoAdsManagerVideoClickEvent;
    engine::Event<> CrossPromoAdsManagerVideoSuccessEvent;
    engine::Event<> CrossPromoAdsManagerVideoCloseEvent;
    engine::Event<> CrossPromoAdsManagerVideoFailEvent;
    engine::Event<> CrossPromoAdsManagerVideoCanceledEvent;

private:
    void VideoClicked(const std::string& message);
    void VideoSuccess(const std::string& message);
    void VideoClose(const std::string& message);
    void VideoFail(const std::string& message);
    void VideoCanceled(const std::string& message);
};

#pragma once

#include "game/economy/AdvertIconManager.h"
#include "game/economy/IAPStoreData.h"
#include "game/economy/VideoAdRequest.h"
#include "game/online/RemoteParamName.h"
#include "game/ui/visibility/ShowElement.h"

// Rules that ask the services behind the game. A state of false turns a rule round.

/// While a new version is being reviewed, or only then.
class ShowElementInReview final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementInReview>& type);

    bool stateInReview = false;

private:
    bool IsShown() override;
};

/// Only while there are icons that promote other games, on screens of certain proportions.
class ShowElementWithAdIconsAvailable final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithAdIconsAvailable>& type);

    bool stateWithMoreGames = true;
    AdIconScreenVariant adScreenVariant = AdIconScreenVariant::Aspect_Any;

private:
    bool IsShown() override;
};

/// Only while adverts may show, or only while they may not.
class ShowElementWithAds final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithAds>& type);

    /// Looks before the services are there, too: nobody sees an advert's place for a moment.
    void OnEnable() override { Evaluate(); }

    bool stateWithAds = false;

private:
    bool IsShown() override;
};

/// Only where there are leaderboards.
class ShowElementWithGameCenterAvailable final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithGameCenterAvailable>& type);

    bool stateWithGameCenter = true;

private:
    bool IsShown() override;
};

/// Only while there is a page of other games.
class ShowElementWithMoreGamesAvailable final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithMoreGamesAvailable>& type);

    bool stateWithMoreGames = true;

private:
    bool IsShown() override;
};

/// Rating is never on offer: hides what belongs to it.
class ShowElementWithRateThisAppAvailable final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithRateThisAppAvailable>& type);

    bool stateWithRateThisApp = true;

private:
    bool IsShown() override;
};

/// Only while the player holds so many of an item.
class ShowElementWithGameItemCount final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithGameItemCount>& type);

    void OnCreate() override;

    IAP::GameItemID itemID = IAP::GameItemID::continue_level;
    int requiredCount = 1;
    bool stateWithRequiredCount = true;

private:
    bool IsShown() override;
    void HandleCountChanged(IAP::GameItemID changed);
};

/// Only while coins can be earned elsewhere.
class ShowElementWithOfferWall final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithOfferWall>& type);

    bool stateWithOfferWall = true;

private:
    bool IsShown() override;
};

/// Only while there is a video to watch.
class ShowElementWithVideoAdAvailable final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithVideoAdAvailable>& type);

    void OnCreate() override;

    bool stateWithVideoAdSupport = false;
    VideoAdRequest::VideoAdVariant videoAdVariant = VideoAdRequest::VideoAdVariant::CRASH;

private:
    bool IsShown() override;
    void HandleAvailabilityChange(bool isAvailable, VideoAdRequest::VideoAdVariant variant);
};

/// Only while a parameter of the publisher has a certain value.
class ShowElementWithRemoteParameterValue final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithRemoteParameterValue>& type);

    void OnCreate() override;
    void OnEnable() override { Evaluate(); }

    bool stateWithValue = false;
    RemoteParamName paramName = RemoteParamName::MODE_POPUP_INTERVAL;
    std::string targetValue;

private:
    void Evaluate();
};

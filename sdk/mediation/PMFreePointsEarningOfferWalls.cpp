/*
 * Finds a usable provider to show an offer wall, and asks the providers of a variant for points
 * that are added up to one sum. ShowOfferWall and GetOfferWallPoints send the requests, and the
 * answers come back through the events that ListenToOfferWall binds. The two paths keep separate
 * state: actualOfferwall for the wall, awaitedAnswers and offerWallGetPoints for the points.
 */
#include "sdk/config/ZQLogger.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/IProvider.h"
#include "sdk/mediation/PMFreePointsEarning.h"

using namespace engine;

void PMFreePointsEarning::ListenToOfferWall(IOfferWallProvider& provider)
{
    using Self = PMFreePointsEarning;
    provider.OfferwallDisplayEvent.Add(this, &Self::OnOfferwallDisplay);
    provider.EndOfOfferWallEvent.Add(this, &Self::OnEndOfOfferWall);
    provider.FailWhileOfferWallEvent.Add(this, &Self::OnFailWhileOfferWall);
    provider.EarnOfferWallRewardEvent.Add(this, &Self::OnEarnOfferWallReward);
    provider.GetOfferWallPointsEvent.Add(this, &Self::OnOfferWallPoints);
    provider.FailToGetOfferWallPointsEvent.Add(this, &Self::OnFailToGetOfferWallPoints);
}

void PMFreePointsEarning::ShowOfferWall(Text variant)
{
    const AdSequencePointer* sequence = offerWalls.Find(variant);
    // The bound ends the search when no entry is usable: a sequence of 3 gets at most 5 tries, an
    // unknown variant 0, and both then end in the failure event.
    const std::size_t mostTries = sequence != nullptr ? (*sequence)->Count() + 2 : 0;
    for (std::size_t tries = 0; tries < mostTries; ++tries)
    {
        const AdEntry ad = (*sequence)->GetNextAd();
        if (IOfferWallProvider* provider = FindOfferWall(ad))
        {
            // Set before the call, because OnOfferwallDisplay reads it and may run while the
            // provider is still in ShowOfferWall.
            actualOfferwall = ad;
            provider->ShowOfferWall();
            return;
        }
    }
    ZQLogger::Info("SEQUENCE ", variant, " HAVE 0 OFFER WALLS");
    FailWhileShowingOfferWallEvent();
}

/// Null when there is none, or when it is switched off.
IOfferWallProvider* PMFreePointsEarning::FindOfferWall(const AdEntry& ad) const
{
    const Ref<IOfferWallProvider>* found = offerWallsProviders.Find(ad->Name());
    // The switch is a member of IProvider, so the cast crosses over from the offer wall interface;
    // a provider that is no IProvider counts as absent.
    auto* provider = found != nullptr ? dynamic_cast<IProvider*>(found->Get()) : nullptr;
    return provider != nullptr && provider->IsProviderEnable ? found->Get() : nullptr;
}

void PMFreePointsEarning::OnOfferwallDisplay()
{
    isDisplayed = true;
    if (actualOfferwall != nullptr)
    {
        actualOfferwall->AdShowed();
        // Cleared so that a second display event without a new request does not count the same
        // entry again.
        actualOfferwall = nullptr;
    }
}

void PMFreePointsEarning::OnEndOfOfferWall()
{
    isDisplayed = false;
    actualOfferwall = nullptr;
}

void PMFreePointsEarning::OnFailWhileOfferWall()
{
    OnEndOfOfferWall();
    FailWhileShowingOfferWallEvent();
}

void PMFreePointsEarning::GetOfferWallPoints(Text variant)
{
    std::vector<IOfferWallProvider*> asked;
    if (const AdSequencePointer* sequence = offerWalls.Find(variant))
    {
        for (std::size_t index = 0; index < (*sequence)->Count(); ++index)
        {
            if (IOfferWallProvider* provider = FindOfferWall((*sequence)->GetNextAd()))
            {
                asked.push_back(provider);
            }
        }
    }
    if (asked.empty())
    {
        FailToGetOfferWallPointsEvent();
        return;
    }
    awaitedAnswers = static_cast<int>(asked.size()); // before anybody can answer
    offerWallGetPoints.reset();
    for (IOfferWallProvider* provider : asked)
    {
        provider->GetOfferWallPoints();
    }
}

void PMFreePointsEarning::OnOfferWallPoints(int points, Text tag)
{
    // Each answer is passed on with its tag, even when none is awaited; only awaited ones join the
    // sum.
    GetOfferWallPointsEvent(points, tag);
    if (awaitedAnswers > 0)
    {
        offerWallGetPoints = offerWallGetPoints.value_or(0) + points;
        TakePointsAnswer();
    }
}

void PMFreePointsEarning::OnFailToGetOfferWallPoints()
{
    if (awaitedAnswers > 0)
    {
        TakePointsAnswer();
    }
}

// Closes a round once each asked provider has answered or failed. With 3 asked and the answers 10,
// failure, 5, the count goes 2, 1, 0 and the sum 15 is reported. An answer of 0 points still makes
// a sum; only a round of failures leaves none and reports failure.
void PMFreePointsEarning::TakePointsAnswer()
{
    if (--awaitedAnswers > 0)
    {
        return;
    }
    if (offerWallGetPoints)
    {
        GetAllOfferWallPointsEvent(*offerWallGetPoints);
    }
    else
    {
        FailToGetOfferWallPointsEvent();
    }
}

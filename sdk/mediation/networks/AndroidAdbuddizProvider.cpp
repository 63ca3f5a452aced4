/*
 * Shows interstitials and ends them by the clock. Show raises the flag, sets the end five seconds
 * ahead and starts InstantFinish, which waits for that time and raises EndOfAdEvent unless
 * ForgetAd has cleared the flag.
 */
#include "sdk/mediation/networks/AndroidAdbuddizProvider.h"

#include "device/Java.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"

#include <utility>

using namespace engine;

namespace
{

device::AdvertNetwork& AdBuddiz()
{
    return device::AdvertNetwork::Named("AdBuddiz");
}

} // namespace

void AndroidAdbuddizProvider::Describe(TypeBuilder<AndroidAdbuddizProvider>& type)
{
    type.Base<IProvider>();
}

void AndroidAdbuddizProvider::Initialize(engine::Transform& parent,
                                         const std::vector<std::string>& ids)
{
    ZQLogger::Info("Start AdBuddiz Initialization");
    IProvider::Initialize(parent, ids);
    StartNetwork(AdBuddiz(), "");
    AdBuddiz().Load(Kind::Interstitial);
    ZQLogger::Info("Finish AdBuddiz Initialization");
}

void AndroidAdbuddizProvider::OnReport(Kind /*kind*/, Report report, Text detail)
{
    if (report == Report::LoadFailed)
    {
        // A failed load is the one report acted on: its detail appears on the screen as an Android
        // toast.
        device::JavaClass("android.widget.Toast").CallForObject("makeText", detail)->Call("show");
    }
}

bool AndroidAdbuddizProvider::ShowAd(Text /*variant*/)
{
    LogInfo("ShowAd AdBuddiz android");
    Show();
    return false;
}

bool AndroidAdbuddizProvider::ShowMoreGames(Text /*variant*/)
{
    Show();
    return true;
}

void AndroidAdbuddizProvider::Show()
{
    constexpr double duration = 5; // s

    isAdShow = true;
    AdBuddiz().Show(Kind::Interstitial, "");
    endAdTime = Time::Real() + duration;
    StartRoutine(InstantFinish());
}

Routine AndroidAdbuddizProvider::InstantFinish()
{
    // The end time is read afresh at each check, so a later Show also delays routines already
    // waiting. Shown at 0 s and again at 3 s, both wake at 8 s; the first takes the flag and
    // raises the event, the other does nothing.
    co_await Until([&] { return Time::Real() >= endAdTime; });
    if (std::exchange(isAdShow, false))
    {
        EndOfAdEvent();
    }
}

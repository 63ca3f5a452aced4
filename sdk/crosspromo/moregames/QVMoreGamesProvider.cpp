/*
 * Presents the more-games window as a provider. ShowMoreGames marks the window as shown and takes
 * the touches; the window's closed and failed events lead through EndLater to End, which reverses
 * both and raises the provider's matching event.
 */
#include "sdk/crosspromo/moregames/QVMoreGamesProvider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/crosspromo/moregames/PellorMoreGamesWindowManager.h"

using namespace engine;

void QVMoreGamesProvider::Describe(TypeBuilder<QVMoreGamesProvider>& type)
{
    type.Base<IProvider>();
}

void QVMoreGamesProvider::Initialize(engine::Transform& parent, const std::vector<std::string>& ids)
{
    IProvider::Initialize(parent, ids);
    instance = this;
    window = PellorMoreGamesWindowManager::Instance();
    if (window != nullptr)
    {
        window->Initialize(&Transform());
        window->MoreGamesClosed.Add(this, &QVMoreGamesProvider::OnClosed);
        window->MoreGamesFailed.Add(this, &QVMoreGamesProvider::OnFailed);
    }
}

bool QVMoreGamesProvider::ShowMoreGames(Text variant)
{
    // The same refusal covers a window that has no template, whatever the message says.
    if (isMoreGamesShowed || window == nullptr)
    {
        ZQLogger::Info("Unable ShowMoreGames - already shown!");
        return false;
    }
    ZQLogger::Info("ShowMoreGames variant: ", variant);
    isMoreGamesShowed = true;
    touches.Take();
    window->ShowMoreGames();
    return true;
}

int QVMoreGamesProvider::CountMoreGamesAppsToShow()
{
    return window != nullptr ? window->CountMoreGamesAppsToShow() : 0;
}

void QVMoreGamesProvider::OnClosed()
{
    StartRoutine(EndLater(&EndOfMoreGamesEvent));
}

void QVMoreGamesProvider::OnFailed()
{
    ZQLogger::Warning("Failed to ShowMoreGames");
    StartRoutine(EndLater(&AdFailEvent));
}

Routine QVMoreGamesProvider::EndLater(const Event<>* outcome)
{
    // The window can fail inside its own ShowMoreGames. Waiting here lets the provider's
    // ShowMoreGames return true before the failure is announced, and until then the provider still
    // counts as showing.
    co_await EndOfFrame();
    End(*outcome);
}

void QVMoreGamesProvider::EndOfMoreGames()
{
    if (instance != nullptr)
    {
        instance->End(instance->EndOfMoreGamesEvent);
    }
}

void QVMoreGamesProvider::End(const Event<>& outcome)
{
    // Cleared before the event, so a listener can call ShowMoreGames again and is not refused.
    isMoreGamesShowed = false;
    touches.GiveBack();
    outcome();
}

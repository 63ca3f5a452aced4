/*
 * Picks a sentence from the crash being handled at the moment and writes it on the label whenever
 * the window around that label opens. Nothing is kept between openings, so the text follows the
 * latest crash.
 */
#include "game/rewind/RewindReason.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/CrashHandling.h"
#include "game/mission/Flood.h"
#include "game/ui/displays/Label.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

namespace
{

std::string Reason()
{
    using Context = CrashHandling::CrashContext;
    const engine::Ref<CrashHandling> crashes = CrashHandling::Instance();
    // No crash in progress means that the player came here by choice, so the text blames nothing.
    if (crashes == nullptr || !crashes->IsHandlingCrash())
    {
        return "Go back a little, and try again.";
    }
    switch (crashes->CurrentCrashContext())
    {
    case Context::CruelCrash:
        return "You hit somebody! Go back a little.";
    case Context::EndAreaCrash:
        // Both cases share one crash context; only the flood can tell them apart.
        return Flood::HasCaughtPlayer() ? "The wave caught you. Go back, and hurry!"
                                        : "You cannot go on there. Go back a little.";
    case Context::StuckCrash:
        return "You are stuck. Go back a little.";
    default:
        return "You crashed. Go back a little."; // into something, or to the ground
    }
}

} // namespace

void RewindReason::OnFirstFrame()
{
    MenuManager::Instance().MenuOpen.Add(this, &RewindReason::HandleMenuOpen);
}

void RewindReason::HandleMenuOpen(MenuWindow& menu)
{
    // The event reports whichever window opens, so others than the label's own are passed over.
    if (GetComponentInParent<MenuWindow>() == &menu)
    {
        GetComponent<Label>()->SetText(Reason());
    }
}

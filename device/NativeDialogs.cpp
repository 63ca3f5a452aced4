/*
 * Answers a native dialog at once in place of a person, then posts that answer to the main thread,
 * so close runs after Show has returned.
 */
#include "device/NativeDialogs.h"

#include "engine/core/Log.h"
#include "engine/core/MainThreadQueue.h"

namespace device
{

void NativeDialogs::Show(NativeDialog dialog)
{
    // Starts as cancelled, button -1 with no switches, and stays so for a dialog that can be
    // cancelled.
    NativeDialog::Answer answer;
    if (!dialog.canCancel)
    {
        if (isPlayerThere)
        {
            engine::LogWarningOnce("Nobody has been asked: the stand-in for the phone's dialogs "
                                   "agrees in the player's place, also to the privacy policy. A "
                                   "release needs device::NativeDialogs of its own");
        }
        answer.button = 0;
        for (const NativeDialog::Switch& choice : dialog.switches)
        {
            // One entry for each switch, in the dialog's order. A required switch that is off and
            // an optional one that is off give {true, false}.
            answer.switches.push_back(choice.isOn || choice.isRequired);
        }
    }
    engine::PostToMainThread([close = std::move(dialog.close), answer] { close(answer); });
}

} // namespace device

#include "device/NativeDialogs.h"

#include "engine/core/MainThreadQueue.h"

namespace device
{

void NativeDialogs::Show(NativeDialog dialog)
{
    NativeDialog::Answer answer;
    if (!dialog.canCancel)
    {
        answer.button = 0;
        for (const NativeDialog::Switch& choice : dialog.switches)
        {
            answer.switches.push_back(choice.isOn || choice.isRequired);
        }
    }
    engine::PostToMainThread([close = std::move(dialog.close), answer] { close(answer); });
}

} // namespace device

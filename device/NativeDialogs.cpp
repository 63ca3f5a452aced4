#include "device/NativeDialogs.h"

#include "engine/core/MainThreadQueue.h"

namespace device
{
namespace
{

std::shared_ptr<NativeDialogs>& CurrentDialogs()
{
    static auto dialogs = std::make_shared<NativeDialogs>();
    return dialogs;
}

} // namespace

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

NativeDialogs& NativeDialogs::Current()
{
    return *CurrentDialogs();
}

void NativeDialogs::SetCurrent(std::shared_ptr<NativeDialogs> dialogs)
{
    CurrentDialogs() = std::move(dialogs);
}

} // namespace device

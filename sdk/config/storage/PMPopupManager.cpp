/*
 * Hands popup and prompt requests to the Android utilities and passes a pressed button on to the
 * listeners. The two directions share no state here, so an answer carries the button's text but
 * not the popup it belongs to.
 */
#include "sdk/config/storage/PMPopupManager.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/android/AndroidUtilitiesManager.h"

engine::Ref<PMPopupManager> PMPopupManager::instance;

void PMPopupManager::Describe(engine::TypeBuilder<PMPopupManager>&) {}

void PMPopupManager::NativePopupAction(const std::string& button)
{
    // A std::exception from a listener ends here as a line in the log, so the caller on the Java
    // side sees a normal return.
    try
    {
        NativePopupActionEvent(button);
    }
    catch (const std::exception& error)
    {
        ZQLogger::Info("Native popup exception: ", error.what());
    }
}

void PMPopup::ShowNativePopup(const std::string& title, const std::string& message,
                              const std::vector<std::string>& buttons)
{
    AndroidUtilitiesManager::Instance().ShowPopUp(title, message, buttons);
}

void PMPopup::ShowNativePromt(const std::string& title, const std::string& message,
                              const std::string& placeholder,
                              const std::vector<std::string>& buttons)
{
    AndroidUtilitiesManager::Instance().ShowPrompt(title, message, placeholder, buttons);
}

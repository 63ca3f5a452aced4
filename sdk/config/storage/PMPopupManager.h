#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <string>
#include <vector>

/// Hears what players answer to the phone's own dialogs.
class PMPopupManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PMPopupManager>& type);

    /// The one that was made last; null before.
    static engine::Ref<PMPopupManager> Instance() { return instance; }

    engine::Event<const std::string& /*button*/> NativePopupActionEvent;
    engine::Event<const std::string& /*text*/> NativePromtAcceptEvent;
    engine::Event<> NativePromtCancelEvent;

    // --- For the phone's Java side

    /// A listener that throws does not disturb the phone.
    void NativePopupAction(const std::string& button);
    void NativePromtAccept(const std::string& text) { NativePromtAcceptEvent(text); }
    void NativePromtCancel() { NativePromtCancelEvent(); }

    void OnCreate() override { instance = this; }

private:
    static engine::Ref<PMPopupManager> instance;
};

/// Shows the phone's own dialogs.
class PMPopup
{
public:
    /// Nothing happens unless there are one or two buttons.
    static void ShowNativePopup(const std::string& title, const std::string& message,
                                const std::vector<std::string>& buttons);

    /// Asks for a text. Without exactly two buttons they are "OK" and "NO".
    static void ShowNativePromt(const std::string& title, const std::string& message,
                                const std::string& placeholder,
                                const std::vector<std::string>& buttons = {});
};

#pragma once

#include "engine/core/Component.h"
#include "engine/core/Dictionary.h"
#include "engine/render/Texture.h"
#include "sdk/mediation/popup/IPopupWithIcon.h"

#include <memory>

/// Draws a popup with an icon itself, inside an authoring tool. The app store, whose address is the
/// parameter "PM_APP_LOOKUP_URL", knows the icons.
class EditorPopupWithIcon final : public engine::Component, public IPopupWithIcon
{
public:
    static void Describe(engine::TypeBuilder<EditorPopupWithIcon>& type);

    bool IsAppInstalled(Text /*appId*/) override { return true; }
    void Initialize(engine::Transform& parent, Texts apps) override;
    void ShowPopup(Text appId, Text title, Text message, Texts buttons) override;

    void OnGui() override;

private:
    engine::Routine FindIcons(std::vector<std::string> apps);
    engine::Routine DownloadIcon(std::string address);

    /// Addresses by application, in the order of asking; empty where there is none.
    engine::Dictionary<std::string, std::string> iconsUrl;

    // --- The popup on the screen
    bool popupActive = false;
    std::string title;
    std::string message;
    std::vector<std::string> buttons;
    std::unique_ptr<engine::Texture> tex; ///< the icon; null until it is there
    engine::RoutineHandle iconDownload;
};

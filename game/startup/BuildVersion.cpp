/*
 * Decides whether the running build is named on screen and draws that line. BuildVersion loads the
 * description and checks again whenever the services are ready or the remote parameters change;
 * when the check passes it adds BuildVersionGUI to its own object, which prepares the text once
 * and draws it.
 */
#include "game/startup/BuildVersion.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/startup/ApplicationInitialization.h"

void BuildVersion::OnCreate()
{
    TesselSingleton::OnCreate();
    // Loaded before subscribing, because the handler reads it.
    BuildInfo = BuildInfoDataManager::LoadBuildInfo();
    ApplicationInitialization::InitializedEvent.Add(this, &BuildVersion::ShowBuildInformation);
    ApplicationInitialization::Refresh.Add(this, &BuildVersion::ShowBuildInformation);
}

bool BuildVersion::CanDisplayBuildInformation() const
{
    // The null test has to come first. A remote parameter can switch the line on for other builds,
    // but cannot switch it off for a development build.
    return BuildInfo != nullptr &&
           (BuildInfo->BuildType == BuildInfoType::DEVELOPMENT ||
            PluginManagerUtil::GetRemoteParamBool(RemoteParamName::DISPLAY_BUILD_INFO));
}

void BuildVersion::ShowBuildInformation()
{
    // Both events lead here and can come repeatedly; the component test keeps it to one label. A
    // label once added stays, even if the parameter is withdrawn.
    if (CanDisplayBuildInformation() && GetComponent<BuildVersionGUI>() == nullptr)
    {
        Object().AddComponent<BuildVersionGUI>();
    }
}

void BuildVersionGUI::OnCreate()
{
    if (const auto buildData = BuildInfoDataManager::LoadBuildInfo())
    {
        buildInfoString = buildData->ToString();
        const auto height = static_cast<float>(fontSize);
        // On a 1920 by 1080 screen with font size 20 this is x 0, y 1060, width 1920, height 20.
        // It is worked out once and does not follow a later change of size.
        labelPlacement = {0.0f, static_cast<float>(engine::Screen::Height()) - height,
                          static_cast<float>(engine::Screen::Width()), height};
    }
}

void BuildVersionGUI::OnGui()
{
    // Stays empty when no description was found, and then nothing is drawn.
    if (!buildInfoString.empty())
    {
        engine::Gui::Label(labelPlacement, buildInfoString);
    }
}

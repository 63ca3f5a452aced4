#pragma once

#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/physics/LayerSettings.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/PictureLoading.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "sdk/RegisterTypes.h"
#include "sdk/ui/camera/PMCameraControler.h"
#include "sdk/ui/camera/PellorCameraScript.h"
#include "tests/sdk/SdkWorld.h"
#include "tests/support/BuiltContent.h"

#include <map>

/// The SDK over a screen that adverts can be shown on, with the game's templates. The campaign's
/// documents and pictures come from the build, as if from a web server.
class PromotionWorld : public SdkWorld, public engine::Referable
{
public:
    static constexpr const char* server = "http://127.0.0.1:8123/";

    explicit PromotionWorld(engine::Resolution screen = {1280, 720, 60},
                            engine::Platform platform = {},
                            std::shared_ptr<engine::GraphicsDevice> device = nullptr)
        : SdkWorld("", std::move(platform))
    {
        engine::RegisterEngineTypes();
        RegisterSdkTypes(engine::TypeRegistry::Instance());
        engine::Resources::SetFolders({BuiltContentFolder(), RepositoryFolder() + "/content"});
        engine::LoadLayerSettings();
        engine::Screen::Report(screen);
        engine::Physics::AddTo(test.world);
        test.world.AddSystem(std::make_unique<engine::RenderSystem>(std::move(device)));

        camera = &test.Add<engine::Camera>("PellorCamera");
        camera->isOrthographic = true;
        camera->layers = engine::LayerMask{1u << PMCameraControler::overlayLayer};
        camera->Object().AddComponent<PellorCameraScript>();
        for (const std::string& file : engine::ListFiles(PromotionFolder()))
        {
            Serve(file, engine::ReadTextFile(PromotionFolder() + "/" + file));
        }
    }

    /// Puts a file on the server, or another in its place; only before the start.
    void Serve(const std::string& file, std::string body) { files[file] = std::move(body); }

    /// Starts the SDK and lets its campaign arrive.
    void Start()
    {
        for (const auto& [file, body] : files)
        {
            http->Answer(server + file, {.body = body});
        }
        Answer(configUrl, "<PM_CROSS_PROMO_CONFIG>http://127.0.0.1:8123/campaign.json"
                          "</PM_CROSS_PROMO_CONFIG><INTERACTIVE_ICONS_URL>"
                          "http://127.0.0.1:8123/icons.csv</INTERACTIVE_ICONS_URL>"
                          "<ENABLE_INTERACTIVE_ICONS>TRUE</ENABLE_INTERACTIVE_ICONS>");
        PluginManager::StartPluginManager();
        test.Step(60);
    }

    /// A finger on a place of the screen, pixels.
    void Tap(const engine::Vector2& place)
    {
        test.input->TouchDown(place);
        test.Step();
        test.input->TouchUp(place);
        test.Step(3);
    }

    engine::Ref<engine::Camera> camera;
    engine::LogCapture log;

private:
    std::map<std::string, std::string> files;
};

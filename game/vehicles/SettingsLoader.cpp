/*
 * Fetches the settings of a car and its trailer as text, and applies such texts to the vehicles in
 * the scene. The two halves are separate: the download only stores the texts and reports through a
 * callback, while LoadCar and LoadFromData work on texts handed to them. Applying goes through a
 * Setup component that exists just for the time of loading.
 */
#include "game/vehicles/SettingsLoader.h"

#include "engine/carphysics/CarDynamics.h"
#include "engine/carphysics/Setup.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "game/level/GameManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/Trailer.h"
#include "sdk/config/DocumentDownload.h"

using VorurazIvoz::Gameplay::GameManager;

void VantorCarSettingsProcessor::LoadSetting(const std::string& data,
                                             carphysics::CarDynamics& carDynamics)
{
    LoadSetting(data, carDynamics.Object());
}

void VantorCarSettingsProcessor::LoadSetting(const std::string& data, engine::SceneObject& vehicle)
{
    carphysics::Setup& setup = vehicle.AddComponent<carphysics::Setup>();
    setup.LoadSetup(data);
    // The component is only a tool for reading the text and goes at once, so repeated loading does
    // not pile up copies on the vehicle.
    engine::DestroyNow(setup);
}

void SettingsLoader::Describe(engine::TypeBuilder<SettingsLoader>& type)
{
    type.Field("levelURL", &SettingsLoader::levelURL);
}

engine::Ref<::Car> SettingsLoader::Car()
{
    return SceneSingleton<::Car>::Find();
}

void SettingsLoader::LoadCar(const std::string& carData, const std::string& trailerData)
{
    // Without car data nothing is applied, not even the trailer's.
    if (!carData.empty())
    {
        LoadFromData(carData, trailerData);
    }
}

void SettingsLoader::LoadFromData(const std::string& carData, const std::string& trailerData)
{
    // Skips a vehicle that is missing, one without CarDynamics, and an empty text, so car and
    // trailer can be handled independently.
    const auto apply = [](const auto& vehicle, const std::string& data) {
        const auto dynamics = vehicle != nullptr
                                  ? vehicle->template GetComponent<carphysics::CarDynamics>()
                                  : engine::Ref<carphysics::CarDynamics>();
        if (dynamics != nullptr && !data.empty())
        {
            VantorCarSettingsProcessor::LoadSetting(data, *dynamics);
        }
    };
    apply(Car(), carData);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        apply(level->Trailer(), trailerData);
    }
}

void SettingsLoader::LoadCarWWW(const std::string& name, DownloadCallback callback)
{
    instance->StartRoutine(instance->LoadCarSettingsWWW(name, std::move(callback)));
}

// The name and the callback are taken by value because the routine outlives the call that starts
// it and needs them after its waits.
engine::Routine SettingsLoader::LoadCarSettingsWWW(std::string carName,
                                                   DownloadCallback downloadCallback)
{
    // Nothing is put between the parts, so levelURL must end with its own separator: the name
    // "Pickup" gives levelURL followed by "Pickup.txt".
    const std::string url = levelURL + carName + ".txt";
    engine::LogInfo("START REQUEST:" + url);
    const auto car = DownloadDocument(url);
    co_await engine::Until([&] { return car->IsDone(); });

    std::shared_ptr<engine::HttpTransfer> trailer;
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Looked up after the car's download has ended, so it is the trailer present at that time that
    // counts.
    if (level != nullptr && level->Trailer() != nullptr)
    {
        trailer = DownloadDocument(levelURL + GetTrailerFileName(carName) + ".txt");
        co_await engine::Until([&] { return trailer->IsDone(); });
    }
    // A failed car download is reported only after the trailer's has finished too, and the
    // trailer's text is then not stored.
    if (!car->Error().empty())
    {
        downloadCallback("CAR SETTING\nNOT FOUND");
        co_return;
    }
    settingsData = car->Text();
    if (trailer != nullptr && trailer->Error().empty())
    {
        settingsDataTrailer = trailer->Text();
    }
    // Null tells the caller that the car's text has arrived; a failure passes a message instead.
    downloadCallback(nullptr);
}

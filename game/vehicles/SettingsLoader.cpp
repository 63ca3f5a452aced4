#include "game/vehicles/SettingsLoader.h"

#include "engine/carphysics/CarDynamics.h"
#include "engine/carphysics/Setup.h"
#include "engine/scene/Find.h"
#include "game/app/SceneSingleton.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/Trailer.h"

using VorurazIvoz::Gameplay::GameManager;

namespace
{

void Apply(const std::string& setup, const engine::Ref<carphysics::CarDynamics>& dynamics)
{
    if (dynamics != nullptr && !setup.empty())
    {
        carphysics::Setup& loader = dynamics->Object().AddComponent<carphysics::Setup>();
        loader.LoadSetup(setup);
        engine::DestroyNow(loader);
    }
}

} // namespace

engine::Ref<::Car> SettingsLoader::Car()
{
    return SceneSingleton<::Car>::Find();
}

void SettingsLoader::LoadCar(const std::string& carData, const std::string& trailerData)
{
    const engine::Ref<::Car> car = Car();
    if (carData.empty() || car == nullptr)
    {
        return;
    }
    Apply(carData, car->GetComponent<carphysics::CarDynamics>());
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr && level->Trailer() != nullptr)
    {
        Apply(trailerData, level->Trailer()->GetComponent<carphysics::CarDynamics>());
    }
}

/*
 * Swaps the shaders of shared materials by device class or by single model. Two paths meet in
 * changeShaders: a loaded level or the menu first adds its new materials to
 * scenodesBaseShaderList, while SetParameters first rebuilds shadersPair from the rows. Both maps
 * use the same kind of key, the name of the shader that a material had when it was first met, so
 * the two paths may come in either order. Materials are changed in place, which reaches all
 * renderers that share them.
 */
#include "game/performance/ChangeShadersOnTargetPerformance.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "game/common/Util.h"
#include "game/level/GameManager.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/startup/ApplicationInitialization.h"

using VorurazIvoz::Gameplay::GameManager;

namespace
{

constexpr const char* qualityChagned = "qualityChanged";       ///< names a class
constexpr const char* deviceTypeChanged = "deviceTypeChanged"; ///< names a device

} // namespace

void Describe(engine::TypeBuilder<StandardShaderMode>& type)
{
    type.Value("Opaque", StandardShaderMode::Opaque)
        .Value("Cutout", StandardShaderMode::Cutout)
        .Value("Fade", StandardShaderMode::Fade)
        .Value("Transparent", StandardShaderMode::Transparent);
}

void ChangeShadersOnTargetPerformance::ShaderQualityPair::Describe(
    engine::TypeBuilder<ShaderQualityPair>& type)
{
    type.Field("devicePerformance", &ShaderQualityPair::devicePerformance)
        .Field("changeToShader", &ShaderQualityPair::changeToShader);
}

void ChangeShadersOnTargetPerformance::ShaderDeviceTypePair::Describe(
    engine::TypeBuilder<ShaderDeviceTypePair>& type)
{
    type.Field("deviceType", &ShaderDeviceTypePair::deviceType)
        .Field("changeToShader", &ShaderDeviceTypePair::changeToShader);
}

void ChangeShadersOnTargetPerformance::ShaderQualityCahnge::Describe(
    engine::TypeBuilder<ShaderQualityCahnge>& type)
{
    type.Field("baseShader", &ShaderQualityCahnge::baseShader)
        .Field("mode", &ShaderQualityCahnge::mode)
        .Field("shaderQualityPair", &ShaderQualityCahnge::shaderQualityPair)
        .Field("shaderDeviceTypePair", &ShaderQualityCahnge::shaderDeviceTypePair);
}

void ChangeShadersOnTargetPerformance::Describe(
    engine::TypeBuilder<ChangeShadersOnTargetPerformance>& type)
{
    type.Base<ChangeParametersOnTargetPerformanceBaseClass>().Field(
        "shaderQualityChange", &ChangeShadersOnTargetPerformance::shaderQualityChange);
}

// --- When

void ChangeShadersOnTargetPerformance::OnCreate()
{
    ApplicationInitialization::WhenInitialized(this,
                                               &ChangeShadersOnTargetPerformance::InitQuality);
}

void ChangeShadersOnTargetPerformance::InitQuality()
{
    functionality = PerformanceFunctionality::NONE;
    VantorSceneManager::LoadSceneFinished.Add(
        this, &ChangeShadersOnTargetPerformance::HandleLoadSceneFinished);
    // The scene that is already there gets its turn by hand, since its loading may have finished
    // before the handler was added. As long as SetParameters has not filled shadersPair, this can
    // record materials but changes none.
    HandleLoadSceneFinished(VantorSceneManager::CurrentSceneName());
    ChangeParametersOnTargetPerformanceBaseClass::OnCreate();
}

void ChangeShadersOnTargetPerformance::HandleLoadSceneFinished(const std::string& sceneName)
{
    // The menu is handled at once. In other scenes the work waits for the GameManager's
    // LevelLoaded, and a scene without a GameManager is passed over.
    if (sceneName == VantorSceneManager::MenuSceneName())
    {
        HandleLevelLoaded();
    }
    else if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Removed before it is added, so that a GameManager met twice still calls the handler once
        // per level.
        level->LevelLoaded.Remove(this, &ChangeShadersOnTargetPerformance::HandleLevelLoaded);
        level->LevelLoaded.Add(this, &ChangeShadersOnTargetPerformance::HandleLevelLoaded);
    }
}

void ChangeShadersOnTargetPerformance::HandleLevelLoaded()
{
    // Recording comes before changing: a new material has to be listed under its own shader's name
    // before changeShaders can find a replacement for it.
    UpdateScenodeList();
    changeShaders();
}

// --- What

std::string ChangeShadersOnTargetPerformance::ShaderAndModeName(const std::string& shader, int mode)
{
    // The mode becomes part of the key for the two standard shaders: "Standard" with mode 1 gives
    // "Standard_Cutout". With other shaders the mode is ignored and the name stays as it is.
    const bool hasModes = shader == "Standard" || shader == "Standard (Specular setup)";
    return hasModes ? shader + "_" + engine::TypeOf<StandardShaderMode>().ValueName(mode) : shader;
}

std::string ChangeShadersOnTargetPerformance::ExShaderName(const engine::Material& material)
{
    static const engine::PropertyId mode("_Mode");
    return ShaderAndModeName(material.Shader()->Name(), material.Int(mode));
}

// Adds the materials of the renderers found now, and keeps what is known of the older ones.
// Entries whose material is gone are dropped first: the key is a bare address, and a new material
// at the same address could otherwise pass for the old one.
void ChangeShadersOnTargetPerformance::UpdateScenodeList()
{
    // Materials outlive their scenes, and come back with the shader that they were given.
    std::erase_if(scenodesBaseShaderList,
                  [](const auto& entry) { return entry.second.material == nullptr; });
    for (const engine::Ref<engine::Renderer>& renderer : engine::FindAll<engine::Renderer>())
    {
        for (const engine::Ref<engine::Material>& material : renderer->SharedMaterials())
        {
            // A known material must not be recorded again. It may already wear a replacement,
            // whose name would then take the place of the original one and break the lookup in
            // changeShaders. The check also covers a material shared by several renderers.
            if (material != nullptr && material->Shader() != nullptr &&
                !scenodesBaseShaderList.contains(material.Get()))
            {
                scenodesBaseShaderList[material.Get()] = {material, ExShaderName(*material)};
            }
        }
    }
}

// Looks replacements up by the recorded name and not by the present shader, so one replacement can
// follow another: a "Standard_Opaque" material is still found under that name after its first
// swap. A material without an entry in shadersPair keeps the shader it has now; to return to its
// own, it needs a row that names that shader as the replacement.
bool ChangeShadersOnTargetPerformance::changeShaders()
{
    bool isAnyMatched = false;
    for (const auto& [address, known] : scenodesBaseShaderList)
    {
        const auto replacement = shadersPair.find(known.baseName);
        if (replacement == shadersPair.end() || known.material == nullptr)
        {
            continue;
        }
        // Set before the shaders are compared, so the result is also true when the matching
        // materials already have the right shader.
        isAnyMatched = true;
        // A material that already has the wanted shader is left alone, its render queue included.
        // Otherwise the queue is dealt with after the swap, when the new shader is in place.
        if (known.material->Shader() != replacement->second)
        {
            known.material->SetShader(replacement->second);
            VorurazIvoz::Util::setBackStandardShaderRenderQueue(*known.material);
        }
    }
    return isAnyMatched;
}

// Builds shadersPair anew from the rows that fit the given parameters and applies it to the
// materials known so far; later ones get theirs from HandleLevelLoaded. With neither key in the
// parameters the map stays empty and the result is false.
bool ChangeShadersOnTargetPerformance::SetParameters(const Parameters& parameters)
{
    // Without this, replacements chosen for an earlier class would stay in force where the new one
    // has no row.
    shadersPair.clear();
    const std::optional<std::string> wantedClass =
        Performance::GetParam(parameters, qualityChagned);
    const std::optional<std::string> wantedDevice =
        Performance::GetParam(parameters, deviceTypeChanged);
    for (const ShaderQualityCahnge& row : shaderQualityChange)
    {
        // Has to be made by the same function as the recorded names, or the lookup in
        // changeShaders would miss.
        const std::string base = ShaderAndModeName(row.baseShader, static_cast<int>(row.mode));
        for (const ShaderQualityPair& pair : row.shaderQualityPair)
        {
            // An absent parameter is an empty optional, which equals no name. If several pairs fit
            // the same base, the last one wins.
            if (wantedClass == engine::NameOf(pair.devicePerformance))
            {
                shadersPair[base] = engine::Shader::Find(pair.changeToShader);
            }
        }
        for (const ShaderDeviceTypePair& pair : row.shaderDeviceTypePair)
        {
            // A class in the parameters rules the device pairs out, so these can't overwrite what
            // the loop above has chosen.
            if (!wantedClass && wantedDevice == engine::NameOf(pair.deviceType))
            {
                shadersPair[base] = engine::Shader::Find(pair.changeToShader);
            }
        }
    }
    return changeShaders();
}

// Files each class and each device that occurs in the rows once, with its own name as the value.
// The shaders are not filed: SetParameters gets the name back and searches the rows with it. Three
// rows with a pair for Slow thus lead to one entry, "qualityChanged" = "Slow", which later selects
// all three.
void ChangeShadersOnTargetPerformance::InitFunctionalityParams(PerformanceFunctionality)
{
    std::vector<Performance::DevicePerformanceClass> classes;
    std::vector<Performance::iOSDeviceType> devices;
    // Both asks and remembers: a value that isn't in the list is put there, so the next call with
    // it returns false.
    const auto isNew = [](auto& list, auto value) {
        const bool isListed = std::ranges::count(list, value) > 0;
        if (!isListed)
        {
            list.push_back(value);
        }
        return !isListed;
    };
    for (const ShaderQualityCahnge& row : shaderQualityChange)
    {
        for (const ShaderQualityPair& pair : row.shaderQualityPair)
        {
            if (isNew(classes, pair.devicePerformance))
            {
                localParameters.Add(pair.devicePerformance,
                                    {{qualityChagned, engine::NameOf(pair.devicePerformance)}});
            }
        }
        for (const ShaderDeviceTypePair& pair : row.shaderDeviceTypePair)
        {
            if (isNew(devices, pair.deviceType))
            {
                localParameters.Add(pair.deviceType,
                                    {{deviceTypeChanged, engine::NameOf(pair.deviceType)}});
            }
        }
    }
}

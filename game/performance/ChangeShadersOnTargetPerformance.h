#pragma once

#include "game/performance/ChangeParametersOnTargetPerformanceBaseClass.h"

#include <map>

namespace engine
{
class Material;
class Shader;
} // namespace engine

/// How a material of the standard shaders mixes with what lies behind it.
enum class StandardShaderMode : std::int32_t
{
    Opaque = 0,
    Cutout = 1,
    Fade = 2,
    Transparent = 3
};
void Describe(engine::TypeBuilder<StandardShaderMode>& type);

/// Gives the materials of all loaded scenes simpler shaders, or their own back, and does so again
/// for every level and for the menu. It remembers what each material had, so it must outlive them.
class ChangeShadersOnTargetPerformance final : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct ShaderQualityPair
    {
        Performance::DevicePerformanceClass devicePerformance =
            Performance::DevicePerformanceClass::Slow;
        std::string changeToShader; ///< by name

        static void Describe(engine::TypeBuilder<ShaderQualityPair>& type);
    };

    struct ShaderDeviceTypePair
    {
        Performance::iOSDeviceType deviceType = Performance::iOSDeviceType::Undefined;
        std::string changeToShader; ///< by name

        static void Describe(engine::TypeBuilder<ShaderDeviceTypePair>& type);
    };

    /// What stands in for one shader. Each class and each device may have it once.
    struct ShaderQualityCahnge
    {
        std::string baseShader;
        StandardShaderMode mode = StandardShaderMode::Opaque;
        std::vector<ShaderQualityPair> shaderQualityPair;
        std::vector<ShaderDeviceTypePair> shaderDeviceTypePair;

        static void Describe(engine::TypeBuilder<ShaderQualityCahnge>& type);
    };

    static void Describe(engine::TypeBuilder<ChangeShadersOnTargetPerformance>& type);

    void OnCreate() override;
    bool SetParameters(const Parameters& parameters) override;

    std::vector<ShaderQualityCahnge> shaderQualityChange;

protected:
    void InitFunctionalityParams(PerformanceFunctionality func) override;

private:
    /// A material as it was when it was first met.
    struct Known
    {
        engine::Ref<engine::Material> material;
        std::string baseName;
    };

    void InitQuality();
    void HandleLoadSceneFinished(const std::string& sceneName);
    void HandleLevelLoaded();

    void UpdateScenodeList();

    /// Whether there was anything to change.
    bool changeShaders();

    /// The shader's name; for standard ones with the mode, which makes others of them.
    static std::string ShaderAndModeName(const std::string& shader, int mode);
    static std::string ExShaderName(const engine::Material& material);

    std::map<const engine::Material*, Known> scenodesBaseShaderList;
    std::map<std::string, engine::Ref<engine::Shader>> shadersPair; ///< by what they replace
};

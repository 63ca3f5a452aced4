#pragma once

#include "game/ui/buttons/ConditionalButton.h"

#include <cstdint>
#include <string>
#include <vector>

/// The kinds of scenes in which looks of buttons are tried out.
enum class SceneType : std::int32_t
{
    menu = 0,
    game = 1,
    common = 2
};
void Describe(engine::TypeBuilder<SceneType>& type);

/// A button with several looks, of which players see one. Presses are reported with the look.
class Variants final : public ConditionalButton
{
public:
    static void Describe(engine::TypeBuilder<Variants>& type);

    /// Shows one look, and hides the others.
    void SetVariantEnable(int variantIndex, SceneType type);
    int Index() const { return index; }

    void SaveVariant(SceneType type) const;
    void LoadVariant(SceneType type);

    void OnButtonDown() override;

    std::vector<engine::Ref<engine::SceneObject>> ButtonVariants;
    std::string VariantType; ///< the name under which presses are reported

private:
    std::string KeyOf(SceneType type) const;

    SceneType sceneType = SceneType::menu;
    int index = 0;
};

/// Chooses the looks of all such buttons in a scene: by chance, or as the publisher says.
class VariantsManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<VariantsManager>& type);

    void HandlePluginManagerIsReady();

    void OnFirstFrame() override;

    std::vector<engine::Ref<Variants>> ExperimentsTable;
    SceneType type = SceneType::menu;

private:
    /// The publisher's choices, in the order of the table; the first look for those beyond.
    std::vector<int> RemoteVariants() const;
};

/// What is tried out, by name. Others may keep their choice with it.
struct VariantsData
{
    static void Describe(engine::TypeBuilder<VariantsData>& type);

    int Variant = 0;
    std::string VariantName;
    std::string ExperimentName;
};

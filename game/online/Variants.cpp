/*
 * Gives buttons one of several looks and reports presses together with the look shown. On the
 * first frame VariantsManager settles a look for every button in its table: drawn by chance or
 * taken from the publisher's list when online, the first one otherwise. Each choice is applied
 * with SetVariantEnable and then stored with SaveVariant, in that order, since saving writes the
 * index that applying has set.
 */
#include "game/online/Variants.h"

#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/net/Network.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/startup/ApplicationInitialization.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "sdk/core/PluginManager.h"

void Describe(engine::TypeBuilder<SceneType>& type)
{
    type.Value("menu", SceneType::menu)
        .Value("game", SceneType::game)
        .Value("common", SceneType::common);
}

void Variants::Describe(engine::TypeBuilder<Variants>& type)
{
    type.Base<ConditionalButton>()
        .Field("ButtonVariants", &Variants::ButtonVariants)
        .Field("VariantType", &Variants::VariantType);
}

void Variants::SetVariantEnable(int variantIndex, SceneType type)
{
    sceneType = type;
    for (std::size_t place = 0; place < ButtonVariants.size(); ++place)
    {
        engine::SceneObject& look = *ButtonVariants[place];
        // With three looks and variantIndex 1, only the second is switched on. An index that
        // matches no place hides them all and leaves the stored index as it was. The entries are
        // dereferenced unchecked, so none may be null.
        const bool isShown = static_cast<int>(place) == variantIndex;
        look.SetActive(isShown);
        if (!isShown)
        {
            continue;
        }
        index = variantIndex;
        if (const engine::Ref<ScenodeAnimation> animation = look.GetComponent<ScenodeAnimation>())
        {
            scenodeAnimation = animation; // it shows the press
        }
    }
}

std::string Variants::KeyOf(SceneType type) const
{
    // The parts are joined without a separator: a button named Start in a game scene gets
    // "Startgame". Renaming the object loses its stored choice, and buttons with equal names share
    // one within a scene type.
    return Name() + engine::NameOf(type);
}

void Variants::SaveVariant(SceneType type) const
{
    engine::Preferences().SetInt(KeyOf(type), index);
}

void Variants::LoadVariant(SceneType type)
{
    SetVariantEnable(engine::Preferences().GetInt(KeyOf(type), 0), type);
}

void Variants::OnButtonDown()
{
    // With a VariantType of "Shop" the event is called "Shop_VARIANT_BUTTON_CLICKED".
    PluginManager::LogEvent(VariantType + "_VARIANT_BUTTON_CLICKED",
                            {{"Button_Name", Name()},
                             {"Scene", engine::NameOf(sceneType)},
                             {"Variant_Number", std::to_string(index)}});
    ConditionalButton::OnButtonDown();
}

void VariantsManager::Describe(engine::TypeBuilder<VariantsManager>& type)
{
    type.Field("ExperimentsTable", &VariantsManager::ExperimentsTable)
        .Field("type", &VariantsManager::type);
}

void VariantsManager::OnFirstFrame()
{
    // Both are needed, because the choice rests on remote parameters.
    if (ApplicationInitialization::IsInitialized() &&
        engine::World::Current().Outside().network->IsReachable())
    {
        HandlePluginManagerIsReady();
        return;
    }
    for (const engine::Ref<Variants>& experiment : ExperimentsTable)
    {
        if (experiment != nullptr)
        {
            experiment->SetVariantEnable(0, type);
            // The first look is stored too, replacing a choice from an earlier session.
            experiment->SaveVariant(type);
        }
    }
}

std::vector<int> VariantsManager::RemoteVariants() const
{
    const RemoteParamName list = type == SceneType::menu   ? RemoteParamName::SET_MENU_VARIANT
                                 : type == SceneType::game ? RemoteParamName::SET_GAME_VARIANT
                                                           : RemoteParamName::SET_COMMON_VARIANT;
    std::vector<int> variants =
        PluginManagerUtil::GetRemoteParamIntArray(list).value_or(std::vector<int>());
    // Makes the list as long as the table, so that it can be indexed by place: [2, 1] for four
    // experiments becomes [2, 1, 0, 0], and surplus entries are dropped.
    variants.resize(ExperimentsTable.size());
    return variants;
}

void VariantsManager::HandlePluginManagerIsReady()
{
    const bool isByChance = PluginManagerUtil::GetRemoteParamBool(RemoteParamName::ENABLE_VARIANTS);
    const std::vector<int> variants = RemoteVariants();
    for (std::size_t place = 0; place < ExperimentsTable.size(); ++place)
    {
        const engine::Ref<Variants>& experiment = ExperimentsTable[place];
        if (experiment == nullptr)
        {
            // A gap in the table still uses up its place, so the publisher's later numbers stay
            // with their buttons.
            continue;
        }
        const auto looks = static_cast<int>(experiment->ButtonVariants.size());
        // Chance draws anew on every run and does not look at the stored choice. A button without
        // looks is kept out of the draw, as its range would be empty.
        const int chosen = isByChance && looks > 0
                               ? engine::World::Current().Outside().random->Int(0, looks)
                               : variants[place];
        experiment->SetVariantEnable(chosen, type);
        experiment->SaveVariant(type);
    }
}

void VariantsData::Describe(engine::TypeBuilder<VariantsData>& type)
{
    type.Field("Variant", &VariantsData::Variant)
        .Field("VariantName", &VariantsData::VariantName)
        .Field("ExperimentName", &VariantsData::ExperimentName);
}

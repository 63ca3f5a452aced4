#include "engine/core/Digest.h"
#include "engine/files/Files.h"
#include "engine/scene/Preferences.h"
#include "framework/config/ConfigTools.h"
#include "framework/json/JsonParser.h"
#include "framework/log/Log.h"
#include "framework/utility/FileUtility.h"

// The stored patch is lastPatch.json: from the moment that this file is replaced the new patch is
// in force. All else follows from it. A counter-patch that belongs to another one, because the
// program ended between the two files, is made anew at the next start; preferences that were not
// stored in time cost at most the patch, which is then discarded and comes again.

namespace Stavix::Config
{
namespace
{

constexpr TargetDirectory patchDirectory = TargetDirectory::PersistentDataPath;

/// The stored patch for the present configuration file; none when there is none.
std::optional<std::string> StoredPatch()
{
    return engine::Preferences().GetText(ConfigTools::PatchedConfigHashKey) ==
                   ConfigTools::GetConfigHash()
               ? FileUtility::ReadTextFile(ConfigTools::LastPatchFilename, patchDirectory)
               : std::nullopt;
}

/// Whether the file now has this text.
bool Store(std::string_view fileName, std::string_view text)
{
    try
    {
        return FileUtility::WriteTextFile(fileName, text, patchDirectory);
    }
    catch (const engine::FileError& error)
    {
        Log::Warning(error.what());
        return false;
    }
}

void SetPreferences(std::string_view patchId, std::string_view configHash)
{
    engine::Preferences().SetText(ConfigTools::LastPatchIdKey, patchId);
    engine::Preferences().SetText(ConfigTools::PatchedConfigHashKey, configHash);
    engine::Preferences().Flush();
}

/// The tree of a key, or null when the reference has none.
PropertyTreePtr ChildOf(const PropertyTree* reference, std::string_view key)
{
    return reference != nullptr && reference->ContainsPropertyTreeKey(key)
               ? reference->GetPropertyTree(key)
               : nullptr;
}

PropertyPtr PropertyOf(const PropertyTree* reference, std::string_view key)
{
    return reference != nullptr ? reference->GetProperty(key) : nullptr;
}

PropertyPtr Null()
{
    return std::make_shared<JsonProperty>("null", JsonObjectType::Null);
}

/// A counter-patch says "null" for a tree that was not there before. Where the next patch has that
/// tree too, it has to be told what of the present one goes.
void SpellOutMissingTrees(PropertyTree& counterPatch, const PropertyTree& patch,
                          const PropertyTree& present)
{
    for (const auto& [key, subPatch] : patch.PropertyTrees())
    {
        const PropertyTreePtr* const subPresent = present.PropertyTrees().Find(key);
        if (subPresent == nullptr)
        {
            continue;
        }
        if (counterPatch.RemoveProperty(key))
        {
            counterPatch.TryAdd(key, ConfigTools::ThreeWayMerge(**subPresent, nullptr, nullptr));
        }
        if (const PropertyTreePtr* const subCounter = counterPatch.PropertyTrees().Find(key))
        {
            SpellOutMissingTrees(**subCounter, *subPatch, **subPresent);
        }
    }
}

} // namespace

PropertyTreePtr ConfigTools::ThreeWayMerge(const PropertyTree& source,
                                           const PropertyTree* firstCheck,
                                           const PropertyTree* secondCheck)
{
    auto merged = std::make_shared<PropertyTree>();
    for (const auto& [key, subSource] : source.PropertyTrees())
    {
        const PropertyTreePtr first = ChildOf(firstCheck, key);
        const PropertyTreePtr second = ChildOf(secondCheck, key);
        if (first == nullptr && second == nullptr)
        {
            merged->TryAdd(key, Null());
        }
        else
        {
            merged->TryAdd(key, ThreeWayMerge(*subSource, first.get(), second.get()));
        }
    }
    for (const auto& [key, property] : source.Properties())
    {
        PropertyPtr value = PropertyOf(firstCheck, key);
        if (value == nullptr)
        {
            value = PropertyOf(secondCheck, key);
        }
        merged->TryAdd(key, value != nullptr ? value : Null());
    }
    return merged;
}

void ConfigTools::ApplyPatch(std::string_view patchText, bool permanent)
{
    const std::optional<std::string> storedPatch = StoredPatch();
    if (storedPatch == patchText)
    {
        Log::Info("New patch is identical to currently applied one");
        return;
    }
    const std::shared_ptr<Config> config = LoadConfig();
    try
    {
        const PropertyTreePtr patch = JsonParser::ParseJsonToPropertyTree(patchText);

        // First undo the patch that is in force, where the new one does not replace it.
        PropertyTreePtr undo;
        if (storedPatch)
        {
            const std::optional<std::string> counterPatch =
                FileUtility::ReadTextFile(LastCounterPatchFilename, patchDirectory);
            if (!counterPatch || counterPatch->empty())
            {
                Log::Error("Can't load last patch's counter-patch. To prevent data corruption, "
                           "merge won't happen!");
                return;
            }
            undo = JsonParser::ParseJsonToPropertyTree(*counterPatch);
            SpellOutMissingTrees(*undo, *patch, *config);
        }
        if (permanent)
        {
            const PropertyTreePtr counterPatch = ThreeWayMerge(*patch, undo.get(), config.get());
            if (!StorePatch(patchText, *counterPatch))
            {
                Log::Error("Could not save patch on the disk because of I/O Exception");
            }
        }
        if (undo != nullptr)
        {
            undo->Update(*patch);
        }
        config->Update(undo != nullptr ? *undo : *patch);
    }
    catch (const InvalidJsonFormatException& error)
    {
        Log::ErrorFormat("Unable to apply patch. Invalid json format. Details in exception:\n{0}",
                         error.what());
    }
}

bool ConfigTools::StorePatch(std::string_view patchText, const PropertyTree& counterPatch)
{
    const bool isStored =
        Store(LastCounterPatchFilename, JsonParser::GetJsonFromPropertyTree(counterPatch)) &&
        Store(LastPatchFilename, patchText);
    if (isStored)
    {
        SetPreferences(engine::Md5Hex(patchText), GetConfigHash());
    }
    return isStored;
}

void ConfigTools::ApplyStoredPatch(Config& config)
{
    if (!FileUtility::FileExists(LastPatchFilename, patchDirectory))
    {
        return;
    }
    const std::optional<std::string> storedPatch = StoredPatch();
    if (!storedPatch)
    {
        return DiscardStoredPatch(); // the program now comes with another file
    }
    try
    {
        const PropertyTreePtr patch = JsonParser::ParseJsonToPropertyTree(*storedPatch);
        const std::string counterPatch =
            JsonParser::GetJsonFromPropertyTree(*ThreeWayMerge(*patch, &config, nullptr));
        if (FileUtility::ReadTextFile(LastCounterPatchFilename, patchDirectory) != counterPatch)
        {
            Store(LastCounterPatchFilename, counterPatch);
        }
        config.Update(*patch);
    }
    catch (const InvalidJsonFormatException& error)
    {
        Log::ErrorFormat("The stored patch is damaged. {0}", error.what());
        DiscardStoredPatch();
    }
}

void ConfigTools::DiscardStoredPatch()
{
    SetPreferences("", "");
    FileUtility::DeleteFile(LastPatchFilename, patchDirectory);
    FileUtility::DeleteFile(LastCounterPatchFilename, patchDirectory);
}

} // namespace Stavix::Config

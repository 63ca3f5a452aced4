/*
 * Turns documents into Base64 text for the preferences and back into the bytes that the Serializer
 * takes. Reading looks for an old file first; its content goes into the preferences, and the
 * document is then read from there in either case. Saving sets the text for both stores and then
 * asks for them to be stored.
 */
#include "game/saving/DocsDataManager.h"

#include "engine/core/Encoding.h"
#include "engine/files/Files.h"
#include "engine/scene/Preferences.h"
#include "game/saving/IOUtils.h"
#include "game/saving/RemotePrefsAgent.h"

engine::Bytes DocsDataManager::ReadData(const std::string& path)
{
    const engine::Bytes old = ReadDataFile(path);
    if (!old.empty())
    {
        // The file's content replaces what the key held. If storing it fails, the file stays, and
        // the next read moves it again.
        SaveDataPrefs(old, path);
        // The file goes only when its content is safe.
        if (RemotePrefsAgent::WaitUntilStored())
        {
            ClearOldDataFile(path);
        }
    }
    return ReadDataPrefs(path);
}

engine::Bytes DocsDataManager::ReadDataFile(const std::string& path)
{
    const std::string file = OldFile(path);
    return engine::FileExists(file) ? engine::ReadFile(file) : engine::Bytes();
}

void DocsDataManager::ClearOldDataFile(const std::string& path)
{
    engine::Delete(OldFile(path));
}

engine::Bytes DocsDataManager::ReadDataPrefs(const std::string& path)
{
    return Decode(RemotePrefsAgent::GetString(path, ""), path);
}

void DocsDataManager::KeepDamaged(const std::string& path)
{
    const std::string text = RemotePrefsAgent::GetString(path, "");
    engine::PreferenceStore& store = engine::Preferences();
    std::string kept = path + ".damaged";
    // Ends at a free name or at one that already holds this very text, so loading the same damaged
    // document twice keeps one copy. If "scores.damaged" holds another text, "scores.damaged2" is
    // tried next.
    for (int number = 2; store.Has(kept) && store.GetText(kept) != text; ++number)
    {
        kept = path + ".damaged" + std::to_string(number);
    }
    if (!text.empty())
    {
        store.SetText(kept, text);
    }
}

engine::Bytes DocsDataManager::Decode(const std::string& text, const std::string& path)
{
    std::optional<engine::Bytes> bytes = engine::FromBase64(text);
    if (!bytes)
    {
        engine::LogError("the document " + path + " is damaged: it is no Base64 text");
    }
    // Damaged text gives empty bytes, as a missing document does; only the log entry above tells
    // them apart.
    return std::move(bytes).value_or(engine::Bytes());
}

void DocsDataManager::SaveDataTravelling(engine::ByteView serialized, const std::string& path)
{
    RemotePrefsAgent::SetTravelling(path, engine::ToBase64(serialized));
}

void DocsDataManager::SaveDataPrefs(engine::ByteView serialized, const std::string& path)
{
    RemotePrefsAgent::SetEverywhere(path, engine::ToBase64(serialized));
    RemotePrefsAgent::Save();
}

std::string DocsDataManager::OldFile(const std::string& path) const
{
    return IOUtils::DataPath() + path + fileExtension;
}

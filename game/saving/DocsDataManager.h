#pragma once

#include "game/saving/RemotePrefsAgent.h"
#include "game/saving/Serializer.h"

#include <string>

/// Keeps one document under each key, among the preferences: scores, statistics, garage, coins.
/// A document is always replaced as a whole.
class DocsDataManager
{
public:
    virtual ~DocsDataManager() = default;

    /// Null when there is none, or when it is damaged; the log tells which. A damaged one stays
    /// among the preferences beside the one that takes its place.
    template <class T>
    std::shared_ptr<T> LoadData(const std::string& path)
    {
        const engine::Bytes bytes = ReadData(path);
        if (bytes.empty())
        {
            engine::LogInfo(loadingError + path);
        }
        std::shared_ptr<T> data = bytes.empty() ? nullptr : Serializer::Deserialize<T>(bytes);
        if (data == nullptr)
        {
            KeepDamaged(path);
        }
        return data;
    }

    /// The copy of a document that follows the player, from the moment that their store has loaded;
    /// null when there is none.
    template <class T>
    std::shared_ptr<T> LoadTravellingData(const std::string& path)
    {
        const engine::Bytes bytes = Decode(RemotePrefsAgent::GetTravelling(path), path);
        return bytes.empty() ? nullptr : Serializer::Deserialize<T>(bytes);
    }

    /// What cannot be stored leaves the earlier document in place.
    template <class T>
    void SaveData(const std::string& path, const T& data)
    {
        const engine::Bytes bytes = Serializer::Serialize(data);
        if (!bytes.empty())
        {
            SaveDataPrefs(bytes, path);
        }
    }

protected:
    /// Puts a document where only the store that follows the player has it; the next one that is
    /// saved takes it along.
    template <class T>
    void SetTravellingData(const std::string& path, const T& data)
    {
        SaveDataTravelling(Serializer::Serialize(data), path);
    }

    /// The document's bytes, empty when there is none. One that an earlier version left as a file
    /// moves to the preferences first.
    virtual engine::Bytes ReadData(const std::string& path);
    virtual engine::Bytes ReadDataFile(const std::string& path);
    virtual void ClearOldDataFile(const std::string& path);
    virtual engine::Bytes ReadDataPrefs(const std::string& path);

    std::string fileExtension = ".txt"; ///< of the earlier version's files
    std::string loadingError = "====DATA LOADING: File not found at ";

private:
    static void KeepDamaged(const std::string& path);
    static engine::Bytes Decode(const std::string& text, const std::string& path);
    void SaveDataTravelling(engine::ByteView serialized, const std::string& path);
    void SaveDataPrefs(engine::ByteView serialized, const std::string& path);
    std::string OldFile(const std::string& path) const;
};

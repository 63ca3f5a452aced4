#pragma once

#include "engine/core/Dictionary.h"
#include "engine/files/Json.h"

#include <map>
#include <optional>
#include <string>

/// Preferences by key: whole numbers, fractions and texts.
using NativeData = engine::Dictionary<std::string, engine::JsonValue>;

/// The two copies that `NativeDataStorage` keeps.
class AndroidNativeDataStorageData
{
public:
    static NativeData& OnlineDictionary() { return online; }
    static NativeData& OfflineDictionary() { return offline; }

    static void OverrideOnlineDictionary(NativeData data = {}) { online = std::move(data); }
    static void OverrideOfflineDictionary(NativeData data = {}) { offline = std::move(data); }

    /// The copy that serves reads and writes in the present state; null when none does.
    static NativeData* ServingDictionary();

    // --- What the player has changed since the cloud was last written

    /// By key; nothing for a value that was removed.
    using Changes = std::map<std::string, std::optional<engine::JsonValue>>;

    static void RememberChange(const std::string& key, std::optional<engine::JsonValue> value);
    static const Changes& UnsentChanges() { return changes; }

    /// These are in the cloud now; those that have changed again meanwhile stay.
    static void ForgetChanges(const Changes& sent);
    static void ForgetChanges() { changes.clear(); }

    /// Lays them over the copy of the cloud that another device has written.
    static void RepeatChanges();

    /// The stored form of a copy, a JSON object. Reading throws an engine::JsonError for a text
    /// that is damaged; any other value is an empty copy.
    static std::string Write(const NativeData& data);
    static NativeData Read(const std::string& json);

private:
    static inline NativeData online;
    static inline NativeData offline;
    static inline Changes changes;
};

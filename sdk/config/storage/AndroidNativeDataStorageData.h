#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/OnePerWorld.h"
#include "engine/files/Json.h"

#include <map>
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

    // --- What the player has changed since the cloud was last written, also in earlier sessions

    /// By key; null for a value that was removed.
    using Changes = std::map<std::string, engine::JsonValue>;

    static void LoadChanges();
    static void RememberChange(const std::string& key, engine::JsonValue value);
    static const Changes& UnsentChanges() { return changes; }

    /// These are in the cloud now; those that have changed again meanwhile stay.
    static void ForgetChanges(const Changes& sent);
    static void ForgetChanges();

    /// The cloud may have them although its answer never came: another device may have changed the
    /// same since, and wins.
    static void ForgetChangesThatArrived();

    /// For a device that is new to the player: what they have chosen elsewhere wins.
    static void ForgetChangesOfKnownKeys();

    /// Lays them over a copy that may not know of them.
    static void RepeatChanges(NativeData& copy);

    /// The stored form of a copy, a JSON object. Reading throws an engine::JsonError for a text
    /// that is damaged; any other value is an empty copy.
    static std::string Write(const NativeData& data);
    static NativeData Read(const std::string& json);

private:
    static void StoreChanges();

    static inline engine::PerWorld<NativeData> online;
    static inline engine::PerWorld<NativeData> offline;
    static inline engine::PerWorld<Changes> changes;
};

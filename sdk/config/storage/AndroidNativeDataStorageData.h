#pragma once

#include "engine/core/Dictionary.h"
#include "engine/files/Json.h"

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

    /// The stored form of a copy, a JSON object. Text that is none reads as an empty copy.
    static std::string Write(const NativeData& data);
    static NativeData Read(const std::string& json);

private:
    static inline NativeData online;
    static inline NativeData offline;
};

/*
 * Adapts the SDK's storage to the interface through which RemotePrefsAgent reaches the travelling
 * store. The object listens for state changes from its construction on and answers isAvailable
 * from the last state it noted.
 */
#pragma once

#include "engine/core/Ref.h"
#include "game/saving/IRemotePrefsNative.h"
#include "sdk/config/storage/NativeDataStorage.h"

/// The SDK's store, which the player's sign-in opens.
class RemotePrefsAndroid final : public IRemotePrefsNative, public engine::Referable
{
public:
    RemotePrefsAndroid();

    bool isAvailable() const override;

    void Synchronize() override;
    void ResetAllValues() override;

    void SetInt(const std::string& key, int value) override;
    void SetString(const std::string& key, const std::string& value) override;
    void SetFloat(const std::string& key, float value) override;

    int GetInt(const std::string& key, int defaultValue) const override;
    std::string GetString(const std::string& key, const std::string& defaultValue) const override;
    float GetFloat(const std::string& key, float defaultValue) const override;

private:
    // Announces a finished load first and notes the state afterwards; the order matters to readers
    // in between.
    void HandleStateChange(NativeDataStorage::SystemState state);

    // Set by the constructor, then only by HandleStateChange.
    NativeDataStorage::SystemState currentSaveState;
};

#pragma once

#include <string>

/// A store of preferences that follows the player from device to device.
class IRemotePrefsNative
{
public:
    virtual ~IRemotePrefsNative() = default;

    /// Whether it serves now; the other calls need that.
    virtual bool isAvailable() const = 0;

    virtual void Synchronize() = 0;
    virtual void ResetAllValues() = 0;

    virtual void SetInt(const std::string& key, int value) = 0;
    virtual void SetString(const std::string& key, const std::string& value) = 0;
    virtual void SetFloat(const std::string& key, float value) = 0;

    virtual int GetInt(const std::string& key, int defaultValue = 0) const = 0;
    virtual std::string GetString(const std::string& key,
                                  const std::string& defaultValue = "") const = 0;
    virtual float GetFloat(const std::string& key, float defaultValue = 0.0f) const = 0;
};

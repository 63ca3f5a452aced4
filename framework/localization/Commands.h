#pragma once

#include "engine/core/Component.h"

#include <string>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// What events of a scene can call. Each command takes what it needs from a component. Where the
/// build has no such service, the log says so.
namespace Stavix::Data
{

class SetStringPropertyParam final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetStringPropertyParam>& type);

    std::string propertyKey;
    std::string propertyValue;
};

class SetBoolPropertyParam final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetBoolPropertyParam>& type);

    std::string propertyKey;
    bool propertyValue = false;
};

class DataCommands
{
public:
    static void SetStringProperty(const SetStringPropertyParam& param);
    static void SetBoolProperty(const SetBoolPropertyParam& param);
};

} // namespace Stavix::Data

namespace Stavix::Localization
{

class LanguageParam final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LanguageParam>& type);

    std::string language;
};

class LocalizationCommands
{
public:
    static void SetActiveLanguage(const LanguageParam& param);
};

} // namespace Stavix::Localization

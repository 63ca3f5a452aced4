#pragma once

#include "engine/core/Component.h"

#include <string>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// What events of a scene can call: a component holds what its command needs, and has a method of
/// the command's name. Where the build has no such service, the log says so.
namespace Stavix::Data
{

class SetStringPropertyParam final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetStringPropertyParam>& type);

    void SetStringProperty();

    std::string propertyKey;
    std::string propertyValue;
};

class SetBoolPropertyParam final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetBoolPropertyParam>& type);

    void SetBoolProperty();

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

    void SetActiveLanguage();

    std::string language;
};

class LocalizationCommands
{
public:
    static void SetActiveLanguage(const LanguageParam& param);
};

} // namespace Stavix::Localization

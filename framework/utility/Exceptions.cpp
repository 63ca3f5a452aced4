/*
 * Decides whether a reported error is thrown or merely logged. Initialize subscribes Follow to one
 * configuration property, and Follow turns its text into the static flag that Throw reads.
 * Deinitialize ends the subscription but leaves the flag as it last was.
 */
#include "framework/utility/Exceptions.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/data/PropertyTree.h"

namespace Stavix
{
namespace
{

constexpr std::string_view throwExceptionsPropertyPath = "throwExceptions";

PropertyPtr throwExceptionsProperty; ///< null while no setting is followed

} // namespace

void Exceptions::Initialize(const PropertyTree* diagnosticsConfig)
{
    // Without this, a second call would leave Follow subscribed to the earlier property.
    Deinitialize();
    throwExceptionsProperty = diagnosticsConfig != nullptr
                                  ? diagnosticsConfig->GetProperty(throwExceptionsPropertyPath)
                                  : nullptr;
    if (throwExceptionsProperty != nullptr)
    {
        throwExceptionsProperty->ValueChanged.Add(&Exceptions::Follow);
    }
    // The event tells of later changes, so the present value is applied by hand.
    Follow(throwExceptionsProperty != nullptr ? throwExceptionsProperty->Value() : "true");
}

void Exceptions::Deinitialize()
{
    if (throwExceptionsProperty != nullptr)
    {
        throwExceptionsProperty->ValueChanged.Remove(&Exceptions::Follow);
        throwExceptionsProperty = nullptr;
    }
}

// "True" and "true" switch throwing on; "false", "0" or an empty text leave errors to the log.
void Exceptions::Follow(const std::string& value)
{
    // A patch that was withdrawn leaves "null".
    throwExceptions = value == "null" || engine::EqualIgnoringCase(value, "true");
}

void Exceptions::Report(const std::exception& error)
{
    WouldThrow(error);
    engine::LogError(std::string("Exception has not been thrown! ") + error.what());
}

} // namespace Stavix

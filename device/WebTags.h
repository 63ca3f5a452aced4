#pragma once

#include "device/Replaceable.h"

#include <string>

namespace device
{

/// The native web view that plays adverts made as web pages. What becomes of them it tells the
/// object "PMWKTagsManager". This one is not available: it shows nothing and tells nothing.
class WebTags : public Replaceable<WebTags>
{
public:
    virtual ~WebTags() = default;

    /// @param type "interstitial" or "video"
    virtual void Load(const std::string& /*url*/, const std::string& /*type*/) {}
    virtual void Show(const std::string& /*type*/) {}
};

} // namespace device

#pragma once

#include <memory>

namespace engine
{

/// What the graphics device keeps of an asset. The device makes it when the asset is first drawn;
/// without a device there is none.
class GpuCopy
{
public:
    virtual ~GpuCopy() = default;
};

/// Where an asset holds its copy. Copies of the asset begin without one.
struct GpuSlot
{
    GpuSlot() = default;
    GpuSlot(const GpuSlot&) {}
    GpuSlot& operator=(const GpuSlot&)
    {
        copy = nullptr;
        isOutdated = true;
        return *this;
    }

    std::unique_ptr<GpuCopy> copy;
    bool isOutdated = true; ///< the asset has changed since the copy was made
};

} // namespace engine

#pragma once

/// A place to park in precisely, as the display of the precision sees it.
class IParkingPoint
{
public:
    virtual ~IParkingPoint() = default;

    /// 0..1.
    virtual float RequiredPrecision() const = 0;
    virtual float ParkingPrecision() const = 0;
    virtual bool IsInFinishZone() const = 0;
};

#pragma once

namespace engine
{

/// The clock on the wall, given to the world from outside.
class Clock
{
public:
    virtual ~Clock() = default;

    /// Seconds since some fixed moment; never runs backwards.
    virtual double Seconds() const = 0;
};

/// The machine's own clock.
class SystemClock final : public Clock
{
public:
    double Seconds() const override;
};

/// A clock that is moved by hand.
class ManualClock final : public Clock
{
public:
    double Seconds() const override { return seconds; }
    void Advance(double duration) { seconds += duration; }

private:
    double seconds = 0.0;
};

} // namespace engine

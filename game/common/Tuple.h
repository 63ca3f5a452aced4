#pragma once

/// Two things that belong together.
template <class T, class U>
struct Tuple
{
    T first{};
    U second{};

    bool operator==(const Tuple&) const = default;
};

#pragma once

/// Blocked for as long as somebody blocks it; several may at once.
class PMSemafor
{
public:
    void Block() { ++count; }

    /// Takes one block away, if there is any.
    void Unblock() { count -= count > 0 ? 1 : 0; }
    bool IsBlocked() const { return count > 0; }

private:
    int count = 0;
};

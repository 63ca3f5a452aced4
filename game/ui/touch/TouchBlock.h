#pragma once

/// Takes the touches of the game's interface away for somebody: an advert, a window that moves, a
/// dialog of the phone. It gives them back once, however often it is asked to, and when it dies at
/// the latest. Touches work while nobody blocks them.
class TouchBlock
{
public:
    TouchBlock() = default;
    ~TouchBlock() { Release(); }
    TouchBlock(const TouchBlock&) = delete;
    TouchBlock& operator=(const TouchBlock&) = delete;

    void Take() { Set(true); }
    void Release() { Set(false); }
    void Set(bool block)
    {
        if (isTaken != block)
        {
            isTaken = block;
            count += block ? 1 : -1;
        }
    }

    bool IsTaken() const { return isTaken; }

    static bool AreTouchesBlocked() { return count > 0; }

private:
    static inline int count = 0;
    bool isTaken = false;
};

#pragma once

/// All that a recorder remembers of its object.
class IObjectState
{
public:
    virtual ~IObjectState() = default;
};

/// Remembers an object's past and can put it back there. All times are those of the level's clock,
/// s.
class IObjectStateRecorder
{
public:
    virtual ~IObjectStateRecorder() = default;

    virtual const IObjectState& ObjectState() const = 0;
    virtual float BufferLengthSeconds() const = 0;

    /// Makes room for so many seconds, and keeps what it remembers as far as there is room.
    virtual void InitObject(float bufferLengthSeconds) = 0;

    /// A rewind begins at the present moment, or ends at the one from which play goes on.
    virtual void StartRewind(float time) = 0;
    virtual void StopRewind(float time) = 0;

    virtual void RecordFrame(float time) = 0;

    /// Shows the object as it was.
    virtual void SetFrame(float time) = 0;

    /// Forgets everything.
    virtual void Reset() = 0;
};

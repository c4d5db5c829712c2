namespace Vantorel.Engine;

/// <summary>A part of the engine that has its own place in the frame. <see cref="FrameParts"/> lists them all.</summary>
abstract class FramePart
{
    /// <summary>Called once in each frame, when its step has come.</summary>
    public abstract void Run();

    /// <summary>Forgets everything, so that the next test starts as a new program does.</summary>
    public virtual void Reset() { }
}

namespace Vantorel.Engine;

/// <summary>What a routine waits for between two steps. No wait at all means the next frame.</summary>
public abstract class Wait
{
    internal Wait() { }
}

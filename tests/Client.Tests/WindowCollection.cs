namespace Vantorel.Tests;

/// <summary>Tests with a window. They come after all others, since once there is one every frame is drawn.</summary>
[CollectionDefinition(Name, DisableParallelization = true)]
public sealed class WindowCollection
{
    public const string Name = "window";
}

namespace Vantorel.Engine.Tests;

/// <summary>The drawings of the content files.</summary>
[Collection("engine")]
public sealed class SpriteTests : IDisposable
{
    public void Dispose() => MainLoop.Reset();

    [Fact]
    public void Every_drawing_can_be_painted()
    {
        // What is wrong in one is told with file and line.
        foreach (var name in Sprites.Names)
            if (Sprite.Named(name)?.Drawing is { } drawing)
                Assert.True(Atlas.Drawing(drawing, drawing.Size * 1.3f, 1.5f).Width > 0, name);
    }
}

using Vantorel.Engine;
using Vantorel.Engine.Tests;

namespace Vantorel.Tests;

public sealed class KitTests : EngineTest
{
    /// <summary>The sheet is tests/Client.Tests/Pictures/kit.png.</summary>
    [Fact]
    public void All_widgets_look_as_they_did()
    {
        using var sheet = Photographer.Take(new KitSheet(), 640, 960, after: 0.5);
        Pictures.AssertAsBefore("kit", sheet);
    }
}

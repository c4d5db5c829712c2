namespace Vantorel.Engine;

/// <summary>The shadows of one picture, ready to be laid over its scenery before anybody stands there.</summary>
/// <param name="Mapped">The space into which those fall that have a map.</param>
readonly record struct DrawnShadows(ShadowGround? Ground, Box Mapped)
{
    public static readonly DrawnShadows None = new(null, Box.Empty);

    public void Lay(in View view, DrawList scene)
    {
        Ground?.Lay(view);
        if (!Mapped.IsEmpty)
            scene.DrawSceneryAgain(ShadowMap.Shade, Mapped);
    }
}

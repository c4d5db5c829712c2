namespace Vantorel.Engine;

/// <summary>The shadows of one picture, ready to be laid over its scenery before anybody stands there.</summary>
readonly record struct DrawnShadows(ShadowGround? Ground, bool AreMapped)
{
    public void Lay(in View view, DrawList scene)
    {
        Ground?.Lay(view);
        if (AreMapped)
            ShadowMap.Lay(scene);
    }
}

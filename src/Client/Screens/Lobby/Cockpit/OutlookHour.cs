using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The hour at which the Bridge sees an arena: the colours of its sky and of all that lies below it.</summary>
public sealed class OutlookHour
{
    const string Prefix = "outlook_", UsualPlace = "high_terrace";

    /// <summary>The sky, from the clouds up. The last one tells arenas apart.</summary>
    public Vector4 Horizon, Low, Middle, Zenith;

    /// <summary>The sun above the horizon, or the moon, and the glow around it.</summary>
    public Vector4 Sun;

    /// <summary>The light: what falls from the side, from above and from below, and on edges.</summary>
    public Vector4 Key, Above, Below, Rim;

    /// <summary>What far things fade into.</summary>
    public Vector4 Air;

    /// <summary>Over the floor, which is painted with the light of its battles.</summary>
    public Vector4 Floor = Vector4.One;

    /// <summary>The palette of the sea of clouds.</summary>
    public string Clouds = "dawn";

    /// <summary>An arena that has none is seen at dawn.</summary>
    public static OutlookHour Of(ArenaSceneViewControllerBase arena) =>
        At(arena.Object.GetBelow<EnvCubemapHolder>()?.Place ?? UsualPlace) ?? At(UsualPlace)!;

    public static OutlookHour? At(string place) => Resources.Load<OutlookHour>(Prefix + place);
}

using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets the clips of a beam play its hum: how loud and how high it is, as parts of what it is by itself.</summary>
public sealed class PrismaticRaySoundParamTranslate : Component
{
    public float RaySoundVolume = 1, RaySoundPitch = 1;
}

using Vantorel.Engine;

namespace Vorrak;

/// <summary>What the whole Captain does while one of his hands is at work.</summary>
public sealed class HeroSpecialAnimationSet
{
    public Clip? ForLH, ForTorso, ForRH;
}

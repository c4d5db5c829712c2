using Vantorel.Engine;

namespace Vorrak;

/// <summary>The Sky Letter. In a battle its next letter glows in the box.</summary>
public sealed class ArenaHeroStrikeArm : ArenaHeroAbilityArm
{
    public SceneObject RocketHighlight = null!;

    public override void OnInstantiate(Actor? in_logicActor)
    {
        base.OnInstantiate(in_logicActor);
        RocketHighlight.Active = true;
    }

    public override void OnInstantiate()
    {
        RocketHighlight.Active = false;
        base.OnInstantiate();
    }
}

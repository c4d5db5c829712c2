namespace Vorrak;

/// <summary>Shows a charge that lies there until it goes off.</summary>
public sealed class ArcBombViewController : ArenaViewControllerBase
{
    const string EXPLOSION_NAME = "ArcExplosion";
    const float EXPLOSION_TIME_LENGTH = 5;

    public override void OnStateChange(StateType in_state, bool in_instantly)
    {
        base.OnStateChange(in_state, in_instantly);
        if (in_state == StateType.Dead)
            Effect.Play(EXPLOSION_NAME, Object.Position, EXPLOSION_TIME_LENGTH);
    }
}

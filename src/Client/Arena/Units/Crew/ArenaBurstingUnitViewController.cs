namespace Vorrak;

/// <summary>Shows somebody whose attack is his end: he bursts, and leaves nothing that could fall over.</summary>
public abstract class ArenaBurstingUnitViewController : ArenaUnitViewController
{
    public override void OnDeath()
    {
        if (Record is { ActorObj.ActorData.AttackWas: true })
        {
            OnBlow();
            Burst();
            SetNewAfterDeathTimelenght(0, 0);
        }
        base.OnDeath();
    }

    protected virtual void Burst() => OnCue("burst");
}

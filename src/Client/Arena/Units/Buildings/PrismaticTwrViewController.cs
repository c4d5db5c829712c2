namespace Vorrak;

/// <summary>Shows a Sunpetal: one steady beam, and petals that turn with its heat.</summary>
public sealed class PrismaticTwrViewController : ArenaTowerViewController, IPrismaticRayUser
{
    public PetalCrown Crown = new();

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        Crown.Begin(this);
    }

    public void SetRayOverheatState(PrismaticStates in_state) => Crown.SetHeat(in_state);

    public override void OnFreezedStateChange(bool in_isFreezed)
    {
        base.OnFreezedStateChange(in_isFreezed);
        Crown.SetFrozen(in_isFreezed);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        Crown.FlyOff(this);
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        Crown.End();
    }

    protected override void OnLateFrame() => Crown.Update(this);
}

namespace Vorrak;

/// <summary>The Lantern Dome: a small dome in the hand fills with light until the next large one is ready.</summary>
public sealed class ArenaHeroShieldArm : ArenaHeroAbilityArm
{
    public VfxInstfntiateProperties ShieldFX = new();
    public string ShieldNameBlue = "", ShieldNameRed = "";

    public override void OnInstantiate(Actor? in_logicActor)
    {
        SetupEnergyShield(in_logicActor?.IsEnemy ?? false);
        base.OnInstantiate(in_logicActor);
    }

    public override void OnInstantiate()
    {
        SetupEnergyShield(false);
        base.OnInstantiate();
    }

    public void SetupEnergyShield(bool in_IsEnemy)
    {
        ClearAllLinkedVfxImpl();
        ShieldFX.Name = in_IsEnemy ? ShieldNameRed : ShieldNameBlue;
        ShieldFX.CreateVFX(out var dome);
        ChargeAnimationVC = dome?.Get<AnimatorViewController>();
    }

    public override void ClearAllLinkedVfxImpl()
    {
        base.ClearAllLinkedVfxImpl();
        ChargeAnimationVC = null;
    }
}

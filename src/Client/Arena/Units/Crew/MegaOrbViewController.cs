using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Paper Moon: it loses a petal with each third of its health, shines less, and bursts when it comes down.</summary>
[Awaits(nameof(MakeSphereDestroy_fromAnimation))]
public sealed class MegaOrbViewController : ArenaUnitViewController
{
    const int STAGE_COUNT = 3;
    const string BreakStageSound = "MegaOrb_damageStage";

    int breakStage;

    /// <summary>Its colours in each stage, by their names in content/palettes.</summary>
    public string[] BreakStageMaterialSetList = [];
    public ModelRenderer CoreRenderer = null!;

    /// <summary>The petals in the order in which they fall. All fly in the same way.</summary>
    public BreakApart[] Petals = [];

    /// <summary>The ball of paper, and what is seen when it bursts.</summary>
    public SceneObject SphereObj = null!;
    public VfxInstfntiateProperties SphereDestroyVFX = new(), SphereDestroyShockwaveVFX = new(), SphereDestroySmokeVFX = new();

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        breakStage = 0;
        SphereObj.Active = true;
        CoreRenderer.Palette = BreakStageMaterialSetList[0];
    }

    /// <summary>Who is mended gets his petals back.</summary>
    public override void OnChangeHP(int in_currentHP, float in_relativeHP)
    {
        base.OnChangeHP(in_currentHP, in_relativeHP);
        var stage = Math.Clamp((int)MathF.Floor((1 - in_relativeHP) * STAGE_COUNT), 0, STAGE_COUNT - 1);
        if (stage != breakStage)
            ApplyBreakStage(stage);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        for (var i = breakStage; i < Petals.Length; i++)
            Petals[i].Play(this);
    }

    /// <summary>Called by clips.</summary>
    public void MakeSphereDestroy_fromAnimation()
    {
        SphereObj.Active = false;
        SphereDestroyVFX.CreateVFX(out var burst);
        burst?.Get<MegaOrbSphereDestroyViewController>()?.Setup(BreakStageMaterialSetList[breakStage]);
        SphereDestroySmokeVFX.CreateVFX();
        SphereDestroyShockwaveVFX.CreateVFX();
    }

    void ApplyBreakStage(int stage)
    {
        if (breakStage < stage)
            PlaySoundFromController(BreakStageSound);
        for (var i = 0; i < Petals.Length; i++)
            if (i >= stage)
                Petals[i].MakeWhole();
            else if (i >= breakStage)
                Petals[i].Play(this);
        breakStage = stage;
        CoreRenderer.Palette = BreakStageMaterialSetList[stage];
    }
}

using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows a Ship's Cat. It streaks to its place as a shadow, and there it dissolves into view. On screens it goes on between both for ever.
/// </summary>
public sealed class LurkerViewController : ArenaUnitViewController
{
    const string ATTACK_ROAR_SOUND_NAME = "Lurker_roar";
    const int ROAR_EVERY_N_ATTACK = 2;

    static readonly Vector4 shadow = new(0.16f, 0.13f, 0.36f, 0.8f), edge = new(0.62f, 0.5f, 1, 0.9f);
    static readonly int outlineColor = Shaders.Id("_OutlineColor");

    readonly BodyEffect dark = new(GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.GHOST);
    readonly BodyBurn dissolve = new();
    AutoDisable[] streak = [];
    Routine? show;
    int attacksAfterRoar;

    /// <summary>How long a change takes in a battle and on a screen, and how long a look stays there, in seconds.</summary>
    public float SwapModeAnimationTimelenght = 0.5f, SwapModeAnimationTimelenghtUI = 4, TimeBetweenSwapTimelenghtUI = 4;

    /// <summary>What the shadow leaves behind.</summary>
    public ParticleSystem TrailPS = null!;
    public Trail TrailBackground = null!;

    /// <summary>It is a shadow, or turning into one.</summary>
    public bool IsHiden { get; private set; }

    public override bool NeedUseTeleportationEffectOnDeploy => false;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        if (streak.Length == 0)
            streak = [new ParticleSystemAutoDisable(TrailPS), new TrailRenderAutoDisable(TrailBackground)];
        foreach (var part in streak)
            part.Clear();
        attacksAfterRoar = 0;
        if (in_actorViewData is not { ActorObj.ActorData.SpawnPathfind: true })
            return;
        IsHiden = true;
        AllowDamageHighlight = false;
        Darken(1);
    }

    public override void OnUISetup()
    {
        base.OnUISetup();
        show = Routines.Start(ShowBothLooks(), this);
    }

    public override void OnEveryTickUpdateStart()
    {
        base.OnEveryTickUpdateStart();
        if (!IsHiden || Record is not { ActorObj.ActorData.SpawnPathfind: false })
            return;
        IsHiden = false;
        show = Routines.Start(Swap(SwapModeAnimationTimelenght, () => Clock.Delta), this);
        ChangeAnimation(StateType.Moving, in_instantly: false, in_playSpeed: 1);
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        var isStreaking = IsHiden && in_state is (StateType.Moving or StateType.Deploy);
        // On a screen it trots on: at full stretch it would not fit into its picture.
        if (isStreaking && Record != null)
            AnimatorController?.SetSpecialState(CrewAnimation.HiddenWalk, in_instantly);
        foreach (var part in streak)
            part.SetActive(isStreaking);
    }

    public override void OnAttackCulmination(bool in_dealDamage)
    {
        base.OnAttackCulmination(in_dealDamage);
        if (++attacksAfterRoar < ROAR_EVERY_N_ATTACK)
            return;
        attacksAfterRoar = 0;
        PlaySoundFromController(ATTACK_ROAR_SOUND_NAME);
    }

    // It was there before anybody saw it. No light builds it up, so whether it can flash is up to its looks alone.
    public override void OnDeployStart() { }
    public override void ClearUnitTeleportationEffect() { }

    public override void OnDeath()
    {
        EndSwap();
        base.OnDeath();
    }

    public override void OnReleaseGameObj()
    {
        EndSwap();
        foreach (var part in streak)
            part.Clear();
        base.OnReleaseGameObj();
    }

    protected override void OnFrame()
    {
        foreach (var part in streak)
            part.Update();
    }

    void Darken(float opacity)
    {
        dark.Values.Set(ShaderPropertyIDHolder.Color, shadow);
        dark.Values.Set(outlineColor, edge);
        dark.Values.Set(ShaderPropertyIDHolder.Opacity, opacity);
        if (dark.Works)
            dark.Show();
        else
            dark.Begin(Object);
    }

    /// <summary>The old look goes, then the new one comes; each takes half of the time.</summary>
    IEnumerator<Wait?> Swap(float seconds, Func<float> frame)
    {
        for (var half = 0; half < 2; half++)
        {
            var isDark = half == 0 != IsHiden;
            for (float part = 0; part < 1; part += frame() / (seconds / 2))
            {
                if (isDark)
                    Darken(half == 0 ? 1 - part : part);
                else
                {
                    if (!dissolve.Burns)
                        dissolve.Begin(Object, ArenaUnitDeathEffectMgr.instance.Look);
                    dissolve.Show(half == 0 ? part : 1 - part);
                }
                yield return null;
            }
            if (half == 0 && isDark)
                dark.End();
            else
                dissolve.End();
        }
        if (IsHiden)
            Darken(1);
        AllowDamageHighlight = !IsHiden;
    }

    // Each look stays for as long as it has taken to come.
    IEnumerator<Wait?> ShowBothLooks()
    {
        yield return Wait.Real(SwapModeAnimationTimelenghtUI);
        while (true)
        {
            yield return Wait.Real(TimeBetweenSwapTimelenghtUI);
            IsHiden = !IsHiden;
            ChangeAnimation(StateType.Moving, in_instantly: false, in_playSpeed: 1);
            yield return Wait.For(Swap(SwapModeAnimationTimelenghtUI, () => Clock.UnscaledDelta));
        }
    }

    void EndSwap()
    {
        show?.Stop();
        show = null;
        dark.End();
        dissolve.End();
        IsHiden = false;
        AllowDamageHighlight = true;
    }
}

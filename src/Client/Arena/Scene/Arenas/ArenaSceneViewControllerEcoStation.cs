using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Moths that doze on their places until the first card is played: then they flutter away, and others go about their business.</summary>
public sealed class ArenaSceneViewControllerEcoStation : ArenaSceneViewControllerBase
{
    readonly List<Moth> moths = [];
    Particle[] buffer = [];
    Routine? comeBack;

    public SceneObject[] places = [];

    /// <summary>The ones that doze, and the ones that fly away. A dozing particle's life is the phase of its wings.</summary>
    public ParticleSystem psWaiting = null!, psFlyaway = null!;

    /// <summary>The ones that are about wherever none doze.</summary>
    public ParticleSystem psDefault = null!;

    /// <summary>How long the frightened ones are seen, in seconds.</summary>
    public float timeBeforeShowingDefaultButterflies = 1;

    // Of those that doze: wing beats and sways a second, and how far they sway.
    public float animSpeedMin = 2, animSpeedMax = 3;
    public float movementSpeedMin = 2, movementSpeedMax = 3;
    public Vector3 movementDistMin, movementDistMax;
    public Curve curvePosX = Curve.Constant(0), curvePosY = Curve.Constant(0), curvePosZ = Curve.Constant(0);

    public override void OnBattleEvent(BattleEventEnum in_event)
    {
        if (in_event != BattleEventEnum.FIRST_CARD_WAS_USED || moths.Count == 0)
            return;
        psFlyaway.Object.Active = true;
        foreach (var moth in moths)
        {
            var place = psWaiting.Object.ToWorld(moth.Place);
            psFlyaway.Emit(new EmitParams { Position = psFlyaway.World ? place : psFlyaway.Object.ToLocal(place) });
        }
        ClearWaiting();
        comeBack = Routines.Start(ComeBack(), this);
    }

    protected override void OnChangeArenaViewModeImpl(ArenaViewModeEnum in_arenaViewMode)
    {
        base.OnChangeArenaViewModeImpl(in_arenaViewMode);
        comeBack?.Stop();
        psFlyaway.Object.Active = false;
        ClearWaiting();
        psDefault.Clear();
        psDefault.Emitting = in_arenaViewMode != ArenaViewModeEnum.BATTLE;
        if (in_arenaViewMode == ArenaViewModeEnum.BATTLE)
            Seat();
    }

    protected override void OnFrame()
    {
        if (moths.Count == 0)
            return;
        for (var i = 0; i < moths.Count; i++)
        {
            var moth = moths[i];
            moth.Wings = (moth.Wings + moth.WingSpeed * Clock.Delta) % 1;
            moth.Sway = (moth.Sway + moth.SwaySpeed * Clock.Delta) % 1;
            buffer[i].Life = moth.Wings + 1;
            buffer[i].Position = moth.Place + new Vector3(curvePosX.At(moth.Sway), curvePosY.At(moth.Sway), curvePosZ.At(moth.Sway)) * moth.Reach;
        }
        psWaiting.Write(buffer);
    }

    IEnumerator<Wait?> ComeBack()
    {
        yield return Wait.Game(timeBeforeShowingDefaultButterflies);
        psFlyaway.Object.Active = false;
        psDefault.Emitting = true;
    }

    void Seat()
    {
        psWaiting.Object.Active = true;
        foreach (var place in places)
        {
            var at = psWaiting.Object.ToLocal(place.Position);
            psWaiting.Emit(new EmitParams { Position = at });
            moths.Add(new Moth
            {
                Place = at,
                Reach = new Vector3(
                    Chance.Range(movementDistMin.X, movementDistMax.X),
                    Chance.Range(movementDistMin.Y, movementDistMax.Y),
                    Chance.Range(movementDistMin.Z, movementDistMax.Z)),
                WingSpeed = Chance.Range(animSpeedMin, animSpeedMax),
                SwaySpeed = Chance.Range(movementSpeedMin, movementSpeedMax),
            });
        }
        buffer = new Particle[moths.Count];
        psWaiting.Read(buffer);
    }

    void ClearWaiting()
    {
        moths.Clear();
        psWaiting.Clear();
        psWaiting.Object.Active = false;
    }

    sealed class Moth
    {
        public Vector3 Place, Reach;
        public float WingSpeed, SwaySpeed;

        // From 0 to 1.
        public float Wings, Sway;
    }
}

using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Health bars and rising numbers over the arena. They are no objects of the scene: views and screens register a bubble and change its
/// values; each frame all of them are written into one list of pictures, which is drawn in one call over the scene.
/// </summary>
public sealed class ProgressBblArenaMgr : SubsystemMgrBase<ProgressBblArenaMgr>
{
    public enum PROGRESS_TYPE_ENUM { MAP_LITE, MAP_MID, MAP_HEAVY, TOWER_MAIN, TOWER_SIDE }

    // In a crowd the bars of the hurt lie over the plates of the unhurt, and among equals the nearer one over the farther.
    static readonly Comparison<ProgressBarBubble> BottomFirst = (a, b) =>
        (a.ProgressIsShown, b.OnScreen.Y, a.OnScreen.X).CompareTo((b.ProgressIsShown, a.OnScreen.Y, b.OnScreen.X));

    readonly List<ProgressBarBubble> bars = [];
    readonly List<EnergyBubble> energies = [];
    readonly List<ReseiveEnergyBubble> gains = [];
    readonly List<GhostBubble> ghosts = [];
    BubblePainter? painter;

    /// <summary>Whether any of them is drawn. The battle says so, and whoever films it may hold them back.</summary>
    public bool Enable { get => field && !BubblesHold.IsAny; set; } = true;

    /// <summary>All health bars that somebody has registered and not given back.</summary>
    public IReadOnlyList<ProgressBarBubble> Bars => bars;

    /// <param name="in_heightOffset">How far above the position the bar hangs, in metres.</param>
    /// <param name="startValue">From 0 to 1.</param>
    public ProgressBarBubble CreateAndRegistryProgressBarBubble(
        Vector3 in_startPos, PROGRESS_TYPE_ENUM in_type, bool in_isEnemy, float in_heightOffset, float startValue)
    {
        var bar = new ProgressBarBubble
        {
            WorldPos = in_startPos,
            Type = in_type,
            IsEnemy = in_isEnemy,
            HeightOffset = in_heightOffset,
            CurrentValue = startValue,
            InertionValue = startValue,
        };
        bars.Add(bar);
        return bar;
    }

    public void UnregistryProgressBarBubble(ProgressBarBubble bubble) => bars.Remove(bubble);

    /// <summary>A number with a flame that rises and goes by itself: what a card has cost, or what was gained.</summary>
    public EnergyBubble CreateAndRegistryEnergyBubble(Vector3 in_startPos, int in_value) => Add(energies, new() { StartPos = in_startPos, Value = in_value });

    /// <summary>Tells that a fallen enemy has left energy.</summary>
    public ReseiveEnergyBubble CreateAndRegistryRecieveEnergyBubble(Vector3 in_startPos) => Add(gains, new() { StartPos = in_startPos });

    /// <summary>What the player has and what the previewed card needs.</summary>
    public GhostBubble CreateAndRegistryGhostBubble(Vector3 in_startPos, int in_availableEnergy, int in_needEnergy) =>
        Add(ghosts, new() { WorldPos = in_startPos, AvalibleEnergy = in_availableEnergy, NeedEnergy = in_needEnergy });

    public void UnregistryGhostBubble(GhostBubble bubble) => ghosts.Remove(bubble);

    /// <summary>Writes all of them anew, where the camera sees their places.</summary>
    /// <param name="in_forceHPCounter">Shows hit points on every bar.</param>
    public void UpdateBubbles(Camera camera, float in_deltaTime, bool in_forceHPCounter)
    {
        painter ??= Resources.Load<ProgressBblArenaPropHolder>(ProgressBblArenaPropHolder.Path) is { } look ? new(look) : null;
        if (painter == null)
            return;
        painter.Begin(camera);
        foreach (var bar in bars)
            bar.OnScreen = painter.Locate(bar.WorldPos + new Vector3(0, bar.HeightOffset, 0));
        bars.Sort(BottomFirst);
        foreach (var bar in bars)
            if (bar.Advance(in_deltaTime, painter.Look))
                painter.Paint(bar, in_forceHPCounter);
        Age(energies, in_deltaTime, painter.Look.EnergyLifetime);
        foreach (var energy in energies)
            painter.Paint(energy);
        Age(gains, in_deltaTime, painter.Look.EnergyLifetime);
        foreach (var gain in gains)
            painter.Paint(gain);
        foreach (var ghost in ghosts)
            painter.Paint(ghost);
    }

    public void Draw()
    {
        if (Enable)
            painter?.Draw();
    }

    static T Add<T>(List<T> list, T bubble)
    {
        list.Add(bubble);
        return bubble;
    }

    static void Age<T>(List<T> rising, float seconds, float lifetime) where T : RisingBubble
    {
        for (var i = rising.Count - 1; i >= 0; i--)
        {
            rising[i].Age += seconds;
            if (rising[i].Age >= lifetime)
                rising.RemoveAt(i);
        }
    }

    public sealed class ProgressBarBubble
    {
        /// <summary>What is left each frame of the lost part that trails behind.</summary>
        const float TrailLeft = 0.8f;

        /// <summary>From which crowding on it is small, and after how many seconds it believes that a crowd has come or gone.</summary>
        const float SmallFrom = 0.3f, ComesAfter = 0.4f, GoesAfter = 2;

        public Vector3 WorldPos;
        public float HeightOffset, CurrentValue;
        public bool ProgressIsShown, AgroIconIsShown, NeedStartBlink, IsEnemy;
        public PROGRESS_TYPE_ENUM Type;
        public int Lvl, HP;

        /// <summary>How many others are around its owner, from 0 to 1. In a crowd it is as small as that of swarm folk, so that faces can be seen.</summary>
        public float Crowding;

        /// <summary>Where the trail ends.</summary>
        internal float InertionValue;
        internal float BlinkValue, FadeValue;
        internal bool IsSmall;
        float doubt;
        internal Vector2 OnScreen;

        /// <summary>False when nothing of it is to be seen any more.</summary>
        internal bool Advance(float seconds, ProgressBblArenaPropHolder look)
        {
            FadeValue = CurrentValue > 0 ? 1 : FadeValue - look.FedeoutSpeed * seconds;
            if (FadeValue <= 0)
                return false;
            FitIn(seconds);
            InertionValue = Math.Max(CurrentValue, float.Lerp(CurrentValue, InertionValue, TrailLeft));
            if (NeedStartBlink)
                BlinkValue = 1;
            NeedStartBlink = false;
            BlinkValue = Math.Max(0, BlinkValue - look.BlinkSpeed * seconds);
            return true;
        }

        void FitIn(float seconds)
        {
            var isCrowded = Type <= PROGRESS_TYPE_ENUM.MAP_HEAVY && Crowding > SmallFrom;
            doubt = isCrowded == IsSmall ? 0 : doubt + seconds;
            if (doubt > (IsSmall ? GoesAfter : ComesAfter))
                IsSmall = isCrowded;
        }
    }

    public abstract class RisingBubble
    {
        public Vector3 StartPos;

        /// <summary>In seconds.</summary>
        internal float Age;
    }

    public sealed class EnergyBubble : RisingBubble
    {
        public int Value;
    }

    public sealed class ReseiveEnergyBubble : RisingBubble;

    public sealed class GhostBubble
    {
        public Vector3 WorldPos;
        public int AvalibleEnergy, NeedEnergy;
    }
}

using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// A side's energy as a row of cells, one for each point. Changes run over the cells as a quick wave, the cell that comes next fills slowly, and
/// a full row shimmers. What a chosen card would take is marked.
/// </summary>
[FrameOrder(30)]
public sealed class DeployEnergyProgressVorrak : Component
{
    const float ANIMATIONS_INTERVAL = 0.05f;
    const float IDLE_ANIMATIONS_INTERVAL = 0.05f;
    const float IdleAnimationStartInterval = 2;
    const float IdleGlowSegmentAlpha = 0.6f;

    readonly List<SegmentState> states = [];
    readonly SegmentWave filling = new(ANIMATIONS_INTERVAL);
    readonly SegmentWave emptying = new(ANIMATIONS_INTERVAL);
    readonly SegmentWave shimmer = new(IDLE_ANIMATIONS_INTERVAL);
    bool initialized;
    int lastEnergy;
    int cost;

    /// <summary>Two signs: whether the point is there, and whether the chosen card would take it.</summary>
    [Flags]
    public enum SegmentState { Empty = 0, EmptySelected = 1, Filled = 2, FilledSelected = 3 }

    public enum SegmentPosition { First = 0, Middle = 1, Last = 2 }

    /// <summary>From the first to the last, each with a player for its clips.</summary>
    public List<Image> Segments = [];

    /// <summary>Over the last cell that has filled.</summary>
    public Image ProgressGlow = null!;

    /// <summary>Walks over a full row.</summary>
    public Image IdleSegmentGlowImage = null!;
    public CanvasGroup IdleSegmentGlow = null!;

    /// <summary>Ends each walk over a full row.</summary>
    public ClipPlayer? StrikeAnimation;
    public ClipPlayer? EnergyCounterAnimation;

    /// <summary>How many cells are full.</summary>
    public WzText EnergyCounter = null!;

    public DeployEnergySegmentSettings FirstSegmentSettings = null!, MiddleSegmentSettings = null!, LastSegmentSettings = null!;

    /// <summary>The part of the next point that is there already.</summary>
    public Image FillSegment = null!;
    public CanvasGroup FillSegmentAlphaGroup = null!;

    /// <summary>The light at the front of it, and how far it moves.</summary>
    public UIRect FillSegmentBlink = null!;
    public Vector2 FillSegmentBlinkMoveRange;

    public string AnimationUpId = "", AnimationIdleId = "", AnimationDownId = "";

    /// <summary>Nothing moves yet. A row begins so, and fills in one wave when it is let go.</summary>
    public bool Locked { get; set; } = true;

    /// <param name="currentEnergy">Without what is kept back for cards on their way.</param>
    /// <param name="lastEnergyTick">When the last point came.</param>
    /// <param name="tickProgress">The part of the current tick that has passed.</param>
    /// <param name="energyTicks">From one point to the next.</param>
    public void SetProgress(int currentEnergy, int realEnergy, int maxEnergy, int currentTick, int lastEnergyTick, float tickProgress, int energyTicks)
    {
        InitializeProgress();
        var part = 0f;
        if (currentEnergy != lastEnergy)
        {
            ResetShimmer();
            Change(currentEnergy);
            PlaceFill(currentEnergy);
            FillSegmentAlphaGroup.Alpha = lastEnergy < 0 ? 1 : 0;
        }
        else if (energyTicks > 0)
        {
            part = (currentTick - lastEnergyTick + tickProgress) / energyTicks;
        }
        if (currentEnergy < Segments.Count)
            SetFillAmount(realEnergy == maxEnergy || !emptying.IsEmpty || currentEnergy < 0 ? 0 : part);
        lastEnergy = currentEnergy;
    }

    /// <summary>Marks the points that a card would take.</summary>
    public void ShowEnergyCost(int value)
    {
        InitializeProgress();
        cost = value;
        for (var i = 0; i < states.Count; i++)
        {
            states[i] = GetCurrentSegmentState(states[i].HasFlag(SegmentState.Filled) ? i + 1 : 0, cost, i);
            Draw(i);
        }
        if (states.FindIndex(state => !state.HasFlag(SegmentState.Filled)) is >= 0 and var next)
            DrawFill(next);
    }

    public void HideEnergyCost() => ShowEnergyCost(0);

    public void InitializeProgress()
    {
        if (!initialized)
            Reset();
    }

    /// <summary>Back to an empty row.</summary>
    public void Reset()
    {
        initialized = true;
        (lastEnergy, cost) = (0, 0);
        filling.Clear();
        emptying.Clear();
        ResetShimmer();
        states.Clear();
        for (var i = 0; i < Segments.Count; i++)
        {
            Still(i);
            states.Add(SegmentState.Empty);
            Draw(i);
        }
        EnergyCounter.text = StringUtils.TextForm(0);
        SetFillAmount(0);
        PlaceFill(0);
        ResetGlow();
        FillSegmentAlphaGroup.Alpha = 0;
    }

    public static SegmentPosition GetSegmentPosition(int segmentIndex, int segmentsCount) =>
        segmentIndex == 0 ? SegmentPosition.First : segmentIndex == segmentsCount - 1 ? SegmentPosition.Last : SegmentPosition.Middle;

    public DeployEnergySegmentSettings GetSegmentSettings(SegmentPosition position) => position switch
    {
        SegmentPosition.First => FirstSegmentSettings,
        SegmentPosition.Last => LastSegmentSettings,
        _ => MiddleSegmentSettings,
    };

    public static Sprite GetSprite(SegmentState state, DeployEnergySegmentSettings settings) => state switch
    {
        SegmentState.EmptySelected => settings.EmptySelectedSprite,
        SegmentState.Filled => settings.FilledSprite,
        SegmentState.FilledSelected => settings.FilledSelectedSprite,
        _ => settings.EmptySprite,
    };

    public static SegmentState GetCurrentSegmentState(int progress, int currentEnergyCostToDisplay, int segmentIndex) =>
        (segmentIndex < progress ? SegmentState.Filled : SegmentState.Empty)
            | (segmentIndex < currentEnergyCostToDisplay ? SegmentState.EmptySelected : SegmentState.Empty);

    protected override void OnLateFrame()
    {
        if (Locked || !initialized)
            return;
        if (lastEnergy >= Segments.Count && filling.IsEmpty && emptying.IsEmpty && shimmer.IsEmpty && shimmer.IsDue)
        {
            ResetShimmer();
            shimmer.Wait(IdleAnimationStartInterval);
            for (var i = 0; i < Segments.Count; i++)
                shimmer.Append(i);
        }
        if (filling.Take(out var segment))
            OnFilled(segment);
        if (emptying.Take(out segment))
            OnEmptied(segment);
        if (shimmer.Take(out segment))
            OnShimmer(segment);
    }

    void OnFilled(int segment)
    {
        Play(segment, AnimationUpId);
        EnergyCounter.text = StringUtils.TextForm(segment + 1);
        Replay(EnergyCounterAnimation);
        if (!filling.IsEmpty)
            return;
        Replay(ProgressGlow.Object.Get<ClipPlayer>());
        ShowFill();
        if (lastEnergy < Segments.Count)
            return;
        shimmer.Wait(IdleAnimationStartInterval);
        WzAudioManager.get.PlaySound2D("oil_full");
    }

    void OnEmptied(int segment)
    {
        Play(segment, AnimationDownId);
        EnergyCounter.text = StringUtils.TextForm(segment);
        if (emptying.IsEmpty)
            ShowFill();
    }

    void OnShimmer(int segment)
    {
        Replay(PlayerOf(segment), AnimationIdleId);
        Place(IdleSegmentGlowImage, segment);
        IdleSegmentGlow.Alpha = IdleGlowSegmentAlpha;
        if (!shimmer.IsEmpty)
            return;
        IdleSegmentGlow.Alpha = 0;
        shimmer.Wait(IdleAnimationStartInterval);
        Replay(StrikeAnimation);
    }

    // Cells empty from the right and fill from the left.
    void Change(int energy)
    {
        for (var i = 0; i < states.Count; i++)
        {
            var state = GetCurrentSegmentState(energy, cost, i);
            if (states[i] == state)
                continue;
            states[i] = state;
            Still(i);
            if (i < energy)
            {
                emptying.Remove(i);
                filling.Append(i);
            }
            else
            {
                filling.Remove(i);
                emptying.InsertFromRight(i);
            }
        }
        if (filling.Last is not { } last)
            return;
        ResetGlow();
        Place(ProgressGlow, last);
    }

    void PlaceFill(int energy)
    {
        var next = Math.Clamp(energy, 0, Segments.Count - 1);
        DrawFill(next);
        Place(FillSegment, next);
    }

    void SetFillAmount(float part)
    {
        FillSegment.FillAmount = part;
        FillSegmentBlink.AnchoredPosition = new(float.Lerp(FillSegmentBlinkMoveRange.X, FillSegmentBlinkMoveRange.Y, Math.Clamp(part, 0, 1)), 0);
    }

    void ShowFill() => FillSegmentAlphaGroup.Alpha = lastEnergy >= 0 && lastEnergy < Segments.Count ? 1 : 0;

    void Play(int segment, string clip)
    {
        Replay(PlayerOf(segment), clip);
        Draw(segment);
    }

    void Still(int segment)
    {
        PlayerOf(segment).Stop();
        Segments[segment].Object.LocalScale = Vector3.One;
    }

    void ResetShimmer()
    {
        while (shimmer.Last is { } segment)
        {
            Still(segment);
            shimmer.Remove(segment);
        }
        IdleSegmentGlow.Alpha = 0;
    }

    void ResetGlow()
    {
        ProgressGlow.Object.Get<ClipPlayer>()?.Stop();
        ProgressGlow.Object.Get<CanvasGroup>()?.Alpha = 0;
    }

    void Draw(int segment) => Segments[segment].Sprite = GetSprite(states[segment], SettingsOf(segment));

    void DrawFill(int segment) =>
        FillSegment.Sprite = GetSprite(states[segment] == SegmentState.EmptySelected ? SegmentState.FilledSelected : SegmentState.Filled, SettingsOf(segment));

    void Place(Image what, int segment) => what.Rect.AnchoredPosition = Segments[segment].Rect.AnchoredPosition;

    DeployEnergySegmentSettings SettingsOf(int segment) => GetSegmentSettings(GetSegmentPosition(segment, Segments.Count));

    ClipPlayer PlayerOf(int segment) => Segments[segment].Object.Get<ClipPlayer>()!;

    static void Replay(ClipPlayer? player, string? clip = null)
    {
        player?.Stop();
        player?.Play(clip);
    }
}

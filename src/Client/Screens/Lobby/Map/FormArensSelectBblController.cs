using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The labels over the wheel of arenas: the Shine that each arena takes, and the player, who rides on the tip of his progress. The wheel says where they hang.
/// </summary>
public sealed class FormArensSelectBblController : Component
{
    const float PointedScale = 1.25f;

    readonly List<ArenaBubble> arenas = [];
    PlayerBubble? player;
    float position, progress;
    float opacity = 1;
    Vector2 size;
    int? pointedAt;

    /// <summary>Sees the wheel.</summary>
    public Camera TargetCamera = null!;

    /// <summary>Copied for each arena.</summary>
    public SceneObject ArenaBblRef = null!;
    public SceneObject PlayerBbl = null!;

    /// <summary>How near a label counts as, from 0 to 1, by its distance from the front in arenas.</summary>
    public Curve ColorNoteLineMixCurve = Curve.Constant(1);

    public Vector4 AvalibleNoteColorNear, AvalibleNoteColorFar, UnavalibleNoteColorNear, UnavalibleNoteColorFar;
    public Vector4 AvalibleTextColorNear, AvalibleTextColorFar, UnavalibleTextColorNear, UnavalibleTextColorFar;
    public Material? AvalibleNoteMaterial, UnavalibleNoteMaterial;

    /// <summary>How far the labels lie from what they belong to, by the same distance, in units of so many of the canvas.</summary>
    public float BblOffsetMul = 100;
    public Curve ArenaBblNoteRootOffsetCurve_X = Curve.Constant(0), ArenaBblNoteRootOffsetCurve_Y = Curve.Constant(0);
    public Curve PlayerBblNoteRootOffsetCurve_X = Curve.Constant(0), PlayerBblNoteRootOffsetCurve_Y = Curve.Constant(0);

    /// <summary>What its label says of an arena.</summary>
    public sealed record BubbleArenaDesc(int Code, string Name, int TrophyLimit);

    UIRect Ground => field ??= Object.Get<UIRect>()!;

    /// <param name="parent">What the label belongs to.</param>
    public void AddArenaBbl(SceneObject parent, BubbleArenaDesc arena, int index, bool isAvailable)
    {
        var made = ArenaBblRef.Copy(Object);
        made.Name = $"ArenaBblWidget_{arena.Code}";
        made.Active = true;
        if (made.Get<FormArensSelectBblWidget>() is not { } widget)
            return;
        widget.OnInstantiateForArena(arena, isLocked: !isAvailable, isAvailable ? AvalibleNoteMaterial : UnavalibleNoteMaterial);
        arenas.Add(new(widget, parent, index, isAvailable));
    }

    /// <param name="startFame">From where the count begins.</param>
    /// <param name="waitTime">Seconds before it, as <paramref name="progressTime"/> are those that it takes.</param>
    public void AddPlayerBbl(SceneObject parent, int index, string name, int fame, int startFame, float waitTime, float progressTime)
    {
        if (PlayerBbl.Get<FormArensSelectBblWidget>() is not { } widget)
            return;
        PlayerBbl.Active = true;
        widget.OnInstantiateForPlayer(name, fame);
        player = new(widget, parent, index, () => widget.StartPlayerBblRiseUpFameAnimation(name, fame, startFame, waitTime, progressTime));
    }

    /// <param name="logicPosition">The arena in front.</param>
    public void UpdateArenaBbls(float logicPosition)
    {
        position = logicPosition;
        foreach (var arena in arenas)
            Place(arena);
    }

    /// <param name="progressValue">The player's way to the next arena, from 0 to 1.</param>
    public void UpdatePlayerBblPos(float logicPosition, float progressValue)
    {
        (position, progress) = (logicPosition, progressValue);
        PlacePlayer();
    }

    /// <summary>The label of an island that can be pressed lights up under the mouse.</summary>
    public void PointAt(int? arena)
    {
        if (arena == pointedAt)
            return;
        pointedAt = arena;
        UpdateArenaBbls(position);
    }

    public void HideAllArensBbls() => SetOpacity(0);

    public void StartFadeinAnimationForArensBbls(float time) => Routines.Start(FadeIn(time), this);

    /// <summary>The player moves and counts.</summary>
    public void OnStartProgressAnimation()
    {
        if (player == null)
            return;
        player.NeedUpdatePos = true;
        player.Count();
    }

    public void OnStopProgressAnimation() => player?.NeedUpdatePos = false;

    /// <summary>Where a point of the scene lies, from the middle of the canvas.</summary>
    public Vector2 GetUIScreenPosFromSceneWorldPos(Vector3 world)
    {
        var seen = TargetCamera.ToViewport(world);
        return new Vector2(seen.X - 0.5f, seen.Y - 0.5f) * Ground.Size;
    }

    protected override void OnFrame()
    {
        var isResized = size != Ground.Size;
        size = Ground.Size;
        if (isResized)
            UpdateArenaBbls(position);
        if (isResized || player is { NeedUpdatePos: true })
            PlacePlayer();
    }

    void Place(ArenaBubble arena)
    {
        arena.Widget.Object.Active = arena.Parent.ActiveInTree;
        if (!arena.Parent.ActiveInTree)
            return;
        var away = arena.Index - position;
        var anchor = GetUIScreenPosFromSceneWorldPos(arena.Parent.Position);
        var offset = new Vector2(ArenaBblNoteRootOffsetCurve_X.At(away), ArenaBblNoteRootOffsetCurve_Y.At(away)) * BblOffsetMul;
        arena.Widget.UpdatePosition(anchor + offset, anchor + offset / 2);
        var isPointedAt = arena.Index == pointedAt;
        arena.Widget.Object.LocalScale = new(isPointedAt ? PointedScale : 1);
        var (note, text) = isPointedAt ? (AvalibleNoteColorNear, Vector4.One) : ColorsAt(away, arena.IsAvailable);
        arena.Widget.UpdateColor(Seen(note), Seen(text));

        Vector4 Seen(Vector4 color) => color with { W = color.W * opacity };
    }

    void PlacePlayer()
    {
        if (player == null)
            return;
        player.Widget.Object.Active = player.Parent.ActiveInTree;
        if (!player.Parent.ActiveInTree)
            return;
        var away = player.Index + progress - position;
        var anchor = GetUIScreenPosFromSceneWorldPos(player.Parent.Position);
        var offset = new Vector2(PlayerBblNoteRootOffsetCurve_X.At(away), PlayerBblNoteRootOffsetCurve_Y.At(away)) * BblOffsetMul;
        player.Widget.UpdatePosition(anchor + offset, anchor);
        var (note, text) = ColorsAt(away, isAvailable: true);
        player.Widget.UpdateColor(note, text);
    }

    (Vector4 Note, Vector4 Text) ColorsAt(float away, bool isAvailable)
    {
        var near = ColorNoteLineMixCurve.At(away);
        return isAvailable
            ? (Vector4.Lerp(AvalibleNoteColorFar, AvalibleNoteColorNear, near), Vector4.Lerp(AvalibleTextColorFar, AvalibleTextColorNear, near))
            : (Vector4.Lerp(UnavalibleNoteColorFar, UnavalibleNoteColorNear, near), Vector4.Lerp(UnavalibleTextColorFar, UnavalibleTextColorNear, near));
    }

    void SetOpacity(float value)
    {
        opacity = value;
        UpdateArenaBbls(position);
    }

    IEnumerator<Wait?> FadeIn(float time)
    {
        SetOpacity(0);
        for (var part = 0f; part < 1;)
        {
            SetOpacity(part += Clock.Delta / time);
            yield return null;
        }
        SetOpacity(1);
    }

    sealed record ArenaBubble(FormArensSelectBblWidget Widget, SceneObject Parent, int Index, bool IsAvailable);

    sealed record PlayerBubble(FormArensSelectBblWidget Widget, SceneObject Parent, int Index, Action Count)
    {
        /// <summary>What it hangs on moves.</summary>
        public bool NeedUpdatePos { get; set; }
    }
}

using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows one view's buffs: the colour in which it glows, that of the latest one, and the effect that hangs on it for each.</summary>
sealed class BuffHighlights(ArenaViewControllerBase view)
{
    /// <summary>Frost: among the buffs that stop somebody, the one in which nothing of him moves.</summary>
    const int StopsAll = 54003;

    // Highlights that are no buffs of the rules have numbers like them.
    const int Range = 1, Aggro = 2, Custom = 3;

    /// <summary>The lasting colour of a glow, and the one in which it culminates with each beat.</summary>
    static readonly Dictionary<int, (HighlightColorPair Culmination, HighlightColorPair Ambient)> colors = new()
    {
        [Range] = (Fill(255, 255, 255, 180), Fill(255, 255, 255, 180)),
        [Aggro] = (Fill(255, 0, 0, 100), Fill(255, 0, 0, 100)),
        // Tea, Frost, Soup: light enough for the colour of the side to show.
        [54001] = (Fill(255, 178, 60, 90), Fill(255, 224, 140, 36)),
        [StopsAll] = (Fill(146, 255, 255, 110), Fill(146, 255, 255, 110)),
        [54004] = (Fill(200, 255, 60, 76), Fill(110, 190, 50, 36)),
    };

    readonly HashSet<int> applied = [];
    readonly List<int> wanted = [], glowing = [];
    readonly BuffEffects effects = new(view);
    Actor? lastActor;
    int shown = -1;
    bool mustCheck;
    ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM previewed;
    (HighlightColorPair Culmination, HighlightColorPair Ambient)? custom;
    Routine? customEnd;

    public BuffEffects Effects => effects;

    public static bool StopsBody(Actor actor) => actor.BuffsManager.BuffMaxActiveTill(StopsAll) > actor.AIOwner.CurrentTick;

    /// <summary>What the preview of a card asks for shows from the next tick on.</summary>
    public void Preview(ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM type) => (previewed, mustCheck) = (type, true);

    public void SetCustom(HighlightColorPair culmination, HighlightColorPair ambient, float lifetime)
    {
        EndCustom();
        custom = (culmination, ambient);
        if (lifetime > 0)
            customEnd = Routines.Start(ClearLater(lifetime), view);
    }

    public void EndCustom()
    {
        customEnd?.Stop();
        (custom, customEnd, mustCheck) = (null, null, true);
    }

    /// <summary>Each tick.</summary>
    public void Check(Actor actor)
    {
        effects.Thin();
        // After a step back in time the same body can have other buffs.
        mustCheck |= actor != lastActor;
        lastActor = actor;
        if (!view.CanApplayBuffs() || !mustCheck && !actor.BuffsManager.CheckNeedUpdateAppliedBuffsForRender)
            return;
        mustCheck = false;
        wanted.Clear();
        wanted.AddRange(actor.BuffsManager.GetAppliedBuffsCodes());
        if (previewed != ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM.NONE)
            wanted.Add((int)previewed);
        if (custom != null)
            wanted.Add(Custom);
        foreach (var code in applied)
            if (!wanted.Contains(code))
            {
                applied.Remove(code);
                StopGlow(code);
                effects.Release(code);
            }
        foreach (var code in wanted)
            if (applied.Add(code))
            {
                if (Glow(code))
                    glowing.Add(code);
                // The marks only glow; the template "1" is the Captain's pennant.
                if (code > Custom)
                    effects.Apply(code);
            }
    }

    public void Clear()
    {
        applied.Clear();
        glowing.Clear();
        (shown, previewed, lastActor) = (-1, ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM.NONE, null);
        EndCustom();
        mustCheck = false;
        (view as IArenaDamageHighlightUser)?.StopBuffImpl();
        effects.Clear();
    }

    bool Glow(int code)
    {
        if ((code == Custom ? custom : colors.TryGetValue(code, out var known) ? known : null) is not { } pair)
            return false;
        (view as IArenaDamageHighlightUser)?.SetBuffImpl(pair.Culmination, pair.Ambient);
        shown = code;
        return true;
    }

    void StopGlow(int code)
    {
        glowing.Remove(code);
        if (code != shown)
            return;
        shown = -1;
        if (glowing.Count > 0)
            Glow(glowing[^1]);
        else
            (view as IArenaDamageHighlightUser)?.StopBuffImpl();
    }

    IEnumerator<Wait?> ClearLater(float seconds)
    {
        yield return Wait.Game(seconds);
        EndCustom();
    }

    static HighlightColorPair Fill(byte r, byte g, byte b, byte a) => new(HighlightColorPair.Rgba(r, g, b, a), Vector4.Zero);
}

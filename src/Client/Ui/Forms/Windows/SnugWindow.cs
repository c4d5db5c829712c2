using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets a window that could fill the screen end where its content does. It asks the list that stands in it, the sentence that stands there instead, or
/// else its <see cref="WindowColumn"/>; a window that has none of them stays as it is.
/// </summary>
public sealed class SnugWindow : Component
{
    /// <summary>What a sentence with its picture takes.</summary>
    const float Sentence = 260;

    /// <summary>Of the whole window.</summary>
    const float Least = 260;

    /// <summary>Seconds in which the window itself arrives. What comes later moves the board where everybody sees it.</summary>
    const double OpeningTime = 0.3;
    const float Haste = 16;

    /// <summary>Seconds between two looks at what stands in it.</summary>
    const double Pause = 0.1;

    /// <summary>The states in which a form comes and goes, and the part of them in which nobody sees the form yet, but Escape closes it already.</summary>
    const string Arriving = "Showing", Leaving = "Hiding";
    const float Unseen = 0.001f;

    /// <summary>The window with all that stands in it.</summary>
    public UIRect Board = null!;

    readonly List<UIPane> panes = [];
    readonly List<ScrollView> lists = [];
    readonly List<WindowColumn> columns = [];
    RectPlace? whole;
    bool hangs, isTall;
    double openAt, nextLook;
    float saved;
    UIPane? sentence;
    ScrollView? list;
    WindowColumn? column;

    /// <param name="hangs">Its upper edge stays, for the sake of tabs for instance. Others stand in the middle.</param>
    public void Begin(bool hangs, bool isTall)
    {
        (this.hangs, this.isTall) = (hangs, isTall);
        (openAt, nextLook) = (Clock.RealNow + OpeningTime, 0);
    }

    protected override void OnLateFrame()
    {
        var (isNew, isOpening) = (whole == null, Clock.RealNow < openAt);
        if (Clock.RealNow >= nextLook || list is { Works: false } || isNew && isOpening)
            Look();
        if (Spare is not { } spare)
        {
            if (isNew && isOpening)
                HoldBack();
            if (!isNew || isOpening)
                return;
            spare = list == null ? 0 : HeightOf(panes[0]) - Sentence;
        }
        whole ??= RectPlace.Of(Board);
        var wanted = Math.Clamp(saved + spare, 0, Math.Max(0, Board.Size.Y + saved - Least));
        if (MathF.Abs(wanted - saved) >= 0.5f)
            Save(isNew || isOpening || MathF.Abs(wanted - saved) < 1 ? wanted
                : float.Lerp(saved, wanted, 1 - MathF.Exp(-Haste * Clock.UnscaledDelta)));
    }

    // Nobody sees the window before its rows are there. Where they take long, it comes without them, as small as with a sentence.
    void HoldBack()
    {
        if (list == null || Object.Get<Animator>() is not { Enabled: true } motion)
            return;
        if (motion.StateName() == Arriving)
            motion.Play(Arriving, Unseen);
        // Whoever closes it meanwhile would see it for the first time as it goes.
        else if (motion.StateName() == Leaving && motion.StateTime() < 1 - Unseen)
            motion.Play(Leaving, 1 - Unseen);
    }

    /// <summary>How much of the window is empty, or below 0 what it lacks; null where nobody knows.</summary>
    float? Spare => isTall ? -saved
        : sentence != null ? HeightOf(sentence) - Sentence
        : column != null ? column.Object.Parent!.Get<UIRect>()!.Size.Y - HeightOf(column)
        : list is { Content.Size.Y: > 0 } && list.Object.Get<UIScrollList>() is not { HasRows: false }
            ? (list.View?.Size.Y ?? HeightOf(list)) - list.Content.Size.Y
        : null;

    static float HeightOf(Component part) => part.Object.Get<UIRect>()!.Size.Y;

    void Look()
    {
        nextLook = Clock.RealNow + Pause;
        panes.Clear();
        lists.Clear();
        columns.Clear();
        Board.Object.GetAllBelow(panes);
        sentence = panes.Find(static pane => pane.SaysWhy);
        Board.Object.GetAllBelow(lists);
        list = lists.Find(static one => one is { Works: true, Vertical: true });
        Board.Object.GetAllBelow(columns);
        column = columns.FirstOrDefault();
    }

    void Save(float height)
    {
        saved = height;
        var above = hangs ? 0 : saved / 2;
        whole!.Value.Give(Board);
        Board.OffsetMax -= new Vector2(0, above);
        Board.OffsetMin += new Vector2(0, saved - above);
    }
}

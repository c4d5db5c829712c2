using Vantorel.Engine;

namespace Vorrak;

/// <summary>A Captain who takes the result in person, in the room that it leaves: beside it in a wide window, otherwise below it, or not at all.</summary>
public sealed class ResultCaptain : Component
{
    // In units of the layout
    const float Aspect = 0.8f;
    const float LeastHeight = 230, MostHeightBelow = 460, LeastHeightBeside = 380, MostHeightBeside = 600;
    const float ResultWidth = 560;

    string? wanted;
    bool hasEntered, isPlaying;

    public UIRenderer3D View = null!;
    public SceneObject Figure = null!;

    /// <summary>The cards of his parts.</summary>
    public IReadOnlyList<int> Parts = [];

    /// <summary>-1 at the left, 1 at the right.</summary>
    public int Side;

    /// <summary>Marks how far down the result reaches.</summary>
    public UIRect ResultFoot = null!;

    public void Enter()
    {
        hasEntered = true;
        Place();
    }

    /// <param name="state">One of the figure's animator.</param>
    public void Play(string state) => (wanted, isPlaying) = (state, false);

    protected override void OnFrame()
    {
        if (!hasEntered)
            return;
        Place();
        // A figure for which there was no room begins anew when the window grows.
        isPlaying &= View.Works;
        if (isPlaying || wanted == null || View.ObjectToRender?.GetBelow<Animator>() is not { IsReady: true } animator)
            return;
        animator.Play(wanted);
        isPlaying = true;
    }

    void Place()
    {
        var (rect, screen) = (Object.Get<UIRect>()!, FormUtility.GetNormalizedScreenSize());
        var roomBeside = (screen.X - ResultWidth) / 2;
        var isBeside = roomBeside / Aspect >= LeastHeightBeside;
        var height = MathF.Floor(isBeside ? MathF.Min(roomBeside / Aspect, MostHeightBeside)
            : MathF.Min(ResultFoot.Object.Position.Y - Object.Position.Y, MostHeightBelow));
        View.Object.Active = height >= LeastHeight;
        if (!View.Object.Active)
            return;
        rect.SizeDelta = new(height * Aspect, height);
        var x = isBeside ? (ResultWidth + MathF.Min(roomBeside, MostHeightBeside)) / 2 : screen.X / 4;
        rect.AnchoredPosition = rect.AnchoredPosition with { X = Side * x };
        if (View.ObjectToRender == null)
            View.SetObjectToRender(Dressed());
    }

    // Before he stands on his stage: there must be nothing about him that it does not know.
    SceneObject Dressed()
    {
        var figure = Figure.Copy();
        figure.GetBelow<CaptainFigure>(inactiveToo: true)!.Wear(Parts);
        figure.Active = true;
        return figure;
    }
}

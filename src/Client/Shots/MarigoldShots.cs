using Vantorel.Engine;

namespace Vantorel;

/// <summary>Marigold as screens show her: a half figure in a frame.</summary>
public class MarigoldShot : ShotScene
{
    public override string Name => "marigold-half";

    protected virtual string Stage => "MarigoldFrame";

    public override void Build()
    {
        KitSheet.Place("ShotSky");
        var views = new List<UIRenderer3D>();
        KitSheet.Place(Stage).GetAllBelow(views);
        for (var i = 0; i < views.Count; i++)
            Fill(views[i], i);
    }

    protected virtual void Fill(UIRenderer3D view, int number) => Marigold.Enter(view);
}

/// <summary>All of her, between a Deckhand and a Captain</summary>
public sealed class MarigoldWholeShot : MarigoldShot
{
    public override string Name => "marigold-whole";

    protected override string Stage => "MarigoldAshore";

    protected override void Fill(UIRenderer3D view, int number)
    {
        if (number == 0)
            Marigold.Enter(view, whole: true);
        else
            view.SetObjectToRender(Resources.Load<SceneObject>("MarigoldGuests")!.Copy());
    }
}

/// <summary>Everything that she can do, by its place in the list of her gestures</summary>
public sealed class MarigoldGesturesShot : MarigoldShot
{
    public override string Name => "marigold-gestures";

    protected override string Stage => "MarigoldGestures";

    protected override void Fill(UIRenderer3D view, int number) =>
        Render3DRandomAnimationsController.PlayAvatarAnimations(Marigold.Enter(view, whole: true), 0, randomNoAttention: false, forcedAnimation: number);
}

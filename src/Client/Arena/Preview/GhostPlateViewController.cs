using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What lies under the preview of a card: how much ground it takes, and how far it will reach.</summary>
public sealed class GhostPlateViewController : Component
{
    static readonly int Tint = Shaders.Id("_Color");

    readonly List<Renderer> parts = [];
    readonly PropertyBlock values = new();
    bool isLeaving;
    float opacity;

    /// <summary>Leads from the ground to somebody who flies.</summary>
    public SceneObject? VerticalLineGroup;
    public GroundCircle OutsideRangeRadius = null!, InsideRangeRadius = null!;

    /// <summary>In seconds.</summary>
    public float FadeoutTimelenght = 0.25f;

    /// <param name="in_outerRangeRadius">In battle units; below 1 there is no circle.</param>
    /// <param name="in_innerRangeRadius">Whoever is nearer than that can't be reached.</param>
    public void OnInstantiate(bool in_verticalGroupEnable, int in_outerRangeRadius, int in_innerRangeRadius)
    {
        VerticalLineGroup?.Active = in_verticalGroupEnable;
        SetRangeRadius(OutsideRangeRadius, in_outerRangeRadius);
        SetRangeRadius(InsideRangeRadius, in_innerRangeRadius);
        isLeaving = false;
        Fade(1);
    }

    /// <summary>It goes back to the pool, at once or when it has faded away.</summary>
    public void Hide(bool in_instantly)
    {
        if (in_instantly || Clock.Scale == 0)
            ArenaObjectsPool.get.return_object_to_pool(Object);
        else
            isLeaving = true;
    }

    protected override void OnFrame()
    {
        if (!isLeaving)
            return;
        Fade(opacity - Clock.Delta / FadeoutTimelenght);
        if (opacity > 0)
            return;
        isLeaving = false;
        ArenaObjectsPool.get.return_object_to_pool(Object);
    }

    static void SetRangeRadius(GroundCircle circle, int range)
    {
        circle.Object.Active = range >= 1;
        circle.Radius = range * MovingState.INVERCE_METERS_TO_INTS_COEFF;
    }

    void Fade(float to)
    {
        opacity = to;
        if (parts.Count == 0)
            Object.GetAllBelow(parts, inactiveToo: true);
        values.Set(Tint, new Vector4(1, 1, 1, Math.Max(0, to)));
        foreach (var part in parts)
            part.SetBlock(values);
    }
}

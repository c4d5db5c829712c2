using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The same crates as they hang outside the windows, one for each winch.</summary>
public sealed class HarvestersManager : Component
{
    // Seen from the player's place at rest, in heights of the window from its middle: where the outer crates hang, how far each reaches to its sides with its
    // label, and how far in it may hang without hiding behind a lantern.
    const float OuterPlace = 0.756f, Reach = 0.1f, Innermost = 0.695f;

    /// <summary>Ropes, which carry any crate.</summary>
    public SceneObject FirstHarvester = null!, SecondHarvester = null!, ThirdHarvester = null!, FourthHarvester = null!;

    /// <summary>How large a crate hangs there, and how far below the ropes' corners it stands.</summary>
    public float CrateScale = 1, CrateDepth;

    /// <summary>Where the player stands. From there all crates look alike, however far to the side they hang.</summary>
    public Vector3 SeenFrom;

    readonly (int Code, SceneObject? Crate)[] hanging = new (int, SceneObject?)[GlobalConstants.WorldSections.HarvesterPacksIds.Count];

    float outerX, shownAspect;

    SceneObject[] Ropes => [FirstHarvester, SecondHarvester, ThirdHarvester, FourthHarvester];

    protected override void OnCreated() => outerX = FourthHarvester.LocalPosition.X;

    protected override void OnFrame()
    {
        var aspect = (float)Window.Width / Window.Height;
        if (aspect == shownAspect)
            return;
        shownAspect = aspect;
        // The window's edge cuts no crate: it hangs further in, or so far out that only who looks to the side sees it.
        var edge = aspect / 2;
        var place = edge - Reach >= OuterPlace ? OuterPlace : edge - Reach >= Innermost ? edge - Reach : Math.Max(OuterPlace, edge + Reach);
        HangAt(FirstHarvester);
        HangAt(FourthHarvester);
        Object.Get<ArenaBuilderBubbles>()?.RefreshBubbles();

        // Its label hangs in front of it, on the way to the player's eyes.
        void HangAt(SceneObject ropes)
        {
            var x = MathF.CopySign(outerX * place / OuterPlace, ropes.LocalPosition.X);
            if (ropes.Get<BubbleSettings>() is { } label)
                label.Offset.X *= x / ropes.LocalPosition.X;
            ropes.LocalPosition = ropes.LocalPosition with { X = x };
        }
    }

    public void RefreshHarvestersFromModel()
    {
        foreach (var (winch, id) in GlobalConstants.WorldSections.HarvesterPacksIds.Index())
        {
            var code = Packs.Instance.GetPackCode(id);
            Hang(winch, code);
            SetActive(code > 0, id);
        }
    }

    public void SetActive(bool active, string id)
    {
        foreach (var (slot, ropes) in GlobalConstants.WorldSections.HarvesterPacksIds.Zip(Ropes))
            if (slot == id)
                ropes.Active = active;
    }

    void Hang(int winch, int code)
    {
        if (hanging[winch].Code == code)
            return;
        if (hanging[winch].Crate is { } before && before.Alive())
            ArenaObjectsPool.get.return_object_to_pool(before, force_delete: true);
        var crate = code > 0 ? HarvesterModelRendererController.RequestForShelf(code) : null;
        hanging[winch] = (code, crate);
        if (crate == null)
            return;
        crate.SetParent(Ropes[winch], keepWorld: false);
        (crate.LocalPosition, crate.LocalScale) = (new(0, -CrateDepth, 0), new(CrateScale));
        var sight = Ropes[winch].LocalPosition - SeenFrom;
        crate.LocalRotation = Turn.FromEuler(0, float.RadiansToDegrees(MathF.Atan2(sight.X, sight.Z)), 0);
        ObjectLayer.SetLayerForObject(crate, Ropes[winch].Layer, includeChildren: true);
    }
}

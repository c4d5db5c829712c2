using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows one half of a hull. Of two that come together one is the mirror image of the other.</summary>
public sealed class SubRhinoViewController : RhinoViewControllerBase
{
    Vector3 scale;

    /// <summary>The body between its place on the field and its bones, which clips move: "#figure".</summary>
    [Posed(PoseValues.Scale)] public SceneObject MirrorScaleForSkinTrm = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        // They are numbered as they come, and keep their numbers when the battle steps back.
        var isMirrored = in_actorViewData is { ActorObj.ActorIndex: var index } && index % 2 != 0;
        // First, since a crowd changes the size with which it begins.
        MirrorScaleForSkinTrm.LocalScale = isMirrored ? scale * new Vector3(-1, 1, 1) : scale;
        base.OnInstantiate(in_renderer, in_actorViewData);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        scale = MirrorScaleForSkinTrm.LocalScale;
    }
}

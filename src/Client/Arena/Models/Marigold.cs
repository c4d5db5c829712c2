using Vantorel.Engine;

namespace Vorrak;

/// <summary>Who keeps the harbour's shop and teaches its Captains. Whoever shows her gets a half figure; where she stands free, all of her.</summary>
public static class Marigold
{
    /// <summary>Shows her on a screen, breathing. Null where there is no such model.</summary>
    public static SceneObject? Enter(UIRenderer3D view, bool whole = false)
    {
        if (ArenaObjectsPool.get.request_object(GlobalConstants.DefaultRenderer3DAvatarId) is not { } marigold)
            return null;
        if (whole)
            UIRenderer3DConfig.CopyValues(marigold.Child("Whole")?.Get<UIRenderer3DConfig>(), marigold.Get<UIRenderer3DConfig>());
        view.Object.Active = true;
        view.SetObjectToRender(marigold);
        Render3DRandomAnimationsController.PlayAvatarAnimations(marigold, mainAnimationIndex: 0, randomNoAttention: false, forcedAnimation: -1);
        return marigold;
    }

    /// <summary>The player has pressed her: she does something else.</summary>
    public static void Amuse(UIRenderer3D view) =>
        view.ObjectToRender?.Get<Render3DRandomAnimationsController>()?.PlayNextAnimation(forceDontFilter: true, onlyIdleRandom: true);
}

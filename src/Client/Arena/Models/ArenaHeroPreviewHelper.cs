using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// A Captain as he stands on screens. Today his torso's model brings its own arms; the parts that the player has chosen for them are not there yet.
/// </summary>
public sealed class ArenaHeroPreviewHelper : IDisposable
{
    readonly bool forceDelete;

    ArenaHeroPreviewHelper(SceneObject torso, bool forceDelete) => (RootGameObject, this.forceDelete) = (torso, forceDelete);

    public SceneObject? RootGameObject { get; private set; }

    /// <summary>Answers with null when the names are incomplete or there is no such torso.</summary>
    /// <param name="forceDelete">His parts don't go back to the pool afterwards.</param>
    public static void Load(string? torso, string? leftArm, string? rightArm, Action<ArenaHeroPreviewHelper?> completed, bool forceDelete)
    {
        if (string.IsNullOrEmpty(torso) || string.IsNullOrEmpty(leftArm) || string.IsNullOrEmpty(rightArm))
        {
            completed(null);
            return;
        }
        wzLog.InfoOnce(nameof(ArenaHeroPreviewHelper), "A Captain's arms have no models of their own yet.");
        ArenaObjectsPool.get.request_object_async(torso, loaded =>
        {
            if (loaded == null)
                completed(null);
            else
                wzTimer.SkipFrame(() => completed(new(loaded, forceDelete)));
        });
    }

    public void Dispose()
    {
        ArenaObjectsPool.get.return_object_to_pool(RootGameObject, forceDelete);
        RootGameObject = null;
    }
}

/*
 * Keeps at most one pooled model on each of three places, and remembers in placed which skin put
 * it there. Setting a model first returns the old one to the pool; clearing by skin acts only if
 * that skin still holds the place.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The places of the bridge where Outfits stand, and what stands there.</summary>
public sealed class CockpitAccessoriesController : Component
{
    public enum PLACE_ENUM { LEFT = 0, FRONT = 1, RIGHT = 2 }

    readonly Dictionary<PLACE_ENUM, (int Skin, SceneObject Model)> placed = [];

    public SceneObject LeftPlace = null!, FrontPlace = null!, RightPlace = null!;

    public void SetModelOnPlace(int skin, string template, PLACE_ENUM in_place)
    {
        // An unknown place throws here, before the old model is touched.
        var place = in_place switch
        {
            PLACE_ENUM.LEFT => LeftPlace,
            PLACE_ENUM.FRONT => FrontPlace,
            PLACE_ENUM.RIGHT => RightPlace,
            _ => throw new ArgumentOutOfRangeException(nameof(in_place)),
        };
        if (placed.TryGetValue(in_place, out var old) && old.Model.Alive() && old.Model.Name.Contains(template, StringComparison.Ordinal))
        {
            wzLog.Warn(this, $"Объект {template} уже установлен на место в кокпите. Повторный вызов");
            return;
        }
        // Runs before the request, so the place stays empty when the pool has no such model.
        Clear(in_place);
        if (ArenaObjectsPool.get.request_object(template) is not { } model)
            return;
        TransformHelper.LinkAndResetTransform(place, model);
        FormUtility.SetLayer(place.Layer, model);
        placed[in_place] = (skin, model);
    }

    /// <summary>Takes an Outfit away. Another one that stands there by now stays.</summary>
    public void ClearModelOnPlace(int skin, PLACE_ENUM place)
    {
        if (placed.TryGetValue(place, out var there) && there.Skin == skin)
            Clear(place);
    }

    public void ClearAll()
    {
        // Clear removes entries from placed, so the loop walks a copy of the keys.
        foreach (var place in placed.Keys.ToArray())
            Clear(place);
    }

    void Clear(PLACE_ENUM place)
    {
        // The entry goes even if its model is no longer alive; only a living one returns to the
        // pool.
        if (placed.Remove(place, out var there) && there.Model.Alive())
            ArenaObjectsPool.get.return_object_to_pool(there.Model);
    }
}

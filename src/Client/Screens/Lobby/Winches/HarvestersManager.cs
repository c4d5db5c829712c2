using Vantorel.Engine;

namespace Vorrak;

/// <summary>The same crates as they hang outside the windows, one for each winch.</summary>
public sealed class HarvestersManager : Component
{
    /// <summary>Ropes, which carry any crate.</summary>
    public SceneObject FirstHarvester = null!, SecondHarvester = null!, ThirdHarvester = null!, FourthHarvester = null!;

    /// <summary>How large a crate hangs there, and how far below the ropes' corners it stands.</summary>
    public float CrateScale = 1, CrateDepth;

    readonly (int Code, SceneObject? Crate)[] hanging = new (int, SceneObject?)[GlobalConstants.WorldSections.HarvesterPacksIds.Count];

    SceneObject[] Ropes => [FirstHarvester, SecondHarvester, ThirdHarvester, FourthHarvester];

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
        ObjectLayer.SetLayerForObject(crate, Ropes[winch].Layer, includeChilds: true);
    }
}

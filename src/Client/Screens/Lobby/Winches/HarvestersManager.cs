using Vantorel.Engine;

namespace Vorrak;

/// <summary>The same crates as they hang outside the windows, one for each winch.</summary>
public sealed class HarvestersManager : Component
{
    public SceneObject FirstHarvester = null!, SecondHarvester = null!, ThirdHarvester = null!, FourthHarvester = null!;

    public void RefreshHarvestersFromModel()
    {
        foreach (var id in GlobalConstants.WorldSections.HarvesterPacksIds)
            SetActive(Packs.Instance.GetPackCode(id) > 0, id);
    }

    public void SetActive(bool active, string id)
    {
        SceneObject[] harvesters = [FirstHarvester, SecondHarvester, ThirdHarvester, FourthHarvester];
        foreach (var (slot, harvester) in GlobalConstants.WorldSections.HarvesterPacksIds.Zip(harvesters))
            if (slot == id)
                harvester.Active = active;
    }
}

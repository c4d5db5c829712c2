/*
 * Fills one row of a scroll list with a crate's name, card count and 3D model, and reports clicks
 * through one static event that all rows share. The model is on loan: Show and OnDestroyed both
 * return the previous one through GiveBack.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>One of the crates that an arena gives: its model, its name, and how many cards it holds.</summary>
public sealed class UIArenaRewardInfoWidget : UIScrollItem<RewardHarvesterData>
{
    public UIRenderer3D iconRenderer = null!;
    public WzText nameText = null!, rewardText = null!;

    /// <summary>Whether the model turns.</summary>
    public bool rotateHarvester;

    public static readonly UIAction<UIArenaRewardInfoWidget> OnRewardItemClickedEvent = new();

    public void OnItemClick() => InvokeUIAction(OnRewardItemClickedEvent, this);

    protected override void Show(RewardHarvesterData data)
    {
        nameText.text = data.Name;
        rewardText.text = L10N.Format(GlobalConstants.InfoAboutArenaStrings.CardsRewardedText, ["cards_set", data.tech_count]);
        // Must come before the next request, as a row can be shown again with other data. If no
        // crate comes, the row stays without a model.
        GiveBack();
        Object.Name = Packs.Instance.GetHarvesterCode(data.harvester_code);
        if (HarvesterModelRendererController.RequestForShelf(data.harvester_code) is not { } crate)
            return;
        crate.Get<UIRenderer3DConfig>()?.rotate = rotateHarvester;
        iconRenderer.SetObjectToRender(crate);
    }

    protected override void OnDestroyed() => GiveBack();

    void GiveBack()
    {
        // Read before the renderer is cleared, which would lose the reference.
        var crate = iconRenderer.ObjectToRender;
        iconRenderer.ClearObjectToRender();
        if (!iconRenderer.AutoDestroyObject && crate.Alive())
            ArenaObjectsPool.get.return_object_to_pool(crate);
    }
}

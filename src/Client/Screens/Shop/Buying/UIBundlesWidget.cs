namespace Vorrak;

/// <summary>What a prompt offers beside its question: bundles that cover what is missing, and Marigold, who keeps the shop.</summary>
public abstract class UIBundlesWidget : UIScrollItem<ShopData>
{
    /// <summary>The places for bundles. What doesn't fill them is hidden.</summary>
    public UIBundleWidget[] Items = [];

    public UIRenderer3D AvatarRenderer = null!;

    /// <summary>Leads from the bundles to the prompt's own button, where that sells just what is missing.</summary>
    public WzText? JustMissing;

    /// <summary>One of these bundles was chosen.</summary>
    public readonly UIAction<UIBundleWidget> OnItemClicked = new();

    public void AvatarClicked() => Marigold.Amuse(AvatarRenderer);

    protected abstract List<ArenaShopData> BundlesOf(ShopData shop);

    protected override void OnCreated()
    {
        base.OnCreated();
        Marigold.Enter(AvatarRenderer, whole: true);
        PassOn(UIBundleWidget.OnClickedEvent, OnItemClicked);
    }

    protected override void Show(ShopData data)
    {
        var bundles = BundlesOf(data);
        Object.Active = bundles.Count > 0;
        for (var i = 0; i < Items.Length; i++)
        {
            Items[i].Object.Active = i < bundles.Count;
            if (i >= bundles.Count)
                continue;
            Items[i].RefreshBase(bundles[i]);
            Items[i].Selected = i == 0;
        }
    }
}

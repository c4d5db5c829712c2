using Vantorel.Engine;

namespace Vorrak;

/// <summary>A bundle of a currency with its price, as prompts offer it.</summary>
public abstract class UIBundleWidget : UIScrollItem<ArenaShopData>
{
    public Image Icon = null!;

    /// <summary>Shown on the bundle that fits best.</summary>
    public SceneObject Glow = null!;

    public static readonly UIAction<UIBundleWidget> OnClickedEvent = new();

    public bool Selected { get => Glow.Active; set => Glow.Active = value; }

    public void OnItemClickedHandler() => InvokeUIAction(OnClickedEvent, this);

    protected override void Show(ArenaShopData data)
    {
        Icon.Object.Active = FormUtility.SetImageFromAtlas(Icon, data.IconId);
        data.ArenaShopDataUpdateDelegate?.Invoke(data);
    }
}

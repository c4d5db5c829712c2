using Vantorel.Engine;

namespace Vorrak;

/// <summary>A crate that is for sale.</summary>
public sealed class UIArenaShopPackWidget : UIShopWare
{
    public UIRenderer3D ModelRenderer = null!;

    /// <summary>Says how much cheaper it is today.</summary>
    public WzText SaleText = null!;

    int shownCode;

    public override void OnItemClick()
    {
        // Its own screen lets it fly from there.
        Data!.ScreenPointOnClick = ModelRenderer.Object.Get<UIRect>()!.MiddleOnScreen();
        base.OnItemClick();
    }

    protected override void Show(ArenaShopData data)
    {
        base.Show(data);
        SaleText.Object.Parent!.Active = data.PercentOff > 0;
        SaleText.text = L10N.Format(GlobalConstants.ShopStrings.ProcentOff, [data.PercentOff]);
        if (data.Code != shownCode)
            shownCode = ShopCrates.Show(ModelRenderer, data.Code) ? data.Code : 0;
    }
}

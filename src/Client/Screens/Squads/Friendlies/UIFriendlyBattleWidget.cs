using Vantorel.Engine;

namespace Vorrak;

/// <summary>A row of <see cref="UIFriendlyBattleContentWidget"/>: one mode with its picture and a line about it.</summary>
public sealed class UIFriendlyBattleWidget : UIScrollItem<FriendlyBattleItem>
{
    const string DefaultIcon = "mode-normal";

    public WzText ItemName = null!, ItemDescription = null!;
    public Image ItemIcon = null!;
    public SceneObject SelectedImage = null!;

    protected override void Show(FriendlyBattleItem data)
    {
        ItemName.text = L10N.GetLocalizedOrInputValue(data.ItemName);
        ItemDescription.text = L10N.GetLocalizedOrInputValue(data.ItemDescription);
        FormUtility.SetImageFromAtlas(ItemIcon, data.Parameters.Get("icon", DefaultIcon));
        SelectedImage.Active = data.Selected;
    }
}

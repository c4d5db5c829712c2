namespace Vorrak;

/// <summary>The list of the ways in which a friendly evening can be played.</summary>
public sealed class UIFriendlyBattleContentWidget : UIWindowContent
{
    public readonly UIAction<UIFriendlyBattleWidget> FriendlyBattleItemClickEvent = new();

    public UIPane Pane = null!;
    public UIScrollList FriendlyBattleScroll = null!;

    public void UpdateFriendlyBattleScroll(List<FriendlyBattleItem> modes) => Pane.ShowRows(FriendlyBattleScroll, modes);
}

/*
 * Fills a window with the modes it is handed; a press marks one and passes its Parameters to
 * friendly_battle_mode.
 */
namespace Vantorel;

/// <summary>Lets the player choose by which rules to sail against a friend.</summary>
public sealed class FriendlyBattleTool : ToolBase
{
    public FriendlyBattleTool(MapView? view, List<FriendlyBattleItem> modes) : base(view) =>
        HasWindow<UIFriendlyBattleContentWidget>((list, _) =>
        {
            Subscribe(list.FriendlyBattleItemClickEvent, row => Choose(list, modes, row.Data!));
            list.UpdateFriendlyBattleScroll(modes);
        });

    void Choose(UIFriendlyBattleContentWidget list, List<FriendlyBattleItem> modes, FriendlyBattleItem chosen)
    {
        // Items compare by reference, so equal texts don't share the mark. It stays visible if no
        // battle is entered.
        modes.ForEach(mode => mode.Selected = mode == chosen);
        list.UpdateFriendlyBattleScroll(modes);
        this.friendly_battle_mode(chosen.Parameters);
    }
}

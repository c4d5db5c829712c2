namespace Vantorel;

/// <summary>How an evening went that somebody has shown to the squad: a row as in the battle log, in a bubble.</summary>
public sealed class UIBattleLogPopupWidget : UIUniversalPopupContent
{
    public readonly UIAction<UIDeckItemWidget> CardClickEvent = new();
    public readonly UIAction<UIArenaBattleLogWidget> OurProfileClickEvent = new(), OpponentProfileClickEvent = new();

    public UIArenaBattleLogWidget Log = null!;

    protected override void OnCreated()
    {
        PassOn(UIDeckItemWidget.OnItemClickEvent, CardClickEvent);
        PassOn(UIArenaBattleLogWidget.OnOurProfileClickEvent, OurProfileClickEvent);
        PassOn(UIArenaBattleLogWidget.OnOpponentProfileClickEvent, OpponentProfileClickEvent);
    }
}

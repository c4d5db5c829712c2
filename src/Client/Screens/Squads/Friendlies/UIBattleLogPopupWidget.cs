namespace Vantorel;

/// <summary>How an evening went that somebody has shown to the squad: a row as in the battle log, in a bubble.</summary>
public sealed class UIBattleLogPopupWidget : UIUniversalPopupContent
{
    public readonly UIAction<UIDeckItemWidget> CardClickEvent = new();
    public readonly UIAction<UIArenaBattleLogWidget> OurProfileClickEvent = new(), OpponentProfileClickEvent = new();

    public UIArenaBattleLogWidget Log = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UIDeckItemWidget.OnItemClickEvent += TellCard;
        UIArenaBattleLogWidget.OnOurProfileClickEvent += TellOurs;
        UIArenaBattleLogWidget.OnOpponentProfileClickEvent += TellTheirs;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        UIDeckItemWidget.OnItemClickEvent -= TellCard;
        UIArenaBattleLogWidget.OnOurProfileClickEvent -= TellOurs;
        UIArenaBattleLogWidget.OnOpponentProfileClickEvent -= TellTheirs;
    }

    void TellCard(UIDeckItemWidget card) => InvokeUIAction(CardClickEvent, card);

    void TellOurs(UIArenaBattleLogWidget row) => InvokeUIAction(OurProfileClickEvent, row);

    void TellTheirs(UIArenaBattleLogWidget row) => InvokeUIAction(OpponentProfileClickEvent, row);
}

using Vantorel;

namespace Vorrak;

/// <summary>The list of the player's last evenings.</summary>
public sealed class UIBattleLogContentWidget : UIWindowContent
{
    public readonly UIAction<UIArenaBattleLogWidget> ReplayClickEvent = new(), ShareClickEvent = new(), ProfileClickEvent = new();
    public readonly UIAction<UIDeckItemWidget> CardClickEvent = new();

    public UIPane Pane = null!;
    public UIScrollList BattleLogScroll = null!;

    public void UpdateBattleLogScroll(List<ArenaBattleLogData> evenings) => Pane.ShowRows(BattleLogScroll, evenings);

    public void ScrollTo(int index) => BattleLogScroll.JumpTo(index);

    public void ResetBattleLog() => UpdateBattleLogScroll([]);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UIArenaBattleLogWidget.OnReplayClickEvent += TellReplay;
        UIArenaBattleLogWidget.OnShareClickEvent += TellShare;
        UIArenaBattleLogWidget.OnOpponentProfileClickEvent += TellProfile;
        UIDeckItemWidget.OnItemClickEvent += TellCard;
        BattleLogScroll.ScrollMoved += HoldPortraits;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        UIArenaBattleLogWidget.OnReplayClickEvent -= TellReplay;
        UIArenaBattleLogWidget.OnShareClickEvent -= TellShare;
        UIArenaBattleLogWidget.OnOpponentProfileClickEvent -= TellProfile;
        UIDeckItemWidget.OnItemClickEvent -= TellCard;
        BattleLogScroll.ScrollMoved -= HoldPortraits;
    }

    void TellReplay(UIArenaBattleLogWidget row) => InvokeUIAction(ReplayClickEvent, row);

    void TellShare(UIArenaBattleLogWidget row) => InvokeUIAction(ShareClickEvent, row);

    void TellProfile(UIArenaBattleLogWidget row) => InvokeUIAction(ProfileClickEvent, row);

    void TellCard(UIDeckItemWidget card) => InvokeUIAction(CardClickEvent, card);

    static void HoldPortraits(UIScrollList list) => OneShotScreenshotsPool.Locked = true;
}

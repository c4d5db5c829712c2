using Vantorel.Engine;
using Vorrak;
using Arrow = Vantorel.UIUniversalPopupWidget.ArrowPosition;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>The league tab of the squad's window: the table that the squad sails in, or the way into one.</summary>
/// <param name="proxy">That of the window, which stays the squad screen's own.</param>
public sealed class LeagueInfoTool(MapView? view, UIFormProxy proxy) : ToolBase(view)
{
    const float HelpPivot = 0.85f;

    public override void SetupTool()
    {
        base.SetupTool();
        AddFormProxy(proxy);
        LeagueHelper.RequestLeagueSquads();
        UpdateForm();
    }

    public override void Initialize()
    {
        LeagueHelper.LeagueInfoLoadedEvent += LeagueInfoLoaded;
        SquadDataLoaderHelper.get.SquadInfoLoadedCallback += UpdateForm;
    }

    public override void UnsubscribeToEvents()
    {
        LeagueHelper.LeagueInfoLoadedEvent -= LeagueInfoLoaded;
        SquadDataLoaderHelper.get.SquadInfoLoadedCallback -= UpdateForm;
    }

    // The window is not this tool's to open or to close

    public override void AddForm(string name) { }

    public override void AddAllForms() { }

    public override void RemoveAllForms() { }

    public override bool CheckFormsInTool(JsonMap? allowedForms) => true;

    void UpdateForm() => GetInvariantContentObject<UILeagueInfoContentWidget>((table, window) =>
    {
        if (table == null || window == null)
            return;
        window.Contents.Switch<UILeagueInfoContentWidget>();
        window.SetFormTitle(Words.LeagueMembersTitleText);
        Subscribe(table.LeagueMenuClickEvent, OpenMenu);
        Subscribe(table.InfoClickEvent, Explain);
        Subscribe(table.LeagueRewardClickEvent, ShowReward);
        Subscribe(table.LeagueApplyClickEvent, Apply);
        LeagueHelper.CalculateLeagueSquadsProgression();
        LeagueHelper.CalculateLeaguePositionChanged();
        table.Refresh();
    });

    void LeagueInfoLoaded()
    {
        wzLog.Debug(this, "League Info Loaded");
        if (LeagueHelper.Enabled)
            UpdateForm();
        else
            NotYet.Say("The squad's window can't leave the league's tab");
    }

    void Apply()
    {
        if (LibModel.Instance.Squad.OurSquadBasicInfo is not { } ours)
            return;
        if (!SquadMembersHelper.CanLeagueParticipationRequest((SquadMemberRole)ours.role))
            ShowMessage(Words.YouCantApplyText);
        else if (ExecuteAction(new JoinLeagueAction(RulesContext.Client), showMessage: true))
            ShowMessage(Words.LeagueApplyMessage);
    }

    void Explain(UIRect at)
    {
        var text = LeagueHelper.Status switch
        {
            LeagueStatus.Participating => Words.LeagueHelpText,
            LeagueStatus.ApplicationForNextSeason => Words.LeagueApplicationForNextSeasonHelpText,
            _ => null,
        };
        if (text != null)
            ShowUniversalPopup<UIResourcesInfoContentWidget>(info => info.Refresh(text), Arrow.top, at, HelpPivot);
    }

    void OpenMenu(UILeagueMemberWidget row)
    {
        if (row.Data is not { id: var squad })
            return;
        ShowUniversalPopup<UILeagueSquadMenu>(menu =>
        {
            menu.Squad = squad;
            Subscribe(menu.AboutEvent, () => HideUniversalPopup(_ => RulesContext.Client.Screens.OpenSquadInfo(menu.Squad)));
        }, Arrow.right, row.MenuPopupPosition);
    }

    /// <summary>Shows the crate of a place as it would be in the player's own arena, with whatever comes along.</summary>
    void ShowReward(UILeagueMemberWidget row)
    {
        if (row.Reward is not { } reward || reward.Get("container", 0) is not (> 0 and var crate))
            return;
        var rules = RulesContext.Client;
        var prize = new ArenaPackInfoTool(View, PackOpenModeType.None, rules.Config.GetVorrakPackForArena(LibModel.Instance.OurCurrentArena, crate), "",
            row.RewardItem.rectTransform.MiddleOnScreen(), arenaLevel: 0, reward);
        prize.SetupTool();
        AddChildTool(prize);
    }
}

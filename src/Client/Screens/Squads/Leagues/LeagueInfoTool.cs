/*
 * Ties the league page to the state that LeagueHelper holds and opens what its buttons lead to.
 * Once the page exists its clicks are subscribed and AskForTable runs, which sends a request and
 * at once draws what is already known. Later news of leagues or of the squad end in UpdateForm,
 * which draws again. The tool keeps no league data itself, so each handler reads LeagueHelper, the
 * squad cache or the clicked row anew.
 */
using Vantorel.Engine;
using Arrow = Vantorel.UIUniversalPopupWidget.ArrowPosition;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>The league's page in the squad's window: the table that the squad sails in, or the way into one.</summary>
public sealed class LeagueInfoTool : SquadPageTool
{
    const float HelpPivot = 0.85f;

    public LeagueInfoTool(MapView? view, UIFormProxy? proxy) : base(view, proxy) => HasPage<UILeagueInfoContentWidget>((table, window) =>
    {
        window.SetFormTitle(Words.LeagueMembersTitleText);
        Subscribe(table.LeagueMenuClickEvent, OpenMenu);
        Subscribe(table.InfoClickEvent, Explain);
        Subscribe(table.LeagueRewardClickEvent, ShowReward);
        Subscribe(table.LeagueApplyClickEvent, Apply);
        Subscribe(table.Pane.TryAgainEvent, AskForTable);
        AskForTable();
    });

    public override void Initialize()
    {
        Subscribe(LeagueHelper.LeagueInfoLoadedEvent, LeagueInfoLoaded);
        Subscribe(SquadDataLoaderHelper.get.SquadInfoLoadedCallback, UpdateForm);
    }

    void AskForTable()
    {
        // Sends something only while the squad is in a league; in other states the page is merely
        // drawn again.
        LeagueHelper.RequestLeagueSquads();
        UpdateForm();
    }

    void UpdateForm() => GetInvariantContentObject<UILeagueInfoContentWidget>((table, _) =>
    {
        // Both calls write into the rows of the table, so they must come before Refresh. With four
        // squads and a progression of 1, place 1 is marked as rising and place 4 as sinking.
        LeagueHelper.CalculateLeagueSquadsProgression();
        LeagueHelper.CalculateLeaguePositionChanged();
        table?.Refresh();
    });

    void LeagueInfoLoaded()
    {
        wzLog.Debug(this, "League Info Loaded");
        // Without leagues the page has nothing to show, so the squad window turns to its chat; a
        // tool with no SquadTool above it stays as it is.
        if (LeagueHelper.Now.Enabled)
            UpdateForm();
        else
            FindParentToolInHierarchy<SquadTool>()?.SelectChatTab();
    }

    void Apply()
    {
        if (LibModel.Instance.Squad.OurSquadBasicInfo is not { } ours)
            return;
        if (!SquadMembersHelper.CanLeagueParticipationRequest((SquadMemberRole)ours.role))
            ShowMessage(Words.YouCantApplyText);
        else
            this.ExecuteSquadAction(new JoinLeagueAction(RulesContext.Client), () => ShowMessage(Words.LeagueApplyMessage));
    }

    void Explain(UIRect at)
    {
        var text = LeagueHelper.Now.Status switch
        {
            LeagueStatus.Participating => Words.LeagueHelpText,
            LeagueStatus.ApplicationForNextSeason => Words.LeagueApplicationForNextSeasonHelpText,
            _ => null,
        };
        // Other states have no text, and then no popup opens.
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
            // The squad's window is opened from the callback of hiding the menu, which is why
            // ShowSquad asks first whether this tool is being destroyed.
            Subscribe(menu.AboutEvent, () => HideUniversalPopup(_ => ShowSquad(menu.Squad)));
        }, Arrow.right, row.MenuPopupPosition);
    }

    void ShowSquad(int squad)
    {
        if (!IsDestroying)
            Open(new SquadInfoTool(View, squad, proxy: null));
    }

    /// <summary>Shows the crate of a place as it would be in the player's own arena, with whatever comes along.</summary>
    void ShowReward(UILeagueMemberWidget row)
    {
        // A missing container reads as 0, so a reward without a crate opens nothing.
        if (row.Reward is not { } reward || reward.Get("container", 0) is not (> 0 and var crate))
            return;
        var config = RulesContext.Client.Config;
        // A pack marked OfNoArena is shown under its own code. One that is unmarked or unknown is
        // looked up for the player's current arena.
        var code = config.GetVorrakPack($"{crate}")?.Get("OfNoArena", false) == true
            ? crate
            : config.GetVorrakPackForArena(LibModel.Instance.OurCurrentArena, crate);
        Open(new ArenaPackInfoTool(View, PackOpenModeType.None, code, "", row.RewardItem.rectTransform.MiddleOnScreen(), reward));
    }
}

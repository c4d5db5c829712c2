/*
 * Opens the papers of one squad, found by its id in the cache, for changing or for reading. The
 * papers report back through events: saving becomes an action, and a badge goes to its own tool.
 */
namespace Vantorel;

/// <summary>The papers of a squad: its officers change them, everybody else reads.</summary>
public sealed class EditOrViewSquadTool : ToolBase
{
    public EditOrViewSquadTool(MapView? view, int squad_id) : base(view) =>
        HasWindow<UICreateSquadContentWidget>(new UWData { ExpandTabButtons = true, ShowNeonBorder = true }, (papers, window) =>
        {
            var own = Rules.Model.Squad;
            var isOurs = own.IsInSquad && own.squadId == squad_id;
            // The player's own squad is kept apart from the others, which are keyed by the id as
            // text. If it is found in neither place, the papers get no title, no mode and no
            // subscriptions.
            if ((isOurs ? own.OurSquadInfo : own.Squads?.GetValueOrDefault(StringUtils.TextForm(squad_id))) is not { } squad)
                return;
            window.SetFormTitle(WzText.AsTyped(squad.name));
            Subscribe(papers.SaveEvent, Save);
            Subscribe(papers.BadgeEditEvent, badge => EditBadge(papers, badge));
            if (isOurs && SquadMembersHelper.CanEditSquadInfo(own.GetSquadMemberRole(Rules.User.userName ?? "")))
                papers.OpenEditSquadMode(squad);
            else
                papers.OpenViewSquadMode(squad);
        });

    static RulesContext Rules => RulesContext.Client;

    void Save(SyncData.SquadInfo squad)
    {
        // The papers close only when the action succeeds; otherwise what was written stays. The
        // name is not sent.
        if (ExecuteAction(new SquadChangeSettingsAction(Rules, squad.description!, squad.min_fame, (SquadType)squad.type, squad.badge!), showMessage: true))
            Destroy();
    }

    void EditBadge(UICreateSquadContentWidget papers, SyncData.Badge badge) =>
        Open(new BadgeEditTool(View, badge) { Redraw = papers.RedrawBadge });
}

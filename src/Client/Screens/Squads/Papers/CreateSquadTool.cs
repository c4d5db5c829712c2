using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Founds a squad.</summary>
public sealed class CreateSquadTool : SquadPageTool
{
    /// <param name="draft">What the papers begin with; null for empty ones.</param>
    public CreateSquadTool(MapView? view, UIFormProxy proxy, SyncData.SquadInfo? draft = null) : base(view, proxy) =>
        HasPage<UICreateSquadContentWidget>((papers, window) =>
        {
            window.SetFormTitle(Words.CreateSquadTabTitle);
            Subscribe(papers.CreateSquadEvent, squad => Create(papers, squad));
            Subscribe(papers.BadgeEditEvent, badge => Open(new BadgeEditTool(View, badge) { Redraw = papers.RedrawBadge }));
            papers.OpenCreateSquadMode(draft);
        });

    /// <summary>What the server has refused to found. Nobody writes it twice.</summary>
    public SyncData.SquadInfo? Refused { get; private set; }

    static RulesContext Rules => RulesContext.Client;

    protected override void End()
    {
        // Whoever reads of the refusal types another name at once, and the new world closes the papers in the middle of it.
        if (Refused != null)
            GetForm<UIFormUniversal>()?.Contents.Get<UICreateSquadContentWidget>()?.WriteTo(Refused);
    }

    void Create(UICreateSquadContentWidget papers, SyncData.SquadInfo squad)
    {
        if (squad.name!.Length < Rules.Config.Constants.squad_name_min_chars)
        {
            ShowMessage(Words.SquadNameError, MessageDetailsType.Critical);
            return;
        }
        var order = new SquadCreateAction(Rules, squad.name, squad.description!, squad.min_fame, squad.badge!, (SquadType)squad.type);
        order.TryOut();
        // Nobody agrees first to what he can't pay.
        if (order.GetInsufficientResource() != null)
            this.BuyWhatIsMissing(order, bought: AskForName);
        else
            AskForName();

        void AskForName() => AddMessageBoxTool(
            box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, Words.CreatingSquadDialogTitle,
                L10N.Format(Words.CreateSquadQuestionFormat, [WzText.AsTyped(squad.name)])),
            yes: _ => Found());

        void Found() => this.ExecuteActionWithChecksAndPrompts(order, _ =>
        {
            SquadDataLoaderHelper.CreatingSquad = true;
            papers.ShowCreatingSquadMessage();
            Network.Requests.Follow(order).Then(refusal =>
            {
                if (refusal != "")
                    ComeBack(squad);
            }, () => SquadDataLoaderHelper.CreatingSquad = false);
        });
    }

    // The server has told the player why.
    void ComeBack(SyncData.SquadInfo squad)
    {
        SquadDataLoaderHelper.CreatingSquad = false;
        if (IsDestroying)
            return;
        Refused = squad;
        // The price comes back with a new world, and that closes all screens.
        if (View != null)
            SavedTools.Save(View);
        GetInvariantContentObject<UICreateSquadContentWidget>((papers, _) => papers?.ComeBack());
    }
}

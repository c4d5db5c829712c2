/*
 * Stages two screens by running the real tools on prepared state. Each Show opens the resources
 * bar first, then sets up what its tool reads, and then starts that tool with no map view. The
 * first writes a squad into the client's model; the second only needs a place on the canvas.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A player who comes back, and whom three members have sent Deckhands</summary>
sealed class SentCardsShot : ScreenShot
{
    public override string Name => "screen-sent-cards";

    protected override void Show()
    {
        // The squad goes into the model before the tool starts, so its Setup can list rows without
        // loading. Members and counts come from one list, because a sender whose name is no
        // member's gets no row.
        var rules = RulesContext.Client;
        ResourcesBarShot.OpenBar("practised");
        (string Name, SquadMemberRole Role, int Fame, int Sent)[] senders =
        [
            ("Marigold", SquadMemberRole.commander, 1240, 4), ("Юля Свечкина", SquadMemberRole.sergeant, 655, 2),
            ("Odalys (bot)", SquadMemberRole.recruit, 90, 1),
        ];
        (rules.Model.Squad.squadId, rules.Model.Squad.OurSquadInfo) = (1, new()
        {
            id = 1,
            members = [.. senders.Select(one => new SyncData.SquadMember { name = one.Name, type = (int)one.Role, fame = one.Fame, level = 3 + one.Sent })],
        });
        var card = rules.Presets.GetActiveDeckCardsData(onlyDeckCards: true, onlyHeroicCards: false)[0].Code;
        new DonateInfoPlayersTool(null, new(senders.ToDictionary(one => one.Name, one => one.Sent)) { ["requested_card_code"] = card }).SetupTool();
    }
}

/// <summary>Which card to ask for</summary>
sealed class AskForCardShot : ScreenShot
{
    public override string Name => "screen-ask-for-card";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar("practised");
        // The bubble takes its position from a rect; here an empty one does the work of the
        // panel's RequestPopupMarker.
        var place = new SceneObject("Ask", UIFormManager.Instance.GetActiveCanvas().Object).Add<UIRect>();
        place.AnchoredPosition = new(0, -340);
        wzTimer.Wait(0.5f, () => new RequestCardTool(null, place).SetupTool());
    }
}

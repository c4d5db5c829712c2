/*
 * Sets up made-up players and letters in the client's model and opens the profile screen on them,
 * for screenshots. Show in the first class prepares the player "Marlow" and then calls Open, which
 * the other classes override to add their own data before they create the tool. The post builds on
 * this once more: its Open fills the inbox from Letters, which the empty post replaces.
 */
namespace Vantorel;

/// <summary>The own papers of a player who has sailed for some weeks.</summary>
class OwnPapersShot : ScreenShot
{
    const int Favourite = 150011;

    public override string Name => "screen-papers";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar("practised");
        var rules = RulesContext.Client;
        rules.User.userName = rules.User.displayName = "Marlow";
        rules.Model.Session.CanChangeName = true;
        foreach (var (name, value) in (ReadOnlySpan<(string, int)>)[("wins", 212), ("3stars_wins", 48), ("max_fame", 1840), ("fame", 1784), ("level", 7)])
            rules.Model.Set("user", "stats", name, value);
        rules.Model.Set(GlobalConstants.WorldSections.VorrakTechs, $"{Favourite}", "deployed", 90);
        Open().SetupTool();
    }

    protected virtual ToolBase Open() => new UserProfileTool(null, "Marlow", "");
}

/// <summary>Somebody else's, who has a card that the player lacks.</summary>
sealed class OthersPapersShot : OwnPapersShot
{
    public override string Name => "screen-papers-of-others";

    protected override ToolBase Open()
    {
        var rules = RulesContext.Client;
        // Seven thousand seconds before the server's time is 1 hour, 56 minutes and 40 seconds
        // ago.
        var world = StartingWorld.Make(rules.Config, 2, "new");
        (world.Map("user")!["display_name"], world.Map("user")!.Map("stats")!["last_activity"]) = ("Auntie Grommet", rules.ServerTimeSec - 7000);
        // The world is remembered under the same name that the tool is opened with, and before the
        // tool exists. The two names must stay alike.
        UserProfileHelper.Remember("Auntie Grommet", world);
        return new UserProfileTool(null, "Auntie Grommet", "");
    }
}

/// <summary>The post: the Hamper's letter, one from Marigold, a morning's Glints, and what the squad writes.</summary>
class PostShot : OwnPapersShot
{
    public override string Name => "screen-post";

    protected override ToolBase Open()
    {
        // Letters runs lazily: its code before the first yield, which may put an offer in the
        // inbox, is carried out when this loop asks for the first letter.
        foreach (var letter in Letters())
            LibModel.Instance.Inbox.AddInboxMessage(letter, insert: false, raiseEvent: false);
        return new UserProfileTool(null, "Marlow", "") { BeginsWithLetters = true };
    }

    protected virtual IEnumerable<JsonMap> Letters()
    {
        var model = LibModel.Instance;
        model.Set("quests", $"{InboxOffers.SPECIAL_ROZURAV_QUEST_ID}", "status", 1);
        // The end lies 200000 seconds ahead, a little over 2 days and 7 hours. It and the quest's
        // status are committed before the inbox is asked to check for the offer.
        model.Set("user", "special_redmin", "special_redmin_end_at", RulesContext.Client.ServerTimeSec + 200000);
        model.Commit(clear: true, saveChangesToApply: false);
        model.Inbox.CheckAndAddSpecialRedminMessageToInbox();
        yield return new() { ["action_id"] = 1, ["inbox_params"] = RulesContext.Client.Config.Value<JsonMap>("letters", "1") };
        yield return new()
        {
            ["action_id"] = 2,
            ["inbox_params"] = new JsonMap
            {
                ["title"] = "inbox_subscribtion_title",
                ["text"] = "inbox_subscribtion_text",
                ["text_params"] = new List<object?> { "10", "6" },
                ["image_id"] = "ui_bbl_ruby",
                ["show_button"] = true,
                ["button_text"] = "ds_claim",
            },
        };
        // The tags and the "#R" are there on purpose: a squad's message has to show them as typed.
        // No squad_badge is given, so unless the player is in squad 7 the row draws the default
        // badge.
        yield return new()
        {
            ["action_id"] = 3,
            ["inbox_params"] = new JsonMap
            {
                ["type"] = (int)SyncData.InboxMessage.Type.MessageFromSquad,
                ["title"] = "Wind Otters",
                ["text"] = "Kettle race on Sunday. Bring your own <b>kettle</b> #R please.",
                ["squad_id"] = 7,
            },
        };
    }
}

/// <summary>No letters</summary>
sealed class NoPostShot : PostShot
{
    public override string Name => "screen-post-empty";

    /// <summary>
    /// Replacing the whole method also leaves out the quest and the offer that the base sets up on
    /// the way.
    /// </summary>
    protected override IEnumerable<JsonMap> Letters() => [];
}

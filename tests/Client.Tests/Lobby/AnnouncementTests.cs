/*
 * Checks the announcement window in two uses: the news of a season's end, which sets off a payment
 * held back until then, and a button with a named action. Announce sets up the tool and waits
 * until the form is there and has had time to settle. The payment lies in the static
 * LeagueHelper.ResultsDelayedAction, which has to be filled before the announcement is made.
 */
using Vorrak;
using AnnouncementData = Vorrak.UIFormAnnouncement.AnnouncementData;

namespace Vantorel.Tests;

public sealed class AnnouncementTests : FormTest
{
    const int Player = 40101, Letter = 7;

    public AnnouncementTests() =>
        RulesContext.Client.Model.world = RulesContext.Client.Model.our_world = StartingWorld.Make(RulesContext.Client.Config, 1);

    /// <summary>What a season pays is paid when the player has read of it. If the rules refuse, he will read of it again.</summary>
    [Theory]
    [InlineData("increment_fb_msg_counter", true)]
    [InlineData("vx_upgrade_tech", false)]
    public void The_end_of_a_season_pays_once_it_has_been_read(string command, bool pays)
    {
        LeagueHelper.ResultsDelayedAction = new() { ["cmd"] = command, ["object_code"] = Player, ["action_id"] = Letter, ["minerals"] = 600 };
        var form = Announce(LeagueHelper.GetAnnouncementData(new() { ["league_level_old"] = 4, ["league_level_new"] = 4, ["place"] = 2 }));
        Assert.Equal(("Place 2. You stay in the Lantern league.", "+600 <sprite name=minerals>"),
            (form.ResultDescriptionText!.text, form.AdditionalResourcesText!.UnformattedText));
        // Showing the news must not pay yet; only hiding the form sends the command.
        Assert.NotNull(LeagueHelper.ResultsDelayedAction);
        form.Hide();
        Until(() => Shown<UIFormAnnouncement>() == null);
        // Both signs go together: a command that is accepted clears the action and notes letter 7
        // as processed, a refused one leaves the action waiting and the letter unnoted.
        Assert.Equal((pays, pays), (LeagueHelper.ResultsDelayedAction == null, LibModel.Instance.Inbox.ProcessedDelayedActions.Contains(Letter)));
    }

    [Theory]
    [InlineData("OpenShop")]
    [InlineData("Destroy")]
    public void Its_button_does_only_what_buttons_may(string action)
    {
        var form = Announce(new AnnouncementData { CustomActionName = action });
        Assert.False(form.FullScreenExitTrigger.Active);
        // With either name the press has to end in a closed form.
        form.OnClickButton();
        Until(() => Shown<UIFormAnnouncement>() == null);
    }

    static UIFormAnnouncement Announce(AnnouncementData data)
    {
        new AnnouncementTool(null, data).SetupTool();
        Until(() => Shown<UIFormAnnouncement>() != null);
        Frames(100, 1 / 60.0);
        return Shown<UIFormAnnouncement>()!;
    }
}

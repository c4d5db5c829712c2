/*
 * Checks how the player's identifier is restored, replaced and kept in the preferences, and which
 * names a player may bear. The tests go through Restore, which runs the restoring and returns the
 * identifier in use; the preferences of the shared rules carry what was stored from one call to
 * the next.
 */
namespace Vantorel.Tests;

public class UserInfoTests
{
    readonly Rules rules = new("");

    [Fact]
    public void A_first_start_makes_a_player_who_is_found_again()
    {
        Assert.Equal("this machine", Restore());
        rules.Context.User.setPreferedUserId("another", () => { });
        Assert.Equal("another", Restore());
        // It alone opens the account that was left, which may have come far.
        Assert.Equal("this machine", rules.Context.Preferences.GetStringEncrypted("former_user_ids"));

        var user = rules.Context.User;
        user.userName = "Ada";
        user.displayName = "";
        // admin_id takes precedence over the restored identifier, so "another" no longer counts as
        // ours below. The empty display name gives way to userName.
        user.admin_id = "from a link";
        Assert.Equal(("from a link", "Ada"), (user.uniqueIdentifier, user.GetDisplayUserName()));
        Assert.True(user.CheckOurNameOrUid("Ada") && user.CheckOurNameOrUid("from a link") && !user.CheckOurNameOrUid("another"));
    }

    [Fact]
    public void An_identifier_that_cannot_be_read_is_kept_for_support()
    {
        var preferences = rules.Context.Preferences;
        // SetString bypasses the encryption, so the encrypted read fails. The old value must be
        // copied to the other key before the new identifier overwrites it.
        preferences.SetString("prefered_user_id", "cipher text");
        Assert.Equal("this machine", Restore());
        Assert.Equal("cipher text", preferences.GetString("prefered_user_id_unreadable"));
        Assert.Equal("this machine", preferences.GetStringEncrypted("prefered_user_id"));
    }

    [Theory]
    [InlineData("Marigold 2", true)]
    [InlineData("\u041C\u0430\u0440\u0438\u044F Marigold", true)] // two words in two scripts
    [InlineData("M\u0430rigold", false)] // a Cyrillic letter that looks Latin
    [InlineData("Mari  gold", false)]
    [InlineData("Marigold ", false)]
    [InlineData("<b>Marigold", false)]
    [InlineData("Mari,gold", false)]
    [InlineData("......", false)]
    public void Nobody_is_called_what_cannot_be_read_or_passes_for_another(string name, bool isSound) => Assert.Equal(isSound, PlayerName.IsSound(name));

    [Fact]
    public void What_opens_the_account_stays_out_of_the_log()
    {
        const string Identifier = "opens Ada's account";
        rules.Context.User.setPreferedUserId(Identifier, () => { });
        Assert.Equal(Identifier, Restore());

        var log = wzLog.Holder.Logs().ToString();
        // Without this line the next one would also pass on a log that says nothing.
        Assert.Contains("Restored user uid", log);
        Assert.DoesNotContain(Identifier, log);
    }

    string? Restore()
    {
        var calls = 0;
        rules.Context.User.restorePreferedIdentifier(() => calls++);
        // Whoever waits for the callback would hang if it never came and start twice if it came
        // twice.
        Assert.Equal(1, calls);
        return rules.Context.User.uniqueIdentifier;
    }
}

/*
 * Exercises the online records that players share, as seen by a player called "me" who deals with
 * another called "asker". Tell plays the server and delivers a record with a version, the calls on
 * Onlines change it locally, and Read shows the two combined. A local change lies as a patch over
 * the server's record until its token comes back or the patches are cleared.
 */
namespace Vantorel.Tests;

/// <summary>What the player does for others shows at once, and gives way to the server's word.</summary>
public class OnlineTests
{
    const int Deckhands = 150009, BellMender = 150038; // one common, one rare

    readonly RulesContext rules = new Player().Context;

    public OnlineTests() => rules.User.userName = "me";

    [Fact]
    public void A_patch_holds_until_its_token_comes_back()
    {
        Tell("asker", """{"dnts": {"ll": 5}}""");
        // A patch takes the wanted value but holds the difference. Here 5 becomes 3, which is -2;
        // the second patch ends at 2, which is -1. With the server's 9 that gives 6. When the
        // first token returns with 8, only -1 is left, so 7.
        var first = rules.Onlines.PatchOnlineState("asker", "dnts", "ll", 3, "");
        var second = rules.Onlines.PatchOnlineState("asker", "dnts", "ll", 1, "");
        Assert.Equal(second, rules.Onlines.PatchOnlineState("asker", "dnts", "ll", 2, second));
        Assert.Equal((2, OnlineStateManager.TOKEN_LENGTH), (Read("ll"), second.Length));
        Tell("asker", """{"dnts": {"ll": 9}}""", version: 2);
        // The version is no newer than the one held, so the 100 is ignored.
        Tell("asker", """{"dnts": {"ll": 100}}""", version: 2);
        Assert.Equal(6, Read("ll"));
        rules.Onlines.Hear(new() { uid = "asker", online_data = """{"dnts": {"ll": 8}}""", version = 3, token = first });
        Assert.Equal(7, Read("ll"));
        rules.Onlines.ClearPatch();
        Assert.Equal(8, Read("ll"));
    }

    /// <summary>
    /// A common card passes with 9 of 10 used today and fails with 10, while a rare one needs more
    /// than the 9 that are left. Two already sent meet the asker's limit of 2 for one sender. With
    /// nothing left and no promise, or one whose time is only just reached, there is no limit left.
    /// </summary>
    [Theory]
    [InlineData(Deckhands, 1, 0, 1, 9, ReserverResultCode.ok)]
    [InlineData(Deckhands, 1, 0, 1, 10, ReserverResultCode.no_daily_limit_left)]
    [InlineData(BellMender, 1, 0, 1, 1, ReserverResultCode.no_daily_limit_left)]
    [InlineData(Deckhands, 1, 0, 2, 0, ReserverResultCode.no_user_limit_left)]
    [InlineData(Deckhands, 0, 0, 0, 0, ReserverResultCode.no_limit_left)]
    // What somebody has promised is free again a second after its time.
    [InlineData(Deckhands, 0, -1, 0, 0, ReserverResultCode.ok)]
    public void A_card_is_promised_within_everybodys_limits(int card, int left, int till, int sent, int today, ReserverResultCode expected)
    {
        Tell("asker", $$"""
            {"dnts": {"cc": {{card}}, "ll": {{left}}, "ul": 2, "pl": {{1 - left}}, "pt": {{Player.Monday + till}} }, "dntus": {"me": {{sent}} } }
            """);
        Tell("me", $$"""{"ddl": {"c": {{today}}, "l": 10} }""");
        var token = rules.Onlines.ReserveDonateUnit("me", "asker", out var result);
        Assert.Equal((expected, expected == ReserverResultCode.ok), (result.Code, token != null));
        if (token == null)
        {
            Assert.Equal((left, sent), (Read("ll"), rules.Onlines.GetOnline("asker")!.GetUserUnitsToDonated("me")));
            return;
        }
        // The promise moves one card from "ll" to "pl" and holds it for 60 seconds. In the last
        // row the expired promise is first given back, so the numbers are the same.
        Assert.Equal((0, 1, Player.Monday + 60, 1), (Read("ll"), Read("pl"), Read("pt"), rules.Onlines.ReadOnlineStateAllUids("my_donated_units", $"{card}")));
        // The server's yes leaves the sender's half.
        rules.Onlines.ResetPatch("asker", token);
        Assert.Equal(sent + 1, rules.Onlines.GetOnline("asker")!.GetUserUnitsToDonated("me"));
    }

    [Fact]
    public void Cards_that_were_taken_stay_taken_when_the_connection_is_lost()
    {
        Tell("me", $$"""{"dntu": {"{{Deckhands}}": 2} }""");
        Assert.Null(rules.Onlines.TransferCardsFromOnlineToWorld([], new() { ["units"] = new JsonMap { [$"{Deckhands}"] = 2 } }));
        // Clearing the patches must not bring the cards back, or they could be taken twice.
        rules.Onlines.ClearPatch();
        Assert.Empty(rules.Onlines.GetOnline("me")!.GetUnits());
        // A new world counts what has arrived, and the rest waits again.
        rules.Onlines.Restart();
        Assert.Equal(2, rules.Onlines.GetOnline("me")!.GetUnits()[$"{Deckhands}"]);
    }

    [Fact]
    public void Nothing_is_promised_before_both_records_are_known()
    {
        // Without the asker's record there is no token, yet the code is ok: a caller has to look
        // at the token.
        Assert.Null(rules.Onlines.ReserveDonateUnit("me", "asker", out var result));
        Assert.Equal(ReserverResultCode.ok, result.Code);
        Tell("asker", """{"dnts": {"cc": 150009, "ll": 1, "ul": 2}}""");
        // With the player's own record missing, no daily limit is known and none is left. The
        // asker's count stays at 1.
        Assert.Null(rules.Onlines.ReserveDonateUnit("me", "asker", out result));
        Assert.Equal((ReserverResultCode.no_daily_limit_left, 1), (result.Code, Read("ll")));
    }

    [Fact]
    public void Changes_are_told_last_first_with_those_that_come_meanwhile()
    {
        var told = new List<string>();
        rules.Onlines.OnlineChanged += uid =>
        {
            told.Add(uid);
            if (uid == "b")
                Tell("c", "{}");
        };
        rules.Onlines.NotifyOnlineChecked += () => told.Add("all");
        Tell("a", "{}");
        Tell("b", "{}");
        rules.Onlines.NotifyIfDirty();
        rules.Onlines.NotifyIfDirty();
        // After "b" comes "c", which changed while "b" was being told, then "a", and once at the
        // end the notice for all. The second call finds nothing changed and adds nothing.
        Assert.Equal(["b", "c", "a", "all"], told);
    }

    /// <summary>
    /// Without force the version decides whether a record is taken, so a later one for the same
    /// player needs a higher number.
    /// </summary>
    void Tell(string uid, string state, int version = 1) => rules.Onlines.UpdateOnlineState(uid, Json.ParseMap(state), version, force: false);

    int Read(string key) => rules.Onlines.ReadOnlineState("asker", "dnts", key);
}

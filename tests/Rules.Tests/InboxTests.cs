/*
 * Feeds messages to the inbox as JSON and checks how they are read, sorted, run and removed.
 * Messages run either by hand through ExecuteInboxMessage or by the timers, which act only when
 * Advance is called and go by ServerTime. Each run shows up in rules.Delayed, so its count tells
 * how often a message has run. The test class is built anew for each case, so no inbox is shared.
 */
namespace Vantorel.Tests;

public class InboxTests
{
    /// <summary>
    /// The number and the truth value are written as text on purpose: the first test expects them
    /// back as 3000 and true.
    /// </summary>
    static readonly JsonMap Message = Json.ParseMap("""
        {"action_id": 5, "apply_at": "3000", "cmd": "gift", "inbox_params": {"title": "A gift", "show_button": "true", "squad_badge": {"bp": "AAAAAAAA"} } }
        """);

    readonly Rules rules = new("");
    Inbox Inbox => rules.Model.Inbox;

    [Fact]
    public void One_message_that_makes_no_sense_does_not_keep_the_others_out()
    {
        Inbox.AddInboxMessage(Message, insert: false, raiseEvent: true);
        Inbox.AddInboxMessage(Json.ParseMap("""{"inbox_params": {"show_button": "perhaps"}}"""), insert: false, raiseEvent: true);
        Inbox.AddInboxMessage(Message, insert: false, raiseEvent: true);
        Inbox.AddInboxMessage(Json.ParseMap("""{"inbox_params": {"text": "Until @999999#"}}"""), insert: false, raiseEvent: true);
        Inbox.AddInboxMessage(Json.ParseMap("""{"priority": "High", "inbox_params": {"button_color": "Pink"}}"""), insert: false, raiseEvent: true);

        // Of five messages two stay. The repeated one has the id 5 that is already there,
        // "perhaps" is no truth value, and the time in the fourth cannot be read. A missing title
        // becomes an empty text.
        Assert.Equal(["A gift", ""], Inbox.InboxActions.Select(m => m.title));
        var (gift, plain) = (Inbox.InboxActions[0], Inbox.InboxActions[1]);
        // A message that names no colour is green, while the unknown "Pink" does not lose the
        // message but gives red.
        Assert.Equal((3000L, ColorsValues.Green, "AAAAAAAA", true), (gift.applied_at, gift.button_color, gift.squad_badge!.badge_packed, gift.show_button));
        Assert.Equal((SyncData.InboxMessage.Priority.High, ColorsValues.Red), (plain.priority, plain.button_color));
    }

    [Theory]
    [InlineData(7, false, 0, 1)]
    // Twice by its button, then at its time.
    [InlineData(7, true, 1, 3)]
    // Without an id of their own, several may wait and each runs.
    [InlineData(0, false, 0, 1)]
    public void A_message_runs_once_unless_it_is_to_stay(int id, bool staying, int left, int runs)
    {
        // The message is due at once, but adding it does not run it; that waits for the button or
        // for Advance.
        Inbox.AddInboxMessage(new() { ["action_id"] = id, ["dont_remove"] = staying, ["execute_at"] = Rules.Now }, insert: false, raiseEvent: false);
        var message = Assert.Single(Inbox.InboxActions);
        Inbox.ExecuteInboxMessage(message, executeAtCmd: false);
        if (staying)
            Inbox.ExecuteInboxMessage(message, executeAtCmd: false);
        Assert.Equal(left, Inbox.InboxActions.Count);
        // A message already run and removed must not run again by its timer, or the first row
        // would count 2. A staying one runs a third time here and is then removed as well.
        rules.Context.Timers.Advance();
        Assert.Equal((runs, 0), (rules.Delayed.Count, Inbox.InboxActions.Count));
    }

    [Fact]
    public void A_message_that_comes_again_does_not_run_again()
    {
        // The second round finds the message in the inbox again, since its id does not keep it
        // out. Running it then only removes it, so Delayed still holds one.
        for (var i = 0; i < 2; i++)
        {
            Inbox.AddInboxMessage(new() { ["action_id"] = 7 }, insert: false, raiseEvent: false);
            Inbox.ExecuteInboxMessage(Assert.Single(Inbox.InboxActions), executeAtCmd: false);
        }
        Assert.Single(rules.Delayed);
        Assert.Empty(Inbox.InboxActions);
    }

    [Fact]
    public void Messages_run_by_themselves_when_their_time_comes()
    {
        foreach (var at in (int[])[10, 20, 30])
            Inbox.AddInboxMessage(new() { ["execute_at"] = Rules.Now + at, ["dont_remove"] = true }, insert: false, raiseEvent: false);
        // ServerTime is in milliseconds, execute_at in seconds. At 20 the messages for 10 and 20
        // are due, the latter exactly, and both leave although they were marked to stay.
        rules.Context.ServerTime = () => (Rules.Now + 20) * 1000L;
        rules.Context.Timers.Advance();
        Assert.Equal(2, rules.Delayed.Count);
        Assert.Single(Inbox.InboxActions);
    }

    [Theory]
    [InlineData("2026-01-01T00:00:00Z")]
    [InlineData("2026-01-01T09:00:00+09:00")]
    [InlineData("2026-01-01 00:00:00")]
    public void The_time_of_a_message_does_not_depend_on_where_it_is_read(string time)
    {
        // The three rows name one moment: 9 o'clock at +09:00 is midnight in UTC, and a time
        // without a zone is read as UTC.
        Inbox.AddInboxMessage(new() { ["__delayed_apply_at"] = time }, insert: false, raiseEvent: false);
        Assert.Equal(1767225600000, Assert.Single(Inbox.InboxActions).applied_at);
    }

    [Theory]
    [InlineData(0, "late normal, early normal, early high")]
    [InlineData(1, "early high, late normal, early normal")]
    public void Messages_are_sorted(int byPriority, string expected)
    {
        // Three dollar signs make only triple braces a placeholder, so the JSON can end in double
        // ones.
        var sorted = new Rules("", $$$"""
            "constants": {"sort_inbox_messages_by_priority": {"value": {{{byPriority}}}} }
            """).Model.Inbox;
        foreach (var (title, priority, at) in new[] { ("early normal", 0, 1), ("early high", 1, 1), ("late normal", 0, 2) })
            sorted.AddInboxMessage(new()
            {
                ["priority"] = priority,
                ["apply_at"] = at,
                ["inbox_params"] = new JsonMap { ["title"] = title },
            }, insert: false, raiseEvent: false);
        sorted.SortInboxActions();
        // Without the constant the latest comes first, whatever its priority. With it the high one
        // leads, and time decides among the rest.
        Assert.Equal(expected, string.Join(", ", sorted.InboxActions.Select(m => m.title)));

        Assert.Equal(3, sorted.GetNewInboxMessagesCount());
        // Messages count as new until the time stamp is saved, even after sorting.
        sorted.SaveLastInboxTimeStamp();
        Assert.Equal(0, sorted.GetNewInboxMessagesCount());
    }

    [Theory]
    [InlineData(0, true, 4)]
    [InlineData(1, false, 5)]
    public void A_subscription_tells_what_is_left_of_it(int claimedToday, bool button, int got)
    {
        // The reward's own list decides about the button: its "equals" fails once today is 1, and
        // the button goes away.
        var subscribed = new Rules("""
            "get_quest_reward": [
              {"modifier": "add_param", "value1": 1, "value2": 0, "name": "_active"},
              {"modifier": "equals", "class": "user", "object": "subscriptions", "name": "today", "value": 0}]
            """, """
            "items": {
              "40101": {"code": 40101, "classes": ["player"]},
              "8": {"is_subscription": true, "subscription_days": 3, "everyday_reward": 1, "subscription_quest_id": 31, "subscription_amount": 3} }
            """);
        subscribed.Model.Set("user", "subscriptions", "active", 8);
        subscribed.Model.Set("user", "subscriptions", "total_active_claimed", 5);
        subscribed.Model.Set("user", "subscriptions", "today", claimedToday);
        var inbox = subscribed.Model.Inbox;

        Assert.True(inbox.CheckAndAddSubscriptionToInbox(8, raiseEvent: false));
        // Refreshing must renew the message that is there and not add a second one.
        inbox.RefreshSubscriptionsInInbox();
        var message = Assert.Single(inbox.InboxActions);
        Assert.Equal((button, "0"), (message.show_button, message.text_params![1]));
        // Both rows store a total of 5; while today's reward is still open the answer is 4, and
        // once claimed it is 5.
        Assert.Equal(got, inbox.ActiveSubscriptionRedminClaimed());
    }
}

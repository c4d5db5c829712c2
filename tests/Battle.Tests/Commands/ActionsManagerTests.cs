/*
 * Tests the log that collects commands, puts them in order by number and hands them out by tick.
 * Command builds one as it travels, Add delivers a batch at a given current tick, and NumbersAt
 * asks for a tick's commands. A confirmation names a tick and the highest number known by then,
 * and from that tick on the log waits until it has them all.
 */
namespace Vorrak.Tests;

public class ActionsManagerTests
{
    readonly ActionsManager log = new(BattleContent.NewContext());

    static BattleActionStruct Command(int n, int tick = 100, string side = "b", string? text = null) =>
        new() { t = tick, n = n, s = side, a = text ?? ActionsManager.GetActionStringified(150001, 9, new(12345, 6789)) };

    bool Add(int currentTick, params BattleActionStruct[] commands) => log.AddAction(new() { actions = [.. commands] }, currentTick);

    /// <summary>
    /// A lone -1 means that the tick must still wait, while an empty list means that it may be
    /// played without commands.
    /// </summary>
    int[] NumbersAt(int tick) => log.TryGetActions(tick, out var actions, out _) ? [.. actions.Select(a => a.n)] : [-1];

    [Fact]
    public void A_command_travels_as_eight_bytes_and_lands_in_the_middle_of_its_cell()
    {
        var text = ActionsManager.GetActionStringified(150001, 9, new(12345, 6789));
        Assert.Equal([0x03, 0xF1, 0x49, 0x02, 0x00, 0x0C, 0x06, 0x09], Convert.FromBase64String(text));

        Assert.True(Add(0, Command(1, 40, "r", text)));
        log.TryGetActions(40, out var actions, out _);
        // Positions are sent in cells of 1000 and read back at the centre: 12345 falls in cell 12
        // and becomes 12500, 6789 in cell 6 becomes 6500.
        Assert.Equal(new ActionData(150001, ActorSide.r, new(12500, 6500), 40, 1, 9), Assert.Single(actions));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("no base64!")]
    [InlineData("AwAA")] // too short
    [InlineData("AvFJAgAMBgk=")] // another version
    public void What_can_not_be_read_is_dropped_and_leaves_a_gap(string? text)
    {
        var unreadable = Command(1);
        // Set afterwards because Command replaces a null text with a valid one.
        unreadable.a = text;
        Assert.True(Add(0, unreadable, Command(2)));
        // Number 2 is in the log, but the unbroken count cannot start without number 1.
        Assert.Equal(0, log.MaxOrderedN);
        Assert.False(log.HaveAllCommands());
    }

    [Fact]
    public void Commands_count_once_and_play_in_the_order_of_their_numbers()
    {
        Add(0, Command(1), Command(4), Command(4), Command(3), Command(1));
        Assert.Equal(1, log.MaxOrderedN);
        Add(0, Command(2));
        Assert.Equal(4, log.MaxOrderedN);
        Assert.Equal([1, 2, 3, 4], NumbersAt(100));
        // The raw list keeps the order of arrival without the duplicates, whereas the tick's list
        // is sorted by number.
        Assert.Equal([1, 4, 3, 2], log.RawActions.Select(a => a.n));
    }

    [Fact]
    public void A_command_for_a_tick_that_is_over_is_told_and_still_counts()
    {
        Assert.True(Add(99, Command(1)));
        // A command for the current tick is already too late, since it must lie after it.
        Assert.False(Add(100, Command(2)));
        Assert.Equal([1, 2], NumbersAt(100));
    }

    [Fact]
    public void Ticks_from_the_confirmed_one_on_wait_for_missing_commands()
    {
        Add(0, Command(1, 20), Command(2, 39));
        // Number 3 is announced but has not come, so tick 40 waits while 39, before the confirmed
        // tick, can still be played.
        log.RegisterOkEvent(40, 3);
        log.RegisterOkEvent(30, 1); // an older word changes nothing
        Assert.Equal([2], NumbersAt(39));
        Assert.Equal([-1], NumbersAt(40));
        Add(0, Command(3, 41));
        // Number 3 belongs to tick 41, but its arrival closes the gap and frees tick 40, which has
        // nothing to play.
        Assert.Empty(NumbersAt(40));
    }

    [Theory]
    [InlineData(39, false)]
    [InlineData(40, true)]
    [InlineData(50, false)] // confirmed, but with a command of its own
    public void Only_a_confirmed_tick_without_commands_is_safe_to_return_to(int tick, bool isSafe)
    {
        Add(0, Command(1, 50));
        // For 39 the next tick is confirmed instead, so the case asks about a tick before the
        // confirmed one. The other two ask about the confirmed tick itself.
        log.RegisterOkEvent(tick == 39 ? 40 : tick, 1);
        log.TryGetActions(tick, out _, out var canBackup);
        Assert.Equal(isSafe, canBackup);
    }
}

/*
 * Checks when and in what order TimerManager calls back, using a clock that the tests set by hand.
 * AdvanceTo moves now, which the manager reads through its delegate, and then lets it call what is
 * due. Callbacks write to log, whose order is what the tests compare.
 */
namespace Vantorel.Tests;

public class TimerManagerTests
{
    readonly TimerManager timers;
    readonly List<string> log = [];
    int now;

    public TimerManagerTests() => timers = new(() => now);

    void AdvanceTo(int time)
    {
        now = time;
        timers.Advance();
    }

    void Register(int id, int at, TimerDataType type = TimerDataType.quest) => timers.Register(id, at, () => log.Add($"{type} {id}"), type);

    [Fact]
    public void Timers_are_called_in_the_order_of_their_times()
    {
        Register(1, 100);
        Register(2, 50);
        Register(3, 75);
        // Id and type together name a timer. This second quest 3 changes nothing: it stays at 75,
        // while the shop timer with the same id counts separately.
        Register(3, 10);
        Register(3, 60, TimerDataType.shop);
        AdvanceTo(49);
        Assert.Empty(log);
        AdvanceTo(80);
        AdvanceTo(100);
        Assert.Equal(["quest 2", "shop 3", "quest 3", "quest 1"], log);
    }

    [Fact]
    public void One_failing_callback_holds_up_nobody()
    {
        timers.Register(1, 1, () => throw new InvalidOperationException(), TimerDataType.quest);
        Register(2, 2);
        AdvanceTo(5);
        Assert.Equal(["quest 2"], log);
    }

    [Fact]
    public void A_callback_may_register_again_and_take_others_back()
    {
        void Renew()
        {
            log.Add("renewed");
            timers.Unregister(2, TimerDataType.quest);
            // Time 1 has already passed at 5, yet the renewed timer waits for the next Advance;
            // called in the same one, it would renew itself without end.
            timers.Register(1, 1, Renew, TimerDataType.quest);
        }
        timers.Register(1, 1, Renew, TimerDataType.quest);
        Register(2, 1);
        Register(3, 1, TimerDataType.inboxMsg);
        timers.ClearOfType(TimerDataType.inboxMsg);
        AdvanceTo(5);
        AdvanceTo(5);
        Assert.Equal(["renewed", "renewed"], log);
    }
}

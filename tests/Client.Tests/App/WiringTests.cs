/*
 * Checks links that the tests do not make themselves: frames drive the timers, and actions leave
 * their trace in the log.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>What the program must have connected by itself.</summary>
public sealed class WiringTests : FormTest
{
    [Fact]
    public void A_timer_of_the_servers_clock_fires_when_it_is_due()
    {
        var rules = RulesContext.Client;
        var fired = false;
        // The timer is five seconds overdue when it is registered, so a single frame must fire it.
        rules.Timers.Register(1, rules.ServerTimeSec - 5, () => fired = true, TimerDataType.quest);
        Frames(1);
        Assert.True(fired);
    }

    [Fact]
    public void A_support_mail_tells_of_the_build_and_the_last_commands_but_not_what_opens_the_account()
    {
        UserInfo.Instance.SetODIN2Id(() => { });
        new ScanAction(RulesContext.Client).Enqueue();
        var mail = wzLog.Holder.Logs().ToString();
        Assert.Contains($"Game version {BuildSettings.VERSION}\n", mail);
        Assert.Contains("[Breadcrumb] action_scan_", mail);
        Assert.Contains(Device.Id, mail);
        // The secret sought below must be the one in use, or its absence would prove nothing.
        Assert.Equal(Device.Secret, UserInfo.Instance.uniqueIdentifier);
        Assert.DoesNotContain(Device.Secret, mail + StatUtils.getStatsUID());
    }
}

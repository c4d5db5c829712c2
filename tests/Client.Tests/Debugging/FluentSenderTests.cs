/*
 * Checks that FluentSender posts its events in batches of fifty, and keeps a refused batch for a
 * later try.
 */
namespace Vantorel.Tests;

public sealed class FluentSenderTests : FormTest
{
    const FluentSender.TAGS Battle = FluentSender.TAGS.CLIENT_STATS_BATTLE;

    [Fact]
    public void Fifty_events_leave_together_and_come_back_when_nobody_takes_them()
    {
        var (posted, error) = (new List<int>(), (string?)"unreachable");
        var sender = FluentSender.get;
        sender.Post = (_, batch, answered) =>
        {
            posted.Add(batch.Count);
            answered(error);
        };
        for (var i = 0; i < 49; i++)
            sender.AddEvent(Battle, []);
        Assert.Empty(posted);
        sender.AddEvent(Battle, []);
        sender.AddEvent(Battle, []);
        Assert.Equal([50], posted);
        // The callback reads this variable when it is called, so the next post succeeds. It
        // carries the fifty that came back and the one added since.
        error = null;
        Frames(20);
        Assert.Equal([50, 51], posted);
    }
}

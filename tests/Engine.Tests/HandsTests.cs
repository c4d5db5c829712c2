/*
 * Checks that Hands.Share runs each index once and returns only when all tasks are through, even
 * if one of them throws.
 */
namespace Vantorel.Engine.Tests;

public sealed class HandsTests
{
    [Fact]
    public void Each_task_is_done_once_before_the_caller_goes_on()
    {
        var done = new int[1000];
        Hands.Share(done.Length, i => Interlocked.Increment(ref done[i]));
        Assert.All(done, times => Assert.Equal(1, times));
    }

    [Fact]
    public void The_caller_hears_of_a_failure_when_all_others_are_done()
    {
        var done = 0;
        Assert.Throws<FormatException>(() => Hands.Share(100, i =>
        {
            // Counted before the throw, so task 7 is in the 100 as well.
            Interlocked.Increment(ref done);
            if (i == 7)
                throw new FormatException();
        }));
        Assert.Equal(100, done);
    }
}

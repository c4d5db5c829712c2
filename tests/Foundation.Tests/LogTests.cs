/*
 * Checks the log from one stamped line up to the share that one of many may fill. A wzLogProvider
 * stamps each message and passes it to the loggers added for its level, here a Sink that collects
 * lines. A wzLogHolder keeps lines in memory, a wzConsoleLogger writes to the error stream, and a
 * LogShare cuts or refuses messages. Clock, frame and memory come from the test itself, so stamps
 * can be compared exactly.
 */
namespace Vantorel.Tests;

public class LogTests
{
    sealed class Sink : wzLogInterface
    {
        public readonly List<string> Lines = [];
        public void log(wzLogLevels log_level, string message) => Lines.Add($"{log_level}: {message}");
    }

    /// <summary>
    /// The provider reads both fields through lambdas at each call, so setting them moves its
    /// clock.
    /// </summary>
    double time;
    int frame;
    readonly wzLogProvider provider;

    public LogTests() => provider = new wzLogProvider { Time = () => time, Frame = () => frame, Memory = () => 2 << 20 };

    [Fact]
    public void Each_line_tells_its_time_and_frame_and_how_much_has_passed()
    {
        var sink = new Sink();
        provider.Add(wzLogLevels.WARN, sink);
        (time, frame) = (12.3435, 733);
        provider.Log(wzLogLevels.WARN, "a");
        provider.Log(wzLogLevels.DEBUG, "nobody hears this");
        (time, frame) = (12.3456, 734);
        provider.Log(wzLogLevels.WARN, "b");
        provider.ShowMemoryUsage = true;
        provider.Log(wzLogLevels.WARN, "c");
        // The first line counts from zero, the second from the first: 12.3456 - 12.3435 = 0.0021.
        // 2 << 20 bytes are 2.00 megabytes, which count wholly as growth when first shown.
        Assert.Equal(["WARN: [12.3435 +12.3435] [733 +733] a", "WARN: [12.3456 +0.0021] [734 +1] b",
            "WARN: [12.3456 +0.0000] [734 +0] [  !!!!! Mem: 2.00 +2.0000] c"], sink.Lines);
        provider.RemoveLoggerClass(typeof(Sink));
        provider.Log(wzLogLevels.WARN, "d");
        Assert.Equal(3, sink.Lines.Count);
    }

    [Fact]
    public void Chatter_does_not_push_out_what_went_wrong()
    {
        var holder = new wzLogHolder(provider) { BuildVersion = "5.35.10" };
        // Of 2500 DEBUG lines the last 2000 stay, from 500 on. All ten trouble lines stay, even
        // those older than that, and each keeps its place in the order.
        for (var i = 0; i < 2500; i++)
        {
            time = i;
            holder.log(wzLogLevels.DEBUG, $"line {i}");
            if (i % 250 == 0)
                holder.log(i == 0 ? wzLogLevels.INTERNAL : wzLogLevels.WARN, $"trouble {i}");
        }
        var lines = holder.Logs().ToString().Split('\n');
        Assert.Contains("[0] Game version 5.35.10", lines);
        Assert.Equal(2000, lines.Count(l => l.StartsWith("[DEBUG] line")));
        Assert.Equal(10, lines.Count(l => l.Contains("trouble")));
        Assert.Equal(["[DEBUG] line 500", "[WARN] trouble 500", "[DEBUG] line 501"], lines.SkipWhile(l => l != "[DEBUG] line 500").Take(3));
    }

    [Fact]
    public void A_console_that_takes_nothing_or_stands_still_holds_up_nobody()
    {
        using var console = new BadConsole();
        var before = Console.Error;
        Console.SetError(console);
        // The logger must be created while the bad console is in place, because it goes on using
        // that writer after the real one is back.
        var logger = new wzConsoleLogger();
        Console.SetError(before);
        // Both calls must return while WriteLine is still blocked, or the test would hang before
        // GoesOn is set.
        logger.log(wzLogLevels.ERROR, "a");
        logger.log(wzLogLevels.ERROR, "b");
        console.GoesOn.Set();
        // Finish waits for what is pending, so Lines is complete afterwards. The exception from
        // the first line must not cost the second.
        logger.Finish();
        Assert.Equal(["ERROR a", "ERROR b"], console.Lines);
    }

    sealed class BadConsole : StringWriter
    {
        public ManualResetEventSlim GoesOn { get; } = new();
        public List<string?> Lines { get; } = [];

        public override void WriteLine(string? value)
        {
            GoesOn.Wait();
            Lines.Add(value);
            throw new IOException("No space left on device");
        }
    }

    [Fact]
    public void One_of_many_has_a_share_and_their_words_never_look_like_a_line_of_their_own()
    {
        var share = new LogShare(warnings: 2);
        // Text after a line break is indented, so it cannot pass for an entry of its own.
        Assert.Equal("a\n    [ERROR] b", share.Fit(wzLogLevels.WARN, "a\n[ERROR] b"));
        // Warnings and errors share one count. The last one allowed carries the notice, and the
        // next gives null.
        Assert.StartsWith("c\n    Nothing more", share.Fit(wzLogLevels.ERROR, "c"));
        Assert.Null(share.Fit(wzLogLevels.WARN, "d"));
        // INFO has a limit of its own, 20 lines, untouched by the spent warnings.
        Assert.Equal(20, Enumerable.Range(0, 30).Count(_ => share.Fit(wzLogLevels.INFO, "chatter") != null));
        Assert.InRange(new LogShare(warnings: 2).Fit(wzLogLevels.WARN, new string('e', 100_000))!.Length, 1, 3000);
    }

    [Fact]
    public void What_goes_wrong_in_somebodys_turn_is_their_part_of_the_log_alone()
    {
        // The holder is shared by the whole process, so unique texts are needed to find one's own
        // lines.
        var (mine, others, ranOtherwise) = ($"{Guid.NewGuid()}", $"{Guid.NewGuid()}", false);
        Guard.Run(() => wzLog.For(new LogShare(warnings: 0), () =>
        {
            wzLog.Warn("test", mine);
            // A Guid text has 36 characters, so this range throws on purpose. The share must end
            // with the exception, or the next warning would be missing too.
            return mine[..99];
        }), otherwise: () => ranOtherwise = true);
        wzLog.Warn("test", others);
        var log = wzLog.Holder.Logs().ToString();
        Assert.True(ranOtherwise);
        Assert.DoesNotContain(mine, log);
        Assert.Contains(others, log);
    }

    [Fact]
    public void Collections_never_fail_in_a_log_line()
    {
        Assert.Equal("{ 1  2 }", LogUtils.ToPrettyString(new[] { 1, 2 }));
        Assert.Equal("{\"a\":1}", LogUtils.ToPrettyString(new JsonMap { ["a"] = 1 }));
        Assert.Equal("", LogUtils.ToPrettyString((List<int>?)null));
    }
}

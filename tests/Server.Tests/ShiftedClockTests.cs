/*
 * Checks that a shift of the clock is read from text such as "90m", and that ShiftedClock.Of adds
 * shifts up in a folder from one start to the next. The temporary folder stands for a server's
 * data and goes when the test ends.
 */
namespace Vantorel.Tests;

public sealed class ShiftedClockTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("90m", 90)]
    [InlineData("26h", 1560)]
    [InlineData("3d", 4320)]
    [InlineData("0h", null)]
    [InlineData("-1h", null)]
    [InlineData("26", null)]
    [InlineData("h", null)]
    [InlineData("9999999999h", null)]
    public void A_time_is_a_number_with_its_unit(string text, int? minutes) =>
        Assert.Equal(minutes, ShiftedClock.TryParse(text, out var time) ? (int)time.TotalMinutes : null);

    [Fact]
    public void The_next_start_goes_on_where_the_last_one_was()
    {
        Assert.Equal(0, HoursAhead(0));
        Assert.Equal(26, HoursAhead(26));
        // The shift adds to the stored one: 26 + 2 = 28, and a shift of 0 keeps it.
        Assert.Equal(28, HoursAhead(2));
        Assert.Equal(28, HoursAhead(0));
        // Too large a shift throws and leaves the stored 28 hours as they were.
        Assert.Throws<InvalidDataException>(() => HoursAhead(200_000));
        Assert.Equal(28, HoursAhead(0));
    }

    /// <summary>
    /// Rounding hides the moment that passes between the two readings of the clock.
    /// </summary>
    int HoursAhead(int more) =>
        (int)Math.Round((ShiftedClock.Of(folder, TimeSpan.FromHours(more))() - DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()) / 3600_000.0);
}

/*
 * Checks what StatUtils collects for the server and what it passes to outside statistics. The test
 * class is itself the outside receiver: it writes each event as a line into a list, which the
 * tests compare. The switch that disables statistics is static, so it is set in the constructor
 * and put back in Dispose.
 */
namespace Vantorel.Tests;

public sealed class StatUtilsTests : FormTest, IOutsideStatistics
{
    readonly List<string> outside = [];

    public StatUtilsTests() => (StatUtils.DisableStats, Stats.Outside) = (false, this);

    static StatUtils Stats => StatUtils.get;

    public override void Dispose()
    {
        StatUtils.DisableStats = false;
        base.Dispose();
    }

    [Theory]
    [InlineData("c,ga", false, 1, "design a:c=5,design a:c=5")]
    [InlineData("fb", false, 0, "")]
    [InlineData("", false, 0, "")]
    [InlineData("c,ga,fb", true, 0, "")]
    public void A_record_goes_where_its_flags_say(string flags, bool disabled, int collected, string told)
    {
        StatUtils.DisableStats = disabled;
        Stats.sendOneByFlag(new() { section = "a", type = "", subtype = "c", value = 5, flags = flags.Split(',') });
        // With "c,ga" the record is collected once and told twice outside. Its name joins section
        // and subtype, and the empty type leaves no gap. The flush has to come before the next
        // line, which expects it to have emptied the collection.
        Assert.Equal((collected, told), (Stats.getAndFlushStats().Count, string.Join(',', outside)));
        Assert.Empty(Stats.collected_stat);
    }

    [Fact]
    public void Figures_are_rounded_and_repeats_left_out_as_the_server_expects()
    {
        LibModel.Instance.our_world = LibModel.Instance.world = [];
        Stats.sendMEM(0);
        Stats.sendMemoryFreed(-1025);
        Stats.configDownloadTimeFullUrl("rules", 12.25f);
        Stats.sendIAPPredict("fail");
        Stats.sendIAPPredict("fail");
        // Five calls leave three records. The second "fail" repeats the first and is dropped, and
        // 12.25 becomes 122, ten times the figure without its fraction.
        Assert.Equal([("prf", -1), ("config", 122), ("iap_predict", 0)], Stats.collected_stat.Select(stat => (stat.section, stat.value)));
    }

    [Fact]
    public void What_goes_wrong_is_told_outside_until_it_is_too_much()
    {
        for (var i = 0; i < 120; i++)
            wzLog.Error(this, "oops");
        wzLog.Warn(this, "well");
        Frames(1);
        Assert.Equal(100, outside.Count(static line => line.EndsWith("oops", StringComparison.Ordinal)));
        // The total equals the count of "oops", so the warning that came after the limit was not
        // told either.
        Assert.Equal(100, outside.Count);
    }

    string IOutsideStatistics.Area { get; set; } = "";

    /// <summary>
    /// Facts are not noted, so they don't disturb the counts and comparisons.
    /// </summary>
    void IOutsideStatistics.Know(string fact, string value) { }

    void IOutsideStatistics.DesignEvent(string name, float value) => outside.Add($"design {name}={value}");

    void IOutsideStatistics.AttributionEvent(string name, Dictionary<string, string?> values) => outside.Add($"attribution {name}");

    void IOutsideStatistics.ErrorEvent(bool isFatal, string message) => outside.Add($"error {message}");

    void IOutsideStatistics.BackEndEvent(string name, JsonMap parameters) => outside.Add($"event {name}");
}

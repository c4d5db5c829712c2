namespace Vantorel;

/// <summary>Takes each record to the places that its flags name.</summary>
sealed class StatRouter
{
    const string Route = "/stats";

    public IOutsideStatistics Outside { get; set; } = new NoServices();

    /// <summary>What waits for the next request to the server.</summary>
    public List<Stat> Collected { get; set; } = [];

    /// <returns>Those that cannot wait.</returns>
    public List<Stat> Distribute(IEnumerable<Stat> stats)
    {
        List<Stat> urgent = [];
        foreach (var stat in stats)
        {
            if (stat.flags.Contains(StatFlag.COLLECT))
            {
                if (!DeviceFeatures.ShouldNotSendCollectStats)
                    Collected.Add(stat);
                ToDesigners(stat);
            }
            if (stat.flags.Contains(StatFlag.IMMEDIATELY))
            {
                urgent.Add(stat);
                ToDesigners(stat);
            }
            if (stat.flags.Contains(StatFlag.APPSFLYER) && !Feature.IsItStage())
                Outside.AttributionEvent(stat.Path('_'), new() { ["section"] = stat.section, ["type"] = stat.type, ["subtype"] = stat.subtype });
            if (stat.flags.Contains(StatFlag.GA))
                ToDesigners(stat);
            if (stat.flags.Contains(StatFlag.FB))
                Outside.SocialEvent(stat.Path('_'), stat.value == 0 ? null : stat.value, stat.parameters);
        }
        return urgent;
    }

    /// <summary>One request, never repeated: a lost figure harms nobody.</summary>
    public static void Post(IEnumerable<Stat> stats, string uid)
    {
        var json = Json.Write(new ImmediatelyStatRequest { uid = uid, stats = [.. stats] });
        Network.Requests.requestRoute(Route, json, static (error, text) =>
        {
            if (string.IsNullOrEmpty(error))
                wzLog.Internal(nameof(StatUtils), "Stat Response:\n" + text);
            else
                wzLog.Error(nameof(StatUtils), $"Error while sending stat: {error};{text}");
        });
    }

    void ToDesigners(Stat stat) => Outside.DesignEvent(stat.Path(':'), stat.value);

    /// <summary>The game talks to no other house, and says so once.</summary>
    sealed class NoServices : IOutsideStatistics
    {
        public void DesignEvent(string name, float value) => Say();
        public void AttributionEvent(string name, Dictionary<string, string?> values) => Say();
        public void SocialEvent(string name, double? valueToSum, JsonMap? parameters) => Say();
        public void BackEndEvent(string name, JsonMap parameters) => Say();

        static void Say() => wzLog.InfoOnce(nameof(StatUtils), "No statistics go to services outside of the game.");
    }

    sealed class ImmediatelyStatRequest
    {
        public string uid = "";
        public string platform = PlatformHelper.currentPlatformWithSuffics();
        public int build = BuildSettings.VERSION_NUMBER;
        public Stat[] stats = [];
    }
}

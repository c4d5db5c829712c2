/*
 * Sorts records by their flags for StatUtils, which asks DisableStats beforehand. Distribute puts
 * COLLECT records aside for the server, passes events to Outside and to the social network, and
 * returns the IMMEDIATELY ones, which the caller must hand to Post. Post sends a request when
 * there is a way to the server, and otherwise keeps it in beforeLogin until SendWaiting runs at
 * the login. A record with several flags visits the places of all of them.
 */
namespace Vantorel;

/// <summary>Takes each record to the places that its flags name.</summary>
sealed class StatRouter
{
    const string Route = "/stats";

    /// <summary>Without a server no more records than these wait.</summary>
    const int MostWaiting = 1000;

    readonly List<ImmediatelyStatRequest> beforeLogin = [];
    readonly Subscriptions login = new();

    public IOutsideStatistics Outside { get; set; } = new EventsFile();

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
                // The device's setting spares only the list for the server; the outside statistics
                // hear of the record all the same.
                if (!DeviceFeatures.ShouldNotSendCollectStats)
                    Collect(stat);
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
                SocialEvent(stat.Path('_'), stat.value == 0 ? null : stat.value, stat.parameters);
        }
        return urgent;
    }

    /// <summary>Tells the friends' network, where there is one.</summary>
    public static void SocialEvent(string name, double? value, JsonMap? parameters)
    {
        if (SocialAPI.isInstantinated)
            SocialAPI.get.logFbEvent(name, value, parameters ?? []);
    }

    /// <summary>One request, never repeated: a lost figure harms nobody. The first ones are made before there is a connection.</summary>
    public void Post(IEnumerable<Stat> stats, string uid)
    {
        // The records are copied and the uid is fixed now, so a request that waits for the login
        // still carries the one it was made with.
        var request = new ImmediatelyStatRequest { uid = uid, stats = [.. stats] };
        if (ServerAddress.get.IsElsewhere || Network.Connection.SfStateMachingInOkState)
        {
            Send(request);
            return;
        }
        // Only the first waiting request subscribes; one handler sends the whole list, so a second
        // would have nothing to do.
        if (beforeLogin.Count == 0)
            login.Add(Network.Connection.onLoggedIn, SendWaiting);
        // When 1000 wait, the new request is dropped, whereas Collect gives up its oldest record.
        if (beforeLogin.Count < MostWaiting)
            beforeLogin.Add(request);
    }

    void SendWaiting()
    {
        login.Dispose();
        beforeLogin.ForEach(Send);
        beforeLogin.Clear();
    }

    static void Send(ImmediatelyStatRequest request) => TallyFiles.get.Send(Route, TallyFiles.Stats, request, static error =>
    {
        if (!string.IsNullOrEmpty(error))
            Network.Complain(nameof(StatUtils), "Error while sending stat: ", error);
    });

    void Collect(Stat stat)
    {
        // With the server elsewhere, the record goes straight to TallyFiles and does not wait in
        // Collected.
        if (ServerAddress.get.IsElsewhere)
        {
            TallyFiles.get.Add(TallyFiles.Stats, stat);
            return;
        }
        if (Collected.Count == MostWaiting)
            Collected.RemoveAt(0);
        Collected.Add(stat);
    }

    void ToDesigners(Stat stat) => Outside.DesignEvent(stat.Path(':'), stat.value);

    sealed class ImmediatelyStatRequest
    {
        public string uid = "";
        public string platform = PlatformHelper.currentPlatformWithSuffics();
        public int build = BuildSettings.VERSION_NUMBER;
        public Stat[] stats = [];
    }
}

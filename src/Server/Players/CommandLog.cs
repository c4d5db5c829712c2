namespace Vantorel;

/// <summary>
/// Which of a player's commands have run. Each belongs to the loading of the world in which it was given: who has loaded the world later,
/// on another device perhaps, knows nothing of it. Answers get lost, so commands come again, and must then neither run twice nor pass for done.
/// </summary>
sealed class CommandLog
{
    const int KeptLoadings = 8, KeptGaps = 32;

    /// <summary>In place of the first command: this loading never went out, and only ends those before it.</summary>
    const int Nobodys = -1;

    readonly List<Loading> loadings = [];
    int newest;

    /// <param name="ranBefore">The last command that ran before there was such a log.</param>
    public CommandLog(string text, int ranBefore)
    {
        if (text == "")
        {
            if (ranBefore > 0)
                loadings.Add(new() { Last = ranBefore });
            return;
        }
        var map = Json.ParseMap(text);
        newest = map.Get("newest", 0);
        loadings.AddRange(Json.To<List<Loading>>(map["loadings"])!);
    }

    public enum State { New, HasRun, Refused, Outdated }

    /// <summary>The number of the loading that the player's machine has seen last.</summary>
    public int Newest => newest;

    /// <summary>The number of the last command that came.</summary>
    public int Last => loadings.Count == 0 ? 0 : loadings[^1].Last;

    public override string ToString() => Json.Write(new JsonMap { ["newest"] = newest, ["loadings"] = loadings });

    /// <summary>The world goes out again: from now on, commands belong to this loading.</summary>
    public void Load() => Add(Last);

    /// <summary>The server itself has changed the world, so no command that was given before means the same any more.</summary>
    public void Outdate()
    {
        // Once is enough, however often that happens while the player is away.
        if (loadings is not [.., { First: Nobodys }])
            Add(Nobodys);
    }

    public State Judge(int loading, int number)
    {
        var index = loadings.FindIndex(l => l.Number == loading);
        if (index < 0)
            return State.Outdated;
        var found = loadings[index];
        if (number <= found.Last)
            return number <= found.First || found.NotRun.Exists(gap => gap[0] <= number && number <= gap[1]) ? State.Refused : State.HasRun;
        // Whoever has loaded the world since and done nothing with it has not changed it either.
        return loadings.Skip(index + 1).All(later => later.IsUnused) ? State.New : State.Outdated;
    }

    /// <summary>A new command has come, and has run or not.</summary>
    public void Note(int loading, int number, bool hasRun)
    {
        var index = loadings.FindIndex(l => l.Number == loading);
        loadings.RemoveRange(index + 1, loadings.Count - index - 1);
        var (found, first) = (loadings[index], loadings[index].Last + 1);
        if (!hasRun || number > first)
            found.AddGap(first, hasRun ? number - 1 : number);
        found.Last = number;
    }

    void Add(int first)
    {
        loadings.Add(new() { Number = ++newest, First = first, Last = Last });
        // What was never used is the first that nobody will miss.
        while (loadings.Count > KeptLoadings)
            loadings.RemoveAt(Math.Max(0, loadings.FindIndex(0, loadings.Count - 1, loading => loading.IsUnused)));
    }

    sealed class Loading
    {
        public int Number, First, Last;

        /// <summary>From and to: numbers that were passed over or refused.</summary>
        public List<int[]> NotRun = [];

        public bool IsUnused => Last == First;

        public void AddGap(int from, int to)
        {
            if (NotRun is [.., var before] && before[1] == from - 1)
                before[1] = to;
            else
                NotRun.Add([from, to]);
            // Rather refuse what has run than let pass what has not.
            if (NotRun.Count > KeptGaps)
            {
                NotRun[1][0] = NotRun[0][0];
                NotRun.RemoveAt(0);
            }
        }
    }
}

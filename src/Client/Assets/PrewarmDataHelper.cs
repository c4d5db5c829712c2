namespace Vorrak;

/// <summary>
/// Knows what every battle needs, whichever cards are played. For makers it also notes what the towers of each level and each card ask for, while
/// <see cref="PrewarmRun"/> plays them one by one.
/// </summary>
public sealed class PrewarmDataHelper : ClassSingleton<PrewarmDataHelper>
{
    const string SoundsFile = "PrewarmSounds";

    readonly SortedDictionary<int, SortedDictionary<string, int>> _prewarmData = [];
    readonly SortedDictionary<int, SortedSet<string>> _prewarmSounds = [];
    readonly HashSet<string> _returnToPoolWas = [];

    /// <summary>The sounds of the towers are not among them: those belong to the player's level.</summary>
    public IReadOnlyList<string> StandartBattleSoundNameListForPrewarm { get; } =
    [
        "phase_start", "card_pick", "card_back", "card_refused", "oil_full", "trick_ready", "pennant", "gui_card_fly_start", "button_click",
        AudioConstants.tower_deploy, "build", "collapse", "thud", "unwind", "scrap", "Buildings_destroyBig", "Buildings_destroyMid", "Buildings_destroyLittle",
        "Hero_Activation", "Hero_Death", AudioConstants.hero_deploy, "battle_star", "gui_emotion_text_received",
        "phase_double_oil", "phase_overtime", "phase_countdown", "phase_countdown_last", "phase_end",
    ];

    /// <summary>Everything that is asked for is noted.</summary>
    public bool PrewarmMode => CurrentActorCode != 0;

    /// <summary>Who plays now: a player's level for its towers, or a card; 0 when nobody is looked at.</summary>
    public int CurrentActorCode { get; set; }

    /// <summary>What the present actors have asked of the pool, and how often.</summary>
    public IReadOnlyDictionary<string, int> CurrentTemplates => _prewarmData.GetValueOrDefault(CurrentActorCode) ?? [];

    public void AddPoolRequest(string code)
    {
        if (!PrewarmMode || CurrentActorCode > ActorNeeds.HighestLevel && BelongsToTowers(code))
            return;
        var templates = Of(_prewarmData);
        templates[code] = templates.GetValueOrDefault(code) + 1;
    }

    public void AddSoundRequest(string code)
    {
        if (PrewarmMode && code is not ("" or AudioConstants.CloseWindow))
            Of(_prewarmSounds).Add(code);
    }

    public void RegisterReturnToPool(string code)
    {
        if (PrewarmMode)
            _returnToPoolWas.Add(code);
    }

    /// <summary>The actor has played out. What never came back to the pool was asked for once for the whole battle.</summary>
    public void FilterByReturnsToPool()
    {
        if (_prewarmData.TryGetValue(CurrentActorCode, out var templates))
            foreach (var code in templates.Keys.Except(_returnToPoolWas).ToArray())
                templates[code] = 1;
        _returnToPoolWas.Clear();
    }

    /// <summary>Writes both files into the folder from which the program was started, where <see cref="Import"/> finds them.</summary>
    public void Save(ActorSide side)
    {
        Write(TemplatesFile(side), _prewarmData,
            static templates => new JsonMap(templates.Select(pair => new KeyValuePair<string, object?>(pair.Key, pair.Value))));
        Write(SoundsFile, _prewarmSounds, static sounds => sounds.ToList<object?>());
        Forget();
    }

    /// <summary>Puts into the map what earlier runs have written.</summary>
    /// <returns>How many actors were read, each for its side.</returns>
    public static int Import(ActorsDependenciesMap map)
    {
        var count = 0;
        foreach (var side in (ReadOnlySpan<ActorSide>)[ActorSide.b, ActorSide.r])
            if (File.Exists(TemplatesFile(side)))
            {
                map.DeserializePrefabsData(File.ReadAllText(TemplatesFile(side)), $"{side}");
                count += map.GetActorDependenciesesBySide($"{side}").Count;
            }
        if (File.Exists(SoundsFile))
            map.DeserializeSoundsData(File.ReadAllText(SoundsFile));
        return count;
    }

    /// <summary>The next run begins anew, but for the sounds: those of both sides stand in one file.</summary>
    public void Forget()
    {
        CurrentActorCode = 0;
        _prewarmData.Clear();
        _returnToPoolWas.Clear();
    }

    // They stand in every battle and shoot at everybody, so what they need is no card's own.
    bool BelongsToTowers(string code)
    {
        foreach (var (actor, templates) in _prewarmData)
            if (actor is > 0 and <= ActorNeeds.HighestLevel && templates.ContainsKey(code))
                return true;
        return false;
    }

    T Of<T>(SortedDictionary<int, T> all) where T : new()
    {
        if (!all.TryGetValue(CurrentActorCode, out var noted))
            all[CurrentActorCode] = noted = new();
        return noted;
    }

    static string TemplatesFile(ActorSide side) => $"PrewarmRawData_{side}";

    void Write<T>(string file, SortedDictionary<int, T> all, Func<T, object> toJson)
    {
        JsonMap map = [];
        foreach (var (actor, noted) in all)
            map[$"{actor}"] = toJson(noted);
        File.WriteAllText(file, Json.Write(map));
        wzLog.Info(this, $"Written: {Path.GetFullPath(file)}");
    }
}

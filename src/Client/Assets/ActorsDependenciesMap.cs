using System.Text.Json;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Tells for each card, and for the towers of each player level, which templates a battle needs for it and how many objects of each,
/// and which sounds it plays.
/// </summary>
public sealed class ActorsDependenciesMap : IAfterLoad
{
    const string LogTag = "Dependencieses";

    public List<ActorPrefabsDependencies> PrefabsDependencieses = [];
    public List<ActorSoundsDependencies> SoundsDependencieses = [];

    /// <summary>Its entries are added to ours, and its counts hold.</summary>
    public ActorsDependenciesMap? map_to_merge;

    // They share their lists with the entries.
    readonly Dictionary<(string Code, string Side), List<PrefabCountPair>> prefabs = [];
    readonly Dictionary<string, List<string>> sounds = [];

    /// <summary>Null when there is no entry for that side, "b" or "r".</summary>
    public List<PrefabCountPair>? GetActorPrefabDependencies(string code, string side) => prefabs.GetValueOrDefault((code, side));

    public List<string> GetActorSoundsDependencies(string code) => sounds.GetValueOrDefault(code) ?? [];

    /// <summary>Makes the entries known. Of two for the same actor the later one counts.</summary>
    public void AfterLoad()
    {
        foreach (var entry in PrefabsDependencieses)
            prefabs[(entry.code, entry.side)] = entry.prefabs;
        foreach (var entry in SoundsDependencieses)
            sounds[entry.code] = entry.sounds;
        MergeDependencies();
    }

    /// <summary>A second call changes nothing more.</summary>
    public void MergeDependencies()
    {
        if (map_to_merge == null)
            return;
        foreach (var entry in map_to_merge.PrefabsDependencieses)
            if (!prefabs.TryAdd((entry.code, entry.side), entry.prefabs))
                Merge(prefabs[(entry.code, entry.side)], entry.prefabs);
        foreach (var entry in map_to_merge.SoundsDependencieses)
            if (!sounds.TryAdd(entry.code, entry.sounds))
                sounds[entry.code].AddRange([.. entry.sounds.Except(sounds[entry.code])]);
    }

    // For those who edit the map. New and removed entries count from the next load on.

    public List<ActorPrefabsDependencies> GetActorDependenciesesBySide(string side) => PrefabsDependencieses.FindAll(entry => entry.side == side);

    public bool ActorRegistered(string code, string side) => PrefabsDependencieses.Exists(entry => entry.code == code && entry.side == side);

    public void RegisterActor(string code, string side)
    {
        if (!ActorRegistered(code, side))
            PrefabsDependencieses.Add(new() { code = code, side = side });
    }

    [Given]
    public void UnregisterPrefab(string code, string side)
    {
        foreach (var entry in GetActorDependenciesesBySide(side))
            entry.prefabs.RemoveAll(pair => pair.code == code);
    }

    /// <summary>Who needs that template.</summary>
    [Given]
    public List<ActorPrefabsDependencies> FindPrefabs(string code) => PrefabsDependencieses.FindAll(entry => entry.prefabs.Exists(pair => pair.code == code));

    public void ClearDataForSide(string side) => PrefabsDependencieses.RemoveAll(entry => entry.side == side);

    /// <summary>Replaces one side by a recording: <c>{"actor": {"template": count}}</c>.</summary>
    public void DeserializePrefabsData(string json, string actor_side)
    {
        ClearDataForSide(actor_side);
        Import(json, (actor, value) => PrefabsDependencieses.Add(new()
        {
            code = actor,
            side = actor_side,
            prefabs = [.. As<JsonMap>(value).Select(pair => new PrefabCountPair { code = pair.Key, count = As<int>(pair.Value) })],
        }));
        wzLog.Warn(LogTag, string.Join("; ", PrefabsDependencieses));
    }

    /// <summary>Replaces all sounds by a recording: <c>{"actor": ["sound"]}</c>.</summary>
    public void DeserializeSoundsData(string json)
    {
        SoundsDependencieses.Clear();
        Import(json, (actor, value) => SoundsDependencieses.Add(new() { code = actor, sounds = [.. As<List<object?>>(value).Select(As<string>)] }));
    }

    static void Merge(List<PrefabCountPair> ours, List<PrefabCountPair> theirs)
    {
        foreach (var pair in theirs)
            if (ours.Find(own => own.code == pair.code) is { } same)
                same.count = pair.count;
            else
                ours.Add(pair);
    }

    // What stands before a fault is kept.
    static void Import(string json, Action<string, object?> add)
    {
        try
        {
            foreach (var (actor, value) in As<JsonMap>(Json.Parse(json)))
                add(actor, value);
        }
        catch (JsonException e)
        {
            wzLog.Warn(LogTag, e.Message);
        }
    }

    static T As<T>(object? value) => value is T wanted ? wanted : throw new JsonException($"A {typeof(T).Name} is expected in place of \"{value}\".");
}

/// <summary>A template, and how many objects of it a battle needs at once.</summary>
public sealed class PrefabCountPair
{
    public string code = "";
    public int count = 1;

    public override string ToString() => $"{count} x {code}";
}

/// <summary>The templates of one card, or of the towers of one player level, on one side.</summary>
public sealed class ActorPrefabsDependencies
{
    public string code = "";
    public string side = "";
    public List<PrefabCountPair> prefabs = [];

    public override string ToString() => $"{code} {side}: {string.Join(", ", prefabs)}";
}

/// <summary>The sounds of one card, which are the same on both sides.</summary>
public sealed class ActorSoundsDependencies
{
    public string code = "";
    public List<string> sounds = [];
}

using System.Text.Json;

namespace Vantorel;

/// <summary>
/// What whoever runs the server has decided for the machines that play here: settings.json in its data folder. The README tells what may stand there.
/// </summary>
sealed class HostSettings
{
    const string FileName = "settings.json", ForAll = "perf_settings", ForSome = "perf_settings_for", Speech = "tts_route";

    /// <summary>What machines understand, and which values.</summary>
    static readonly Dictionary<string, Predicate<object?>> Switches = new()
    {
        ["targetFPS"] = static value => value is -1 or > 0,
        ["shadows"] = static value => value is "NONE" or "SIMPLE" or "GOOD" or "EXCELLENT",
        ["screenshoot_blur_avalible"] = static value => value is bool,
        ["min_drag_point_event_system"] = static value => value is >= 0,
        ["low_memory"] = static value => value is bool,
        ["assets_quality"] = static value => value is "AUTO" or "LOW" or "MEDIUM" or "HIGH",
        ["ad_types_priority"] = static value => value is List<object?>,
        ["should_not_send_stat"] = static value => value is bool,
        ["type"] = static value => value is "known",
        ["sf_debug"] = static value => value is bool,
    };

    readonly JsonMap forAll = [], forSome = [];

    HostSettings() { }

    /// <summary>Where lines are sent to be spoken; null when nobody has said so.</summary>
    public string? SpeechRoute { get; private init; }

    /// <summary>A file that can't be understood is refused with an <see cref="InvalidDataException"/>: half of what somebody wants helps nobody.</summary>
    /// <param name="hasTranslator">Machines offer what the server can do, whatever the file says.</param>
    public static HostSettings Read(string folder, bool hasTranslator)
    {
        var path = Path.Combine(folder, FileName);
        try
        {
            var file = File.Exists(path) ? Json.ParseMap(File.ReadAllText(path)) : [];
            if (file.Keys.FirstOrDefault(static key => key is not (ForAll or ForSome or Speech)) is { } unknown)
                throw new JsonException($"there is no \"{unknown}\"");
            var settings = new HostSettings { SpeechRoute = file.Get<string?>(Speech, null) };
            settings.forAll["trans_msg"] = hasTranslator;
            Take(settings.forAll, file.Get<JsonMap?>(ForAll, null) ?? []);
            foreach (var (word, switches) in file.Get<JsonMap?>(ForSome, null) ?? [])
                Take((JsonMap)(settings.forSome[word] = new JsonMap())!, switches as JsonMap ?? throw new JsonException($"\"{word}\" needs a map"));
            return settings;
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{path}: {e.Message}", e);
        }
    }

    /// <summary>What holds for one machine.</summary>
    /// <param name="description">Its own.</param>
    public JsonMap For(IReadOnlyDictionary<string, string> description)
    {
        var all = new JsonMap(forAll);
        foreach (var (word, switches) in forSome)
            if (description.Values.Any(fact => fact?.Contains(word, StringComparison.OrdinalIgnoreCase) == true))
                foreach (var (name, value) in (JsonMap)switches!)
                    all[name] = value;
        return all;
    }

    static void Take(JsonMap into, JsonMap switches)
    {
        foreach (var (name, value) in switches)
            into[name] = Switches.GetValueOrDefault(name) is not { } isKnown ? throw new JsonException($"machines have no switch \"{name}\"")
                : isKnown(value) ? value
                : throw new JsonException($"\"{name}\" cannot be {Json.Write(value)}");
    }
}

/*
 * Turns the XML of voices and sounds into SoundRecipe objects in two stages. The constructor only
 * files the elements by name, which is enough for Names and for the text by which the build sees a
 * change. ReadAll then builds the objects: a sound reads its parts, a part reads or looks up its
 * voice, and a use pulls in the parts of another sound. Finished sounds and voices are kept by
 * name, so they may refer to each other in any order and across files.
 */
namespace Vantorel;

/// <summary>Reads voices and sounds from their files. What each element and attribute means stands on the class that it fills.</summary>
sealed class SoundBookReader
{
    readonly Dictionary<string, ContentElement> voiceTexts = [];
    readonly Dictionary<string, Voice> voices = [];
    readonly Dictionary<string, ContentElement> soundTexts = [];

    // Group, limit and cut stand on the file where most of its sounds share them.
    readonly Dictionary<string, ContentElement> soundFiles = [];
    readonly Dictionary<string, SoundRecipe> recipes = [];

    public SoundBookReader(IEnumerable<ContentElement> files)
    {
        foreach (var file in files)
            Collect(file);
    }

    public IEnumerable<string> Names => soundTexts.Keys;

    /// <summary>Everything written that a sound is made from.</summary>
    public string Recipe(string sound)
    {
        // The file's attributes count, since group, limit and cut may come from there. Those of a
        // used sound's file are left out, as only its parts are taken over.
        var texts = new HashSet<string>([string.Join(' ', soundFiles[sound].Xml.Attributes())]);
        Follow(soundTexts[sound]);
        return string.Join('\n', texts);

        void Follow(ContentElement text)
        {
            // Adding before following ends a circle of uses quietly. Circles and unknown names are
            // reported only when ReadAll builds the recipes.
            if (!texts.Add(text.Xml.ToString()))
                return;
            foreach (var part in text.Xml.Descendants())
            {
                if (part.Attribute("voice") is { } voice && voiceTexts.TryGetValue(voice.Value, out var played))
                    Follow(played);
                if (part.Attribute("sound") is { } other && soundTexts.TryGetValue(other.Value, out var used))
                    Follow(used);
            }
        }
    }

    public Dictionary<string, SoundRecipe> ReadAll()
    {
        var all = new Dictionary<string, SoundRecipe>();
        foreach (var (name, text) in soundTexts)
        {
            all[name] = Recipe(name, text);
            text.End();
        }
        return all;
    }

    void Collect(ContentElement root)
    {
        foreach (var element in root.Children)
        {
            var into = element.Kind switch
            {
                "voice" => voiceTexts,
                "sound" => soundTexts,
                _ => throw root.Unexpected(element, "<voice> and <sound>"),
            };
            // Names are unique per kind over all files, so a voice and a sound may share one.
            if (!into.TryAdd(element.Needed("name"), element))
                throw element.Fault($"there is another <{element.Kind}> \"{element.Needed("name")}\"");
            if (element.Kind == "sound")
                soundFiles.Add(element.Needed("name"), root);
        }
    }

    /// <summary>
    /// Reads a sound on first demand, from ReadAll or a use, and afterwards returns the kept one. A
    /// missing name or a circle is blamed on the element that asked.
    /// </summary>
    SoundRecipe Recipe(string name, ContentElement asked)
    {
        if (recipes.TryGetValue(name, out var known))
            return known ?? throw asked.Fault($"the sound \"{name}\" uses itself");
        if (!soundTexts.TryGetValue(name, out var text))
            throw asked.Fault($"there is no sound \"{name}\"{Spelling.Hint(name, soundTexts.Keys)}");
        // Has to stand before the parts are read: if A uses B and B uses A, the second call for A
        // finds this null and throws instead of recursing without end.
        recipes[name] = null!;
        var room = text.Numbers("room", 0, 1);
        var order = text.Text("order");
        // The seed is folded from the name, so it is the same in each run: "ab" gives 7 * 31 + 97
        // = 314, then 314 * 31 + 98 = 9832. Renaming a sound therefore changes what is left to
        // chance.
        var recipe = new SoundRecipe(name)
        {
            Tempo = text.Number("tempo", 60),
            Loop = text.Flag("loop"),
            Loud = text.Number("loud", -22),
            Room = (room[0], room.Length > 1 ? room[1] : 1),
            Drive = text.Number("drive", 0),
            Cut = text.Number("cut", soundFiles[name].Number("cut", float.MaxValue)),
            Stereo = text.Flag("stereo"),
            Seed = name.Aggregate(7u, (seed, letter) => seed * 31 + letter),
            Takes = text.Whole("takes", 1),
            Spread = text.Number("spread", 0.7f),
            Group = text.Text("group") ?? soundFiles[name].Text("group") ?? "Sounds",
            Limit = text.Whole("limit", soundFiles[name].Whole("limit", 0)),
        };
        var parts = new List<SoundPart>();
        var beats = ReadParts(text, order, parts);
        // A written length wins over the sum of the ordered phrases. Without an order that sum is
        // 0, so a loop must then give its beats, from which its length is worked out.
        recipe = recipe with { Parts = parts, Beats = text.Number("beats", beats) };
        if (recipe is { Loop: true, Beats: <= 0 })
            throw text.Fault("a loop needs a length: beats=\"…\"");
        return recipes[name] = recipe;
    }

    /// <summary>Reads the parts of a sound; phrases are put one behind the other in the given order. Returns their length.</summary>
    float ReadParts(ContentElement text, string? order, List<SoundPart> into)
    {
        var phrases = new Dictionary<string, (List<SoundPart> Parts, float Beats)>();
        foreach (var element in text.Children)
            switch (element.Kind)
            {
                case "part":
                    into.Add(ReadPart(element));
                    break;
                case "use":
                    ReadUse(element, into);
                    break;
                case "phrase":
                    var parts = new List<SoundPart>();
                    ReadParts(element, null, parts);
                    phrases[element.Needed("name")] = (parts, element.Number("beats", 0));
                    element.End();
                    break;
                default:
                    throw text.Unexpected(element, "<part>, <use> and <phrase>");
            }
        // Each phrase is moved by the beats of those before it: order "A B A" with 8 and 4 beats
        // puts B at 8 and the second A at 12, and returns 20. A phrase that the order doesn't name
        // is not heard.
        var beats = 0f;
        foreach (var name in order?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [])
        {
            if (!phrases.TryGetValue(name, out var phrase))
                throw text.Fault($"there is no phrase \"{name}\"");
            into.AddRange(phrase.Parts.Select(p => p with { At = p.At + beats }));
            beats += phrase.Beats;
        }
        return beats;
    }

    /// <summary>
    /// Takes over the parts alone, so they run at the tempo and in the room of the using sound.
    /// Beats and semitones are added, while levels, being factors, are multiplied.
    /// </summary>
    void ReadUse(ContentElement text, List<SoundPart> into)
    {
        var used = Recipe(text.Needed("sound"), text);
        var (at, up, level) = (text.Number("at", 0), text.Number("up", 0), SoundUnits.Decibels(text.Number("level", 0)));
        text.End();
        into.AddRange(used.Parts.Select(p => p with { At = p.At + at, Up = p.Up + up, Level = p.Level * level }));
    }

    SoundPart ReadPart(ContentElement text)
    {
        // Without a voice attribute, the part's own child elements make up the voice.
        var voice = text.Text("voice") is { } name ? Voice(name, text) : ReadVoice(text);
        var step = text.Number("step", 1);
        // The step is the length of a drum sign, and of notes until one gives its own. Without
        // notes the part plays one tone of 440 Hz at force 1, harder than the 0.75 of a plain
        // written note.
        var part = new SoundPart(voice, text.Read("notes", t => Score.Read(t, step).Notes, [new ScoreNote(0, step, 440, 1)]))
        {
            At = text.Number("at", 0),
            Level = SoundUnits.Decibels(text.Number("level", 0)),
            Pan = text.Number("pan", 0),
            Up = text.Number("up", 0),
            Loose = text.Number("loose", 0),
            Times = text.Whole("times", 1),
            Every = text.Curve("every") ?? Curve.Constant(0),
            Slide = text.Curve("slide") ?? Curve.Constant(0),
            Swell = text.Curve("swell") ?? Curve.Constant(1),
        };
        text.End();
        return part;
    }

    /// <summary>
    /// Parts that name the same voice share one object, by which SoundRenderer finds the tones it
    /// has already made.
    /// </summary>
    Voice Voice(string name, ContentElement asked)
    {
        if (voices.TryGetValue(name, out var voice))
            return voice;
        if (!voiceTexts.TryGetValue(name, out var text))
            throw asked.Fault($"there is no voice \"{name}\"{Spelling.Hint(name, voiceTexts.Keys)}");
        voices[name] = voice = ReadVoice(text);
        text.End();
        return voice;
    }

    static Voice ReadVoice(ContentElement text)
    {
        var sources = text.Children.Select(e => ReadSource(text, e)).ToArray();
        return sources.Length > 0 ? new Voice(sources) : throw text.Fault("a voice needs at least one <wave>, <noise> or <ring>");
    }

    static SoundSource ReadSource(ContentElement voice, ContentElement text)
    {
        SoundSource source = text.Kind switch
        {
            "wave" => ReadWave(text),
            "noise" => new NoiseSource { Crackle = text.Number("crackle", 0) },
            "ring" => ReadRing(text),
            _ => throw voice.Unexpected(text, "<wave>, <noise> and <ring>"),
        };
        var hold = text.Number("hold", 0);
        var tremolo = text.Numbers("tremolo", 0, 0);
        // Copying through the base type keeps the derived record, so what all sources share is set
        // once here. Fade is 0 by default for a ring, whose partials die away by themselves, 0.1
        // seconds when something is held, and otherwise 0.3.
        source = source with
        {
            Level = text.Number("level", 1),
            Envelope = new Envelope(text.Number("attack", 0.001f), text.Number("fade", source is RingSource ? 0 : hold > 0 ? 0.1f : 0.3f), hold,
                text.Number("release", 0.08f)),
            Filters = ReadFilters(text),
            Swell = text.Curve("swell"),
            Tremolo = (tremolo[0], tremolo[1]),
        };
        text.End();
        return source;
    }

    static WaveSource ReadWave(ContentElement text)
    {
        var vibrato = text.Numbers("vibrato", 0, 0, 0);
        return new WaveSource(text.Read("shape", t => Enum.Parse<WaveShape>(t, ignoreCase: true), WaveShape.Sine))
        {
            Ratio = text.Number("ratio", 1),
            Pitch = text.Number("pitch", 0),
            Choir = text.Whole("choir", 1),
            Spread = text.Number("spread", 0),
            Width = text.Number("width", 0.5f),
            Bend = text.Curve("bend"),
            Vibrato = (vibrato[0], vibrato[1], vibrato.Length > 2 ? vibrato[2] : 0),
        };
    }

    static RingSource ReadRing(ContentElement text)
    {
        var drop = text.Numbers("drop", 0, 0);
        // Levels and fades may be shorter than partials: RingSource repeats their last value for
        // the rest.
        return new RingSource(text.Numbers("partials", 1), text.Numbers("levels", 1), text.Numbers("fades", 0.3f))
        {
            Pitch = text.Number("pitch", 0),
            Drop = (drop[0], drop[1]),
        };
    }

    static SweepFilter[] ReadFilters(ContentElement text)
    {
        // Both numbers hold for all filters of the source. These come in the order low, high,
        // band, however the attributes are written, and only where the attribute is given.
        var (narrowness, follow) = (text.Number("q", 0.7f), text.Number("follow", 0));
        return [.. new[] { ("low", FilterKind.Low), ("high", FilterKind.High), ("band", FilterKind.Band) }
            .Select(f => (Kind: f.Item2, Frequency: text.Curve(f.Item1)))
            .Where(f => f.Frequency != null)
            .Select(f => new SweepFilter(f.Kind, f.Frequency!, narrowness, follow))];
    }
}

using System.Globalization;

namespace Vantorel.Engine;

/// <summary>
/// Reads a clip of a model. Its elements are bones; <c>leg_</c> means <c>leg.l</c> and <c>leg.r</c>, the right one mirrored.
/// Their attributes count from the bone's rest: rx ry rz degrees, px py pz metres, s size, q stretch. As in the texts of
/// models x points forward and z to the left; body rz below 0 leans forward, limbs rz above 0 swing forward.
/// Its events are cues, <c>at=".22:land"</c>, and calls of methods, which begin with a capital: <c>.30:FireLeftHand</c>. The blow of an
/// attack has a mark: <c>.38:hit!</c>. <c>&lt;values Volume="0:0,.3:1"/&gt;</c> drives a field of whoever wears the model.
/// </summary>
static class ModelClipReader
{
    /// <summary>The method that hears of each cue of a model's clip, by the cue's name.</summary>
    public const string Cue = "OnCue";

    const char BlowMark = '!';
    const string Values = "values";

    // In the scene models look along z, and x points to the right.
    static readonly Dictionary<string, (PartValue Value, float Sign, bool Mirrors)> Channels = new()
    {
        ["rx"] = (PartValue.TurnZ, 1, true),
        ["ry"] = (PartValue.TurnY, 1, true),
        ["rz"] = (PartValue.TurnX, -1, false),
        ["px"] = (PartValue.AtZ, 1, false),
        ["py"] = (PartValue.AtY, 1, false),
        ["pz"] = (PartValue.AtX, -1, true),
        ["s"] = (PartValue.Size, 1, false),
        ["q"] = (PartValue.Stretch, 1, false),
    };

    public static Clip Read(ContentElement text)
    {
        var clip = new Clip(text.Needed("name"), text.Number("time", 1), text.Flag("loop"),
            [.. text.Children.SelectMany(e => e.Kind == Values ? Fields(e) : Bone(e))], [.. Events(text)]);
        text.End();
        return clip;
    }

    static IEnumerable<ClipTrack> Fields(ContentElement text) => text.Rest().ToArray().Select(
        value => new ClipTrack(Rig.Above, PartValue.Field, text.Read(value.Name, t => Curve.Parse(t, Ease.Soft), null!), Field: value.Name));

    static IEnumerable<ClipTrack> Bone(ContentElement bone)
    {
        var both = bone.Kind.EndsWith('_');
        foreach (var (name, _) in bone.Rest().ToArray())
        {
            if (!Channels.TryGetValue(name, out var channel))
                throw bone.Fault($"bones have no \"{name}\"; they have {string.Join(", ", Channels.Keys)}");
            var curve = bone.Read(name, t => Curve.Parse(t, Ease.Soft), null!);
            if (!both)
                yield return Track(bone.Kind, mirrored: false);
            else
            {
                yield return Track(bone.Kind[..^1] + ".l", mirrored: false);
                yield return Track(bone.Kind[..^1] + ".r", mirrored: channel.Mirrors);
            }

            ClipTrack Track(string part, bool mirrored)
            {
                var sign = mirrored ? -channel.Sign : channel.Sign;
                return new ClipTrack(Rig.All + part, channel.Value, sign == 1 ? curve : curve.Map(v => v * sign), Relative: channel.Value < PartValue.ScaleX);
            }
        }
    }

    static IEnumerable<ClipEvent> Events(ContentElement text)
    {
        foreach (var word in (text.Text("at") ?? "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = word.Split(':');
            if (parts is not [_, { Length: > 0 } name] || !float.TryParse(parts[0], NumberStyles.Float, CultureInfo.InvariantCulture, out var time))
                throw text.Fault($"\"{word}\" is no event, which is written time:name");
            if (name.EndsWith(BlowMark))
                yield return new ClipEvent(time, Clip.OnBlow);
            yield return char.IsUpper(name[0]) ? ClipEvent.Parse(time, name.TrimEnd(BlowMark)) : new ClipEvent(time, Cue, name.TrimEnd(BlowMark));
        }
    }
}

namespace Vantorel;

/// <summary>One fact for the statistics: a path of four words, a number and a text.</summary>
public sealed class Stat
{
    public string? section;
    public string? type;
    public string? subtype;
    public string? name;
    public int value;
    public string? data;

    /// <summary>Where it goes: see <see cref="StatFlag"/>.</summary>
    public string[] flags = [StatFlag.COLLECT];

    /// <summary>When it was made, in seconds since 1970.</summary>
    public int ts = DateTimeUtils.GetCurrentUNIXTimestamp();

    /// <summary>For the social network alone.</summary>
    public JsonMap? parameters;

    /// <summary>The words of the path that are not empty, as one name.</summary>
    public string Path(char between) => string.Join(between, new[] { section, type, subtype, name }.Where(word => !string.IsNullOrEmpty(word)));

    /// <summary>Whether both tell the same, whatever their numbers and times.</summary>
    [Given]
    public bool EqualEvent(Stat other) =>
        (section, type, subtype, name, data) == (other.section, other.type, other.subtype, other.name, other.data) && flags.ToHashSet().SetEquals(other.flags);

    public override string ToString() =>
        $"[Stat: section={section}, type={type}, subtype={subtype}, name={name}, value={value}, data={data}, flags={string.Join(',', flags)}]";
}

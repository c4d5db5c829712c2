namespace Vantorel;

/// <summary>One reminder.</summary>
public sealed class PushMessage
{
    /// <summary>By the clock of this machine.</summary>
    public DateTime time_at;

    public string? title, subtitle, body;

    /// <summary>Its kind, such as "packs".</summary>
    public string? category;

    /// <summary>What comes back when it is clicked: the kind as "type" and a number as "i", in JSON.</summary>
    public string? data;

    public int pushes_counter;

    /// <summary>Null is silent.</summary>
    public string? sound = "default";

    public bool vibrate = true;
    public bool tile;

    /// <summary>One of the rules that is forgotten once it was scheduled.</summary>
    public bool one_time_push = true;

    public string? message_view = "general";

    public override string ToString() =>
        $"<Push> at: {time_at}, title: {title}, subtitle: {subtitle}, body {body}, data: {data}, counter: {pushes_counter}, sound: {sound}, "
        + $"category: {category}, tile : {tile}";
}

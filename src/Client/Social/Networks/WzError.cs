namespace Vantorel;

/// <summary>What a network says when something has failed there.</summary>
public sealed class WzError
{
    public int code;
    [Given] public string? domain;
    public string? message;
    [Given] public Dictionary<string, object?>? userInfo;

    public override string ToString() => Json.Write(this);
}

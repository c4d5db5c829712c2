namespace Vantorel;

/// <summary>One row in the list of the best players.</summary>
public sealed class TopPlayersItem : IScrollItemData
{
    /// <summary>-1 when it is not known.</summary>
    public int Rank = -1;

    public int Level = -1;
    public int Fame = -1;
    public int OldFame;
    public string PlayerName = "";
    public string PlayerDisplayName = "";
    [Given] public string XboxId = "";
    public string CorpName = "";
    public SyncData.Badge? Badge;
    public int OldPosition = -1;

    /// <summary>0 for none.</summary>
    public int SquadId;

    /// <summary>Places gained since midnight.</summary>
    public int PositionChange;

    public int Index = -1;
    public int SquadLevel;
    public int LeagueLevel;

    /// <summary>The gap between the best and those who stand around the player.</summary>
    public bool IsSeparator;

    [Given] public string? SocialNickname;
    [Given] public string? SocialAvatarUrl;
    public bool IsSpinner;

    string? IScrollItemData.Name => null;

    public string GetDisplayUserName() => PlayerDisplayName == "" ? PlayerName : PlayerDisplayName;

    public TopPlayersItem Clone() => ObjectCopy.DeepCloneJSON(this)!;

    public override string ToString() =>
        $"Rank: {Rank} Level: {Level} Fame: {Fame} Index: {Index} IsSeparator: {IsSeparator} SquadLevel: {SquadLevel}";
}

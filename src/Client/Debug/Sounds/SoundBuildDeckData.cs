namespace Vorrak;

/// <summary>The cards whose sounds testers can listen to.</summary>
public sealed class SoundBuildDeckData : IScrollItemData
{
    public SoundBuildCardData[] DataList = [];

    string? IScrollItemData.Name => null;
}

/// <summary>A card with all that is heard of it.</summary>
public sealed class SoundBuildCardData
{
    public int Code;

    /// <summary>As the configuration calls it.</summary>
    public string Name = "";

    public RarityType Rarity;
    public List<VariationInfo> Sounds = [];

    /// <param name="AudioGroupName">The sound.</param>
    /// <param name="VariationName">One of its clips.</param>
    public readonly record struct VariationInfo(string AudioGroupName, string VariationName);
}

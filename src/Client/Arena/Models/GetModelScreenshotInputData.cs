using System.Numerics;

namespace Vantorel;

/// <summary>Which picture a row of a list would like: a card's crew, a Captain by his parts, or any template.</summary>
public sealed record GetModelScreenshotInputData
{
    /// <summary>What the row shows now. When the picture arrives, the row asks whether it is still meant for that.</summary>
    public object? SenderObjectPriznak { get; init; }

    public int CardCode { get; init; }

    /// <summary>The cards of torso, left arm and right arm.</summary>
    public int[] HeroCardCodes { get; init; } = [];

    public string PrefabName { get; init; } = "";

    /// <summary>It wears red.</summary>
    public bool IsEnemy { get; init; }

    /// <summary>In pixels.</summary>
    public int Width { get; init; }
    public int Height { get; init; }

    /// <summary>With less than full opacity nothing lies behind the model.</summary>
    public Vector4 RenderCameraBackgroundColor { get; init; }

    public bool IsValid() => (CardCode != 0 || PrefabName != "" || TexturePoolData.HeroCardsCodesIsValid(HeroCardCodes)) && Width >= 1 && Height > 0;
}

using System.Globalization;
using System.Numerics;

namespace Vantorel;

/// <summary>
/// Makes up badges, and reads the ways in which they write their colours. The same seed always gives the same badge, so that a step back shows the
/// last one.
/// </summary>
public sealed class BadgeGenerator
{
    /// <summary>The colours of signs that can be read from afar, by their numbers. The discs come in four colours, in turn.</summary>
    static readonly int[][] Legible = [[0, 1, 2, 4, 7, 8, 9], [0, 1, 2], [0, 1, 11], [0, 1, 11]];

    static BadgeGenerator? _instance;

    uint _seed = (uint)RulesContext.Client.ServerTimeSec;

    static RulesContext Rules => RulesContext.Client;

    public static BadgeGenerator Instance() => _instance ??= new();

    public SyncData.Badge GetBadge()
    {
        var dice = new MersenneTwister(_seed);
        var badge = new SyncData.Badge
        {
            IconAtlas = dice.Next(UIBadgeWidget.Atlases),
            IconIndex = dice.Next(SyncData.Badge.ITEMS_PER_ATLAS),
            BackAtlas = dice.Next(UIBadgeWidget.Atlases),
            BackIndex = dice.Next(SyncData.Badge.ITEMS_PER_ATLAS),
            BorderAtlas = dice.Next(UIBadgeWidget.Atlases),
            BorderIndex = dice.Next(SyncData.Badge.ITEMS_PER_ATLAS),
        };
        var colors = Legible[badge.BackIndex % Legible.Length];
        badge.UpdateColorByIndex(Rules.Config.Constants, colors[dice.Next(colors.Length)]);
        return badge;
    }

    public SyncData.Badge GetNextBadge()
    {
        _seed++;
        return GetBadge();
    }

    public SyncData.Badge GetPreviousBadge()
    {
        _seed--;
        return GetBadge();
    }

    // Colours of older badges' cloths, in nine digits

    [Given]
    public int GetNextColor() => GetRandomColorFromConst(Rules.Config.Constants.squad_badge_back_colors, new MersenneTwister(++_seed), nonRandomIndex: -1);

    [Given]
    public int GetPreviousColor() => GetRandomColorFromConst(Rules.Config.Constants.squad_badge_back_colors, new MersenneTwister(--_seed), nonRandomIndex: -1);

    /// <summary>One of the colours whose constants are listed; 0 for none.</summary>
    /// <param name="nonRandomIndex">Which one, unless it is negative.</param>
    public static int GetRandomColorFromConst(IReadOnlyList<string>? constant, Random generator, int nonRandomIndex)
    {
        if (constant is not { Count: > 0 })
            return 0;
        var code = constant[nonRandomIndex < 0 ? generator.Next(constant.Count) : nonRandomIndex];
        return Json.Texts(ConfigConstants.GetConstantValue(Rules.Config.GetConfigConstantByCode(code))) is [var red, var green, var blue]
            ? IntColorFromStringRGB(red, green, blue)
            : 0;
    }

    [Given] public static bool IsShadesOfGrey(int color) => GetColorFromInt(color) is var shade && shade.X == shade.Y && shade.Y == shade.Z;

    /// <summary>Each part has three digits.</summary>
    public static int IntColorFromStringRGB(string r, string g, string b) =>
        int.TryParse($"{r}{g}{b}", NumberStyles.None, CultureInfo.InvariantCulture, out var color) ? color : 0;

    [Given] public static string StringColorFromBytes(byte red, byte green, byte blue) => $"{red}.{green}.{blue}";

    public static Vector4 GetColorFromBytes(byte r, byte g, byte b) => new(r / 255f, g / 255f, b / 255f, 1);

    /// <summary>From "red.green.blue"; black for anything else.</summary>
    public static Vector4 GetColorFromString(string rgb) =>
        rgb.Split('.') is [var r, var g, var b] && byte.TryParse(r, out var red) && byte.TryParse(g, out var green) && byte.TryParse(b, out var blue)
            ? GetColorFromBytes(red, green, blue)
            : Vector4.UnitW;

    /// <summary>From nine digits, three each for red, green and blue; white for anything else.</summary>
    public static Vector4 GetColorFromInt(int intColor) =>
        (intColor / 1_000_000, intColor / 1000 % 1000, intColor % 1000) is ( >= 0 and <= 255 and var r, >= 0 and <= 255 and var g, >= 0 and <= 255 and var b)
            ? GetColorFromBytes((byte)r, (byte)g, (byte)b)
            : Vector4.One;
}

using System.Text;

namespace Vorrak;

/// <summary>The sounds of cards that come into play, and how sounds are named after actors.</summary>
public sealed class ArenaDeploySoundHolder
{
    /// <summary>Ends the name of the variant with a voice.</summary>
    public const string VOICE_SUFIX = "_voise";

    public List<UnitDeathEffectForCodeDesc> ElementsList = [];

    /// <summary>"Ship's cat Jr." becomes "Ship'sCatJr".</summary>
    public static string FormatName(string in_name)
    {
        var joined = new StringBuilder();
        foreach (var word in in_name.Replace(".", "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            joined.Append(char.IsLower(word[0]) ? char.ToUpperInvariant(word[0]) : word[0]).Append(word.AsSpan(1));
        return joined.ToString();
    }

    public static string CardTypeToString(int in_cardCode) => in_cardCode switch { <= 150999 => "unit", <= 151999 => "build", _ => "perk" };

    public static string ActorTypeToString(ActorConfig config) =>
        config.IsAreaEffect ? "areaEffect" : config.IsBullet ? "bullet" : config.IsUnit ? "unit" : config.IsBuilding ? "building" : "";

    /// <summary>How one card announces itself.</summary>
    public sealed class UnitDeathEffectForCodeDesc
    {
        public int CardCode;
        public string DeploySound = "";
        public bool VoiseVariantExist;
    }
}

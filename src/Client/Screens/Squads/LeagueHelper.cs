namespace Vantorel;

/// <summary>What the configuration says about the leagues of squads.</summary>
public static class LeagueHelper
{
    /// <summary>The colours in which the badges of a league are framed; null for a level that has none.</summary>
    public static UIBadgeWidget.ShieldColors? GetShieldLeagueColors(int leagueLevel)
    {
        var constant = RulesContext.Client.Config.GetConfigConstantByCode($"badge_league_colors_{leagueLevel}");
        if (Json.Texts(ConfigConstants.GetConstantValue(constant)) is not [var top, var middle, var bottom, var center])
            return null;
        return new(BadgeGenerator.GetColorFromString(top), BadgeGenerator.GetColorFromString(middle), BadgeGenerator.GetColorFromString(bottom),
            int.TryParse(center, out var percent) ? percent : 0);
    }
}

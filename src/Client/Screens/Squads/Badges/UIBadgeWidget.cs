using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A squad's badge: a sign on a patterned disc, in a shield that has the colours of the squad's league. Its parts are the sprites
/// "badge-icon-N", "badge-back-N" and "badge-border-N". It is 100 units large, and never takes a touch.
/// </summary>
public sealed class UIBadgeWidget : UIBase
{
    /// <summary>How many sets of sixteen are drawn of each part. Numbers beyond them begin again at the first.</summary>
    public const int Atlases = 1;

    /// <summary>For a name that the configuration does not list.</summary>
    const int UnknownOldIcon = 11;

    static readonly ShieldColors WithoutLeague = new(Colors.Parse("#FFF6E0"), Colors.Parse("#F0E0BE"), Colors.Parse("#D3BB9C"), 50);

    public ShadedImage Border = null!;
    public Image Back = null!, Icon = null!;

    /// <summary>In percent; with 0 the size is left to whoever shows it.</summary>
    public int scale;

    /// <summary>Null while it is hidden.</summary>
    public SyncData.Badge? Badge { get; private set; }

    /// <param name="badge">Null hides it.</param>
    /// <param name="leagueColors">Null for the plain shield.</param>
    public void InitWithBadge(SyncData.Badge? badge, ShieldColors? leagueColors)
    {
        Badge = badge;
        Object.Active = badge != null;
        if (badge == null)
            return;
        if (string.IsNullOrEmpty(badge.badge_packed))
            ShowOld(badge);
        else
            ShowPacked(badge, leagueColors ?? WithoutLeague);
        if (scale != 0)
            SetScale(scale);
    }

    /// <summary>The badge of a squad in the colours of its league; hidden without one.</summary>
    public void InitWithSquad(SyncData.SquadBasicInfo? squad) =>
        InitWithBadge(squad?.badge, squad == null ? null : LeagueHelper.GetShieldLeagueColors(squad.GetLeagueLevel()));

    public void SetScale(int percent) => Object.LocalScale = new(percent / 100f);

    /// <summary>One size while the badge is shown, another for the single picture that stands in for it.</summary>
    [Given]
    public void SetScale(int in_scaleFactorForDblSpriteBadge, int in_scaleFactorForSingleSpriteBadge) =>
        SetScale(Object.ActiveInTree ? in_scaleFactorForDblSpriteBadge : in_scaleFactorForSingleSpriteBadge);

    /// <summary>The colour of nine digits, or a grey that is as bright.</summary>
    public static Vector4 GetGrayedColor(bool in_grayscaleEnable, int color) => BadgeGenerator.GetColorFromInt(color) is var shade && in_grayscaleEnable
        ? BadgeWidgetHelper.GetGreyscaleColorFromAnother(shade) : shade;

    /// <summary>Takes the place of a picture, in front of it.</summary>
    [Given]
    public void SyncWithSprite(RawImage? in_sprite)
    {
        if (in_sprite?.Object.Parent is not { } parent)
            return;
        Object.SetParent(parent, keepWorld: false);
        (Object.SiblingIndex, Object.Layer) = (in_sprite.Object.SiblingIndex, in_sprite.Object.Layer);
    }

    /// <summary>Which sign a badge of the older form has. Those were counted from the top row of their sheet, ours are from the bottom one.</summary>
    public static int GetOldIconIndex(string? badgeImage) =>
        (Constants.squad_badge_images?.IndexOf(badgeImage ?? "") ?? -1) is >= 0 and var i ? (3 - i / 4) * 4 + i % 4 : UnknownOldIcon;

    static ConfigConstants Constants => RulesContext.Client.Config.Constants;

    void ShowPacked(SyncData.Badge badge, ShieldColors shield)
    {
        var (red, green, blue) = badge.IconColor;
        Show(Icon, "icon", badge.IconAtlas, badge.IconIndex);
        Show(Back, "back", badge.BackAtlas, badge.BackIndex);
        Show(Border, "border", badge.BorderAtlas, badge.BorderIndex);
        Icon.Color = BadgeGenerator.GetColorFromBytes(red, green, blue);
        Shade(shield);
    }

    // The older form knows neither discs nor leagues.
    void ShowOld(SyncData.Badge badge)
    {
        Show(Icon, "icon", 0, GetOldIconIndex(badge.image));
        Show(Back, "back", 0, 0);
        Show(Border, "border", 0, Constants.squad_badge_backs?.IndexOf(badge.back ?? "") ?? 0);
        Icon.Color = BadgeGenerator.GetColorFromInt(badge.image_color);
        Shade(WithoutLeague);
    }

    void Shade(ShieldColors shield) => Border.Shade(shield.Top, shield.Middle, shield.Bottom, shield.Center / 100);

    static void Show(Image image, string part, int atlas, int cell)
    {
        const int Cells = SyncData.Badge.ITEMS_PER_ATLAS;
        image.Sprite = Sprite.Named($"badge-{part}-{atlas % Atlases * Cells + Math.Clamp(cell, 0, Cells - 1)}");
    }

    /// <param name="Center">Where the middle colour lies, in percent of the height.</param>
    public sealed record ShieldColors(Vector4 Top, Vector4 Middle, Vector4 Bottom, float Center);
}

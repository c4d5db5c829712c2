/*
 * Init takes the caller's own badge, not a copy, and remembers its packed form. Each arrow changes
 * that object through Step, which draws it again. Applying and closing both raise CloseEvent;
 * closing first puts the packed form back.
 */
namespace Vantorel;

/// <summary>A badge, large, with two arrows for each of its parts.</summary>
public sealed class UIFormBadgeEdit : UIForm
{
    public readonly UIAction CloseEvent = new();
    public UIBadgeWidget Badge = null!;

    /// <summary>
    /// Stands in until Init; presses before that would change only this empty badge.
    /// </summary>
    SyncData.Badge _badge = new();
    string? _badgePack;

    static ConfigConstants Constants => RulesContext.Client.Config.Constants;

    /// <summary>Begins with a badge, which changes with every press.</summary>
    public void Init(SyncData.Badge badge)
    {
        (_badge, _badgePack) = (badge, badge.badge_packed);
        UpdateBadge();
    }

    // Called by the buttons

    public void OnPreviousBack() => Step(() => _badge.PreviousBack(UIBadgeWidget.Atlases));

    public void OnNextBack() => Step(() => _badge.NextBack(UIBadgeWidget.Atlases));

    public void OnPreviousIcon() => Step(() => _badge.PreviousIcon(UIBadgeWidget.Atlases));

    public void OnNextIcon() => Step(() => _badge.NextIcon(UIBadgeWidget.Atlases));

    public void OnPreviousColor() => Step(() => _badge.PreviousColor(Constants));

    public void OnNextColor() => Step(() => _badge.NextColor(Constants));

    public void OnPreviousBorder() => Step(() => _badge.PreviousBorder(UIBadgeWidget.Atlases));

    public void OnNextBorder() => Step(() => _badge.NextBorder(UIBadgeWidget.Atlases));

    public void OnApply() => InvokeUIAction(CloseEvent);

    public void OnClose()
    {
        // Has to come before the event, because BadgeEditTool answers it by drawing the badge
        // again where the player came from.
        _badge.badge_packed = _badgePack;
        InvokeUIAction(CloseEvent);
    }

    void Step(Action change)
    {
        change();
        UpdateBadge();
    }

    /// <summary>
    /// Without a squad the colours are those of league level 0, not the plain shield that null
    /// would give.
    /// </summary>
    void UpdateBadge() =>
        Badge.InitWithBadge(_badge, LeagueHelper.GetShieldLeagueColors(LibModel.Instance.Squad.OurSquadBasicInfo?.GetLeagueLevel() ?? 0));
}

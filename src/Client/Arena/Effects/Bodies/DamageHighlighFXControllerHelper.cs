/*
 * Passes hits and buffs on to the highlight controller of a view. A hit or a buff makes one if the
 * user has none, while the other calls only reach one that exists. A controller clears the user's
 * reference when it ends, so the next hit makes a new one.
 */
namespace Vorrak;

/// <summary>Lets views flash and glow. Each has a controller only while there is something to show.</summary>
public static class DamageHighlighFXControllerHelper
{
    public static void ApplyDamageHighlighEffect(IArenaDamageHighlightUser user) => Controller(user)?.DoHighlight();

    public static void SetBuffImpl(IArenaDamageHighlightUser user, HighlightColorPair culmination, HighlightColorPair ambient) =>
        Controller(user)?.SetBuff(culmination, ambient);

    /// <summary>
    /// The glow fades out over a second; ClearDamageHighlighEffect ends it at once.
    /// </summary>
    public static void StopBuffImpl(IArenaDamageHighlightUser user) => user.DamageAndBuffHighlightControllerInstance?.StopBuff();

    public static void ClearDamageHighlighEffect(IArenaDamageHighlightUser user) => user.DamageAndBuffHighlightControllerInstance?.End();

    public static void OnChangeRimHiglightAllowanceImpl(IArenaDamageHighlightUser user) =>
        user.DamageAndBuffHighlightControllerInstance?.SetRimHiglightAllowance(user.AllowDamageRimHighlight);

    /// <summary>
    /// Null while highlights are disallowed, even if a controller is still running.
    /// </summary>
    static DamageAndBuffHighlightController? Controller(IArenaDamageHighlightUser user) =>
        user.AllowDamageHighlight && user is ArenaViewControllerBase view ? user.DamageAndBuffHighlightControllerInstance ??= new(view, user) : null;
}

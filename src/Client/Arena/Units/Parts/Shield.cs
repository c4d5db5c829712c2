using static Vorrak.ShieldUserFXControllerHelper;

namespace Vorrak;

/// <summary>A shield that somebody carries. When it breaks, what is left of it stays behind.</summary>
public sealed class Shield
{
    /// <summary>How its carrier opens it, feels a hit on it and loses it, by the numbers of <see cref="ShieldUserFXControllerHelper"/>.</summary>
    public AnimatorViewController? ShieldController;

    /// <summary>What breaks off.</summary>
    public BreakApart Remains = new();

    public SHIELD_STATE State { get; set; }

    public void Play(int animation) => ShieldController?.SetSpecialState(animation, in_instantly: true);
}

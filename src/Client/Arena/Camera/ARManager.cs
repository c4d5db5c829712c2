namespace Vorrak;

/// <summary>The switch of battles on the player's own table. No device of ours can show them, so it never gets further than being asked.</summary>
[Given]
public sealed class ARManager : MonoSingleton<ARManager>
{
    public enum ARCurrestStatus { active, not_active, activating }

    public enum ARAvailability { on, off, manual, not_available }

    public ARCurrestStatus State { get; private set; } = ARCurrestStatus.not_active;

    /// <summary>The player's choice. It is not kept as long as there is nothing to choose.</summary>
    public static ARAvailability Availability
    {
        get => ARAvailability.not_available;
        set => wzLog.InfoOnce(nameof(ARManager), $"No battle can be laid on a table here: {value} is not kept.");
    }

    public bool IsSupportedArKit() => false;

    public void SwitchOn()
    {
        if (State == ARCurrestStatus.not_active && !(VorrakCamera.isInstantinated && VorrakCamera.get.TransitioningToNormalFromAR))
            State = ARCurrestStatus.activating;
    }

    public void ToARMode() => VorrakCamera.get.ToAR();

    public void ToNormalMode(bool smooth)
    {
        if (VorrakCamera.isInstantinated)
            VorrakCamera.get.ToNormalFromAR(smooth);
    }
}

using Vantorel.Engine;

namespace Vantorel;

/// <summary>Hides the buttons that scroll a page where players have neither a mouse nor a keyboard: they draw the page itself.</summary>
public sealed class ScrollButtonsController : Component
{
    /// <summary>Off for buttons that somebody else shows.</summary>
    public bool ControlActivityOnEnable = true;

    public static bool isAvailablePlatform() => PlatformHelper.currentPlatform() switch
    {
        Platforms.canvas or Platforms.editor or Platforms.steam or Platforms.standalone or Platforms.mac_appstore => true,
        Platforms.win8 => !PlatformHelper.IsWsaMobilePlatform,
        _ => false,
    };

    public void SetActive(bool active) => Object.Active = active && isAvailablePlatform();

    protected override void OnEnabled()
    {
        if (ControlActivityOnEnable)
            SetActive(true);
    }
}

using Vantorel;

namespace Vorrak;

/// <summary>The page of a card.</summary>
public sealed class UIFormCardInfo : UIForm
{
    /// <summary>A card is being raised on some page: the celebration of a new level waits.</summary>
    public static bool UpgradeAnimationIsPlaying { get; private set; }

    public enum ButtonsVisibility
    {
        All = 0,
        UseChange = 1,
        Upgrade = 2,
        None = 3,
    }
}

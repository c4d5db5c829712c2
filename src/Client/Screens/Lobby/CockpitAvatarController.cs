using Vantorel.Engine;

namespace Vorrak;

/// <summary>The Captain on his bridge. He has no figure yet, and only keeps the mood in which he comes home.</summary>
public sealed class CockpitAvatarController : Component
{
    public enum AvatarEmotion { IDLE = 0, FAIL = 1, WIN = 2 }

    public AvatarEmotion NextEmotion { get; private set; }

    public void SetWinEmotion() => NextEmotion = AvatarEmotion.WIN;

    public void SetFailEmotion() => NextEmotion = AvatarEmotion.FAIL;

    public void SetIdleEmotion() => NextEmotion = AvatarEmotion.IDLE;
}

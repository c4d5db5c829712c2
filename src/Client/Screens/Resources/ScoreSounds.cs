using Vantorel.Engine;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>What is heard as rewards arrive: each kind has its sound, a little higher every time. Stars are silent; their button counts aloud.</summary>
public sealed class ScoreSounds : ClassSingleton<ScoreSounds>
{
    readonly Dictionary<RewardType, PlaySoundWithTresholdClass> kinds = new()
    {
        [RewardType.exp] = new(0.1f, AudioConstants.ExpScore, 0.01f),
        [RewardType.redmin] = new(0.1f, AudioConstants.CrystalScore, 0.05f),
        [RewardType.minerals] = new(0.15f, AudioConstants.MineralScore, 0.05f),
        [RewardType.coins] = new(0.1f, AudioConstants.CoinsScore, 0.05f),
    };

    public void Play(RewardType kind) => kinds.GetValueOrDefault(kind)?.TryPlaySound();

    public void ResetPitch()
    {
        foreach (var sound in kinds.Values)
            sound.ResetPitch();
    }

    /// <summary>A sound that rises from play to play, and is left out when the last one has only just begun.</summary>
    /// <param name="threshold">The least time between two plays, in seconds.</param>
    sealed class PlaySoundWithTresholdClass(float threshold, string name, float pitchStep, float maxPitch = 1.5f)
    {
        double lastPlayed = double.NegativeInfinity;
        float pitch = 1;

        public void ResetPitch() => pitch = 1;

        public void TryPlaySound()
        {
            if (Clock.RealNow - lastPlayed < threshold)
                return;
            lastPlayed = Clock.RealNow;
            if (WzAudioManager.get.PlaySoundManually2D(name) is not { } source)
                return;
            source.audioSource.Pitch = pitch;
            pitch = Math.Min(pitch + pitchStep, maxPitch);
            AutoDisableManualSoundHelper.Registry(source);
        }
    }
}

namespace Vorrak;

/// <summary>What is seen and heard on somebody who is drained: the more of them are at him, the more.</summary>
public sealed class SeeresOrbDamageEffectViewController : ArenaIncreasingPowerEffectViewControllerBase
{
    const string ORB_ATTACK_SOUND_NAME = "Orb_attack";
    const float ORB_ATTACK_SOUND_FADE_TIME_LENGTH = 0.5f;

    readonly LoopSound loop = new(ORB_ATTACK_SOUND_FADE_TIME_LENGTH);

    public override void Init(ArenaViewControllerBase in_targetViewController)
    {
        base.Init(in_targetViewController);
        loop.Begin(ORB_ATTACK_SOUND_NAME, Object);
    }

    public override void SetEffectPowerIndex(int in_index)
    {
        base.SetEffectPowerIndex(in_index);
        loop.Play(on: in_index > 0);
    }

    protected override void OnFrame() => loop.Update();

    protected override void OnDisabled() => loop.End();
}

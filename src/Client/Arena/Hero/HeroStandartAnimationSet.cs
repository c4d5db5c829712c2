using Vantorel.Engine;

namespace Vorrak;

/// <summary>What one part of a Captain does by itself.</summary>
public sealed class HeroStandartAnimationSet
{
    // The special animations of every part come in this order.
    public const int ZERO_POSE_SPECIAL_ANIMATION_INDEX = 0, STOP_SPECIAL_ANIMATION_INDEX = 1,
        LEFT_HAND_SPECIAL_ANIMATION_INDEX = 2, RIGHT_HAND_SPECIAL_ANIMATION_INDEX = 3, ASLEEP_SPECIAL_ANIMATION_INDEX = 4;

    public Clip? Zero, Deploy, StandBeforeActivation, Activation, Walk, Stand, Death;

    /// <summary>While one of the hands is at work that has no clip for this part.</summary>
    public Clip? LeftHand, RightHand;

    /// <summary>The clip for what the whole Captain does.</summary>
    public Clip? Find(string name) => name switch
    {
        nameof(Zero) => Zero,
        nameof(Deploy) => Deploy,
        nameof(StandBeforeActivation) => StandBeforeActivation,
        nameof(Activation) => Activation,
        nameof(Walk) => Walk,
        nameof(Stand) => Stand,
        nameof(Death) => Death,
        _ => null,
    };
}

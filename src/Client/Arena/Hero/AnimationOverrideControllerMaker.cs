using Vantorel.Engine;

namespace Vorrak;

/// <summary>Gives each part of a Captain its own clips: all parts share one graph, whose clips only hold places.</summary>
public static class AnimationOverrideControllerMaker
{
    public const string LH_NAME = "LH", RH_NAME = "RH";

    /// <summary>The clips of the graph that are replaced.</summary>
    public static readonly IReadOnlyList<string> ANIMATION_NAME_LIST =
        ["Zero", "Deploy", "StandBeforeActivation", "Activation", "Walk", "Stand", "Death", LH_NAME, RH_NAME];

    /// <param name="in_specialLH">What the part does while the left hand is at work; null for its own way.</param>
    public static void FillWithAnimation(AnimatorViewController in_controller, HeroStandartAnimationSet in_standardSet, Clip? in_specialLH, Clip? in_specialRH)
    {
        if (in_controller.ChangeStateAnimator.Graph is not { } places)
            return;
        var clips = new Dictionary<string, Clip>();
        foreach (var name in ANIMATION_NAME_LIST)
        {
            if (!places.Layers.Any(layer => layer.States.Any(state => state.Clip?.Name == name)))
                continue;
            var clip = name switch
            {
                LH_NAME => in_specialLH ?? in_standardSet.LeftHand,
                RH_NAME => in_specialRH ?? in_standardSet.RightHand,
                _ => in_standardSet.Find(name),
            };
            if (clip == null)
                wzLog.Warn(nameof(AnimationOverrideControllerMaker), $"У части героя под именем: {in_controller.Object.Name} нет анимации {name}");
            else
                clips[name] = clip;
        }
        in_controller.SetRuntimeAnimatorController(places.With(clips));
    }
}

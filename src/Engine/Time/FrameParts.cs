namespace Vantorel.Engine;

/// <summary>Who acts in which step of the frame. Parts of the same step follow each other in this order.</summary>
static class FrameParts
{
    static readonly FramePart[] Interface =
    [
    ];

    static readonly FramePart[] Physics =
    [
    ];

    static readonly FramePart[] Animation =
    [
    ];

    static readonly FramePart[] Particles =
    [
    ];

    static readonly FramePart[] Layout =
    [
    ];

    static readonly FramePart[] Cameras =
    [
    ];

    static readonly FramePart[] Sound =
    [
    ];

    static readonly FramePart[] None = [];

    public static FramePart[] In(FrameStep step) => step switch
    {
        FrameStep.Interface => Interface,
        FrameStep.Physics => Physics,
        FrameStep.Animation => Animation,
        FrameStep.Particles => Particles,
        FrameStep.Layout => Layout,
        FrameStep.Cameras => Cameras,
        FrameStep.Sound => Sound,
        _ => None,
    };
}

namespace Vantorel.Engine;

/// <summary>A clip in the hands of one player: how far it has got, and how fast it goes.</summary>
public sealed class ClipState(Clip clip)
{
    Rig? rig;
    float[]? before;
    bool takesOver;

    public string Name => clip.Name;

    /// <summary>Seconds from the clip's beginning. Setting it calls no events.</summary>
    public float Time { get; set; }

    public float Speed { get; set; } = 1;
    public float Length => clip.Length;
    public bool Loop { get; set; } = clip.Loop;

    internal Clip Clip => clip;

    /// <summary>Finds the parts, and notes where the template has them: before any clip moves one.</summary>
    internal void Prepare(SceneObject on) => rig ??= new Rig(on, clip.OwnPlan);

    /// <summary>Notes where the parts are now, if the clip takes them over from there.</summary>
    internal void Begin()
    {
        takesOver = clip.TakeOver != null;
        if (takesOver)
            rig!.Read(before ??= new float[rig.Now.Length]);
    }

    internal void Show()
    {
        rig!.Sample(clip, Time, rig.Now);
        takesOver &= Time < clip.TakeOver?.End;
        if (takesOver)
            rig.Fade(before, rig.Now, clip.TakeOver!.At(Time));
        rig.Write();
    }
}

namespace Vantorel.Engine;

/// <summary>A clip in the hands of one player: how far it has got, and how fast it goes.</summary>
public sealed class ClipState(Clip clip)
{
    Rig? rig;

    public string Name => clip.Name;

    /// <summary>Seconds from the clip's beginning. Setting it calls no events.</summary>
    public float Time { get; set; }

    public float Speed { get; set; } = 1;
    public float Length => clip.Length;
    public bool Loop { get; set; } = clip.Loop;

    internal Clip Clip => clip;

    internal void Show(SceneObject on)
    {
        rig ??= new Rig(on, clip.OwnPlan);
        rig.Sample(clip, Time, rig.Now);
        rig.Write();
    }
}

using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets something in the arena do this and that of its special animations now and then.</summary>
public sealed class ArenaRandomAnimationHelper : Component
{
    public AnimatorViewController? AnimatorVC;

    /// <summary>The shortest and the longest pause, in seconds.</summary>
    public Vector2 WaitTime;

    /// <summary>The special animations that it chooses from.</summary>
    public int[] Index = [];

    /// <summary>Otherwise its owner calls <see cref="UpdateRandomAnimation"/>.</summary>
    public bool AutomaticUpdate;

    float pause, waited;
    int last;

    /// <summary>One of the numbers, another than the last one if there is any; -1 out of none.</summary>
    public static int GetRandomAnimationIndex(int[] array, int in_exceptIndex)
    {
        if (array.Length == 0)
            return -1;
        var others = 0;
        foreach (var index in array)
            if (index != in_exceptIndex)
                others++;
        if (others == 0)
            return array[0];
        var pick = Chance.Range(0, others);
        foreach (var index in array)
            if (index != in_exceptIndex && pick-- == 0)
                return index;
        return -1;
    }

    /// <summary>Lets it do something special. Chance waits for a whole pause after it.</summary>
    public void Play(int animation)
    {
        (pause, waited) = (Chance.Range(WaitTime.X, WaitTime.Y), 0);
        AnimatorVC?.SetSpecialState(animation, false);
    }

    public void SetNextAnimation() => Play(last = GetRandomAnimationIndex(Index, last));

    public void UpdateRandomAnimation()
    {
        waited += Clock.Delta;
        if (pause <= waited)
            SetNextAnimation();
    }

    protected override void OnFrame()
    {
        if (AutomaticUpdate)
            UpdateRandomAnimation();
    }
}

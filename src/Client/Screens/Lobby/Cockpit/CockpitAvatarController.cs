using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The Captain on his bridge: he looks where the player looks, and takes the last battle to heart.</summary>
public sealed class CockpitAvatarController : Component
{
    /// <summary>Where he looks. The bridge has the same states.</summary>
    public enum AvatarState { NORMAL = 0, LEFT = 1, RIGHT = 2, BATTLE = 3 }

    public enum AvatarEmotion { IDLE = 0, FAIL = 1, WIN = 2 }

    // For each emotion
    readonly int[] lastPlayed = [-1, -1, -1];
    AvatarState state;
    float wait = 1, waited;
    int specialEmotionsLeft;
    string? ownPalette;

    public AnimatorViewController AvatarAnimationCtr = null!;
    public CaptainFigure AvatarRenderer = null!;

    /// <summary>Between two emotions, in seconds: the least and the most.</summary>
    public Vector2 EmotionWaitTime = new(4, 9);

    public float FirstSpecialEmotionWait = 2;

    // By their places in his list of special animations
    public int ToLeftIndex, ToRightIndex = 1, ToBattleIndex = 7, ToIdleIndex = 8;
    public List<int> ToFailIndexArray = [], ToWinIndexArray = [], ToIdleSpecialIndexArray = [];

    public AvatarEmotion NextEmotion { get; private set; }

    public void GoToState(AvatarState to, bool instantly)
    {
        state = to;
        AvatarAnimationCtr.SetSpecialState(to switch
        {
            AvatarState.LEFT => ToLeftIndex,
            AvatarState.RIGHT => ToRightIndex,
            AvatarState.BATTLE => ToBattleIndex,
            _ => ToIdleIndex,
        }, instantly);
    }

    public void SetWinEmotion() => Await(AvatarEmotion.WIN, 1, FirstSpecialEmotionWait);

    public void SetFailEmotion() => Await(AvatarEmotion.FAIL, 1, FirstSpecialEmotionWait);

    public void SetIdleEmotion() => Await(AvatarEmotion.IDLE, 0, AnyWait);

    [Given] public void SetEmotion(AvatarEmotion emotion) => Await(emotion, specialEmotionsLeft, AnyWait);

    public void PlayEmotion(AvatarEmotion emotion, bool instantly)
    {
        var index = GetRandomAnimationIndex(emotion switch
        {
            AvatarEmotion.WIN => ToWinIndexArray,
            AvatarEmotion.FAIL => ToFailIndexArray,
            _ => ToIdleSpecialIndexArray,
        }, lastPlayed[(int)emotion]);
        lastPlayed[(int)emotion] = index;
        AvatarAnimationCtr.SetSpecialState(index, instantly);
    }

    /// <summary>Any of them but the one that was played last; -1 when there is none.</summary>
    public static int GetRandomAnimationIndex(IReadOnlyList<int> indexes, int except)
    {
        if (indexes.Count < 2)
            return indexes.Count == 0 ? -1 : indexes[0];
        int drawn;
        do
            drawn = indexes[Chance.Range(0, indexes.Count)];
        while (drawn == except);
        return drawn;
    }

    /// <summary>Dresses him in the colours of the figure in a template.</summary>
    public void SetXmasSkinEnable(bool enable, string? template)
    {
        if (enable == (ownPalette != null))
            return;
        if (!enable)
        {
            (AvatarRenderer.Palette, ownPalette) = (ownPalette!, null);
            return;
        }
        ownPalette = AvatarRenderer.Palette;
        if (template == null || ArenaObjectsPool.get.request_object(template) is not { } pattern)
            return;
        if (pattern.GetBelow<ModelRenderer>() is { } figure)
            AvatarRenderer.Palette = figure.Palette;
        ArenaObjectsPool.get.return_object_to_pool(pattern, force_delete: true);
    }

    float AnyWait => Chance.Range(EmotionWaitTime.X, EmotionWaitTime.Y);

    void Await(AvatarEmotion emotion, int times, float seconds) => (NextEmotion, specialEmotionsLeft, wait, waited) = (emotion, times, seconds, 0);

    protected override void OnFrame()
    {
        waited += Clock.Delta;
        if (waited < wait)
            return;
        if (--specialEmotionsLeft < 0)
            (specialEmotionsLeft, NextEmotion) = (0, AvatarEmotion.IDLE);
        (wait, waited) = (AnyWait, 0);
        // What falls due while he looks elsewhere is lost.
        if (state == AvatarState.NORMAL)
            PlayEmotion(NextEmotion, instantly: false);
    }
}

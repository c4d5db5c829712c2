using Vantorel.Engine;

namespace Vorrak;

/// <summary>A tip for who has to wait. A click brings the next one.</summary>
public sealed class UIHintsController : UIBase
{
    const string UsualLocale = "en";

    IReadOnlyList<string>? hints;
    int? current;

    /// <summary>The board around it takes its size from the text.</summary>
    public WzText HintText = null!;

    /// <summary>Shows the first tip, in the player's language if that has any.</summary>
    public void Initialize(bool reinit = false)
    {
        if (hints != null && !reinit)
            return;
        var all = GlobalConstants.HintsStrings.Hints;
        hints = all.GetValueOrDefault(RulesContext.Client.Config.CurrentLocale ?? UsualLocale) is { Count: > 0 } own ? own : all[UsualLocale];
        SetNewHint();
    }

    public void SetNewHint()
    {
        if (hints is not { Count: > 0 })
            return;
        var byArena = GlobalConstants.HintsKnownInArena;
        var known = Math.Min(byArena[Math.Clamp(LibModel.Instance.OurCurrentArena, 0, byArena.Count - 1)], hints.Count);
        var next = (current + 1 ?? Chance.Range(0, known - 1)) % known;
        if (IsPastTutorial)
            for (var skipped = 0; skipped < known && GlobalConstants.TutorialOnlyHintIndexes.Contains(next); skipped++)
                next = (next + 1) % known;
        current = next;
        HintText.text = hints[next];
    }

    /// <summary>Until the world is there, whoever has been in an arena before counts as past the tutorial.</summary>
    static bool IsPastTutorial => LibModel.Instance.OurWorldLoaded
        ? LibModel.Instance.TutorialCompleted()
        : PlayerPrefsManager.HasKey(WorldQueries.LastArenaPreference);

    public void HintBackClicked() => SetNewHint();
}

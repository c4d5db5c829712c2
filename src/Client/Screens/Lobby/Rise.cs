namespace Vorrak;

/// <summary>Knows whether the player has come to another island since the Bridge last told him his news, so that each one is celebrated once.</summary>
static class Rise
{
    const string ToldPreference = "island_told_at";

    static LibModel Model => LibModel.Instance;

    /// <summary>Where he has come from; null when there is nothing to celebrate.</summary>
    public static int? From
    {
        get
        {
            var (last, now) = (VorrakBuilderMapView.OurLastArena, Model.OurCurrentArena);
            if (last >= 0 && last != now)
                return last;
            // The evening was won while he was away, or he has hurried on from the Bridge. On a machine where nobody has told him anything he was there before.
            return now > 0 && PlayerPrefsManager.GetIntValue(ToldPreference) is > 0 and var told && told < Model.Ours.ReachedAt(now) ? now - 1 : null;
        }
    }

    // A clock that was set back would tell it again and again.
    public static void Tell() =>
        PlayerPrefsManager.SetInt(ToldPreference, Math.Max(RulesContext.Client.ServerTimeSec, Model.Ours.ReachedAt(Model.OurCurrentArena)));

    public static void Forget() => PlayerPrefsManager.DeleteKey(ToldPreference);
}

/*
 * Finds the playlists below a scene object once and then starts, stops and crossfades them by
 * name. Register has to run first, since every other method works on the dictionary that it fills.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>All music by the names of its playlists. What names none does nothing.</summary>
sealed class Playlists
{
    readonly Dictionary<string, WzPlaylist> all = [];

    public void Register(SceneObject below)
    {
        var found = new List<WzPlaylist>();
        below.GetAllBelow(found, inactiveToo: true);
        // Of two playlists with one name the first found stays; the later one is only reported,
        // and no method here reaches it.
        foreach (var playlist in found)
            if (!all.TryAdd(playlist.Name, playlist))
                wzLog.Error(nameof(WzAudioManager), $"Playlist with name '{playlist.Name}' already exists");
    }

    /// <summary>
    /// The dictionary would throw on a null key, so null is answered before the lookup.
    /// </summary>
    public WzPlaylist? Find(string? name) => name == null ? null : all.GetValueOrDefault(name);

    public void StopAll(bool fadeOut, float seconds)
    {
        foreach (var playlist in all.Values)
            playlist.Stop(fadeOut, seconds);
    }

    /// <summary>A playlist that is named on both sides ends.</summary>
    public void Crossfade(IReadOnlyCollection<string> from, IReadOnlyCollection<string> to, float seconds, float startTime)
    {
        foreach (var name in from)
            Find(name)?.Stop(true, seconds);
        foreach (var name in to)
            if (!from.Contains(name))
                Find(name)?.Play(true, seconds, startTime);
    }

    public void PlayOnly(string name, bool crossFade, float seconds)
    {
        // An unknown name matches nothing, so every playlist is stopped and none starts.
        foreach (var playlist in all.Values)
            if (playlist.Name == name)
                playlist.Play(crossFade, seconds);
            else
                playlist.Stop(crossFade, seconds);
    }
}

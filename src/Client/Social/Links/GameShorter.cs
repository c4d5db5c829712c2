using Vantorel.Engine;

namespace Vantorel;

/// <summary>Makes a link that leads into the game. Build one for each sharing: it remembers how things stood then.</summary>
public sealed class GameShorter
{
    readonly Shorter shorter;

    public GameShorter(GameShorterParams parameters) =>
        shorter = new("arena", Platform, query: "", Json.Write(new JsonMap { ["build_version"] = BuildSettings.VERSION, ["af"] = Describe(parameters) }));

    /// <summary>Empty until <see cref="Request"/> has brought it, and when the server has made none.</summary>
    public string CurrentUrl => shorter.CurrentUrl;

    static string Platform => PlatformHelper.currentPlatformWithSuffics();

    /// <summary>A job; its end is the time to look at <see cref="CurrentUrl"/>.</summary>
    public IEnumerator<Wait?> Request() => shorter.CreateLink();

    static JsonMap Describe(GameShorterParams parameters)
    {
        var link = new JsonMap { ["pid"] = parameters.ShareFrom, ["c"] = Platform };
        if (UserInfo.Instance.userName is { } name)
            link["af_name"] = name;
        if (parameters.SquadName is { } squad)
        {
            link["af_squad"] = squad;
            // The server signs it, with a word that proves nothing about the player.
            if (parameters is { CreateSquadInvite: true, SquadId: not -1 })
                link["af_squad_invite"] = "";
        }
        if (parameters.ReplayIdent is { } replay)
            link["af_ident"] = replay;
        foreach (var (key, value) in parameters.AdditionalAfParams ?? [])
            link[key] = value;
        return link;
    }
}

using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Networks for tests and testers, of <c>--tester --platform NAME:PERSON</c>. What is done there lies on a server that was started for testers, so that
/// two of them meet; nothing goes out into the world, and every window says so.
/// </summary>
public sealed class Practice
{
    public const string Notice = "Practice: no real network, nothing is posted";

    const string Route = "/practice";

    readonly string person;

    public Practice(string person)
    {
        this.person = person;
        (Friends, Games, MakersSignIn) = (new(this), new(this), new(this));
    }

    /// <summary>How a login, a dialog or a post ends.</summary>
    public enum Ending { Succeed, Cancel, Fail }

    /// <summary>Tests answer by themselves, where a tester sees a window.</summary>
    internal Func<string, Ending>? Answers { get; set; }

    public PracticeFriends Friends { get; }
    public PracticeGames Games { get; }
    public PracticePosts Posts => field ??= new(this);
    public PracticeMakersSignIn MakersSignIn { get; }
    public PracticeConsole Console { get; } = new();
    public PracticePages Pages { get; } = new();
    public PracticePushes Pushes { get; } = new();
    public PracticeReminders Reminders { get; } = new();
    public PracticePhone Phone => field ??= new(this);

    public PracticeStore Store => field ??= new((product, answer) =>
        Ask($"Buy {product}? Whoever closes this pays later.").Then(ending => answer(ending switch
        {
            Ending.Succeed => PracticeStore.Answer.Sells,
            Ending.Cancel => PracticeStore.Answer.KeepsWaiting,
            _ => PracticeStore.Answer.Fails,
        })));

    public PracticeFilms Films => field ??= new(end =>
        Ask("A film runs. Whoever closes this skips it.").Then(ending => end(ending switch
        {
            Ending.Succeed => PracticeFilms.Ending.Finished,
            Ending.Cancel => PracticeFilms.Ending.Skipped,
            _ => PracticeFilms.Ending.Failed,
        })));

    /// <summary>Who the tester is in all of them.</summary>
    public string Person => person;

    /// <summary>Says over all screens, for as long as the program runs, that nothing here is real.</summary>
    public static void ShowBanner()
    {
        var banner = Resources.Load<SceneObject>("PracticeBanner")!.Copy();
        banner.SetParent(UIFormManager.Instance.GetTopCanvas().Object, keepWorld: false);
        banner.Active = true;
    }

    /// <summary>Asks the tester how something ends. Its window goes when the question is called off.</summary>
    internal Reply<Ending> Ask(string question)
    {
        var reply = new Reply<Ending>();
        if (Answers != null)
            wzTimer.SkipFrame(() => reply.Give(Answers(question)));
        else
            PracticeDialogTool.Ask(question, reply);
        return reply;
    }

    /// <summary>Why something has not been done; empty when it has.</summary>
    internal static string ErrorOf(Ending ending) => ending == Ending.Succeed ? "" : $"The tester has said: {ending}";

    /// <summary>Asks the server's practice network for something, as one asks a real one.</summary>
    /// <param name="answer">Gets an error, or what came.</param>
    internal void Call(string network, string method, string path, IReadOnlyDictionary<string, string>? parameters, Action<string?, JsonMap?> answer) =>
        Network.Requests.requestRoute(Route, Json.Write(new JsonMap
        {
            ["network"] = network,
            ["person"] = person,
            ["method"] = method,
            ["path"] = path,
            ["parameters"] = parameters,
        }), (error, text) => answer(string.IsNullOrEmpty(error) ? null : error, string.IsNullOrEmpty(error) ? Json.ParseMap(text!) : null));

    internal void Prove(string network, bool isIn, Action<string?> take)
    {
        if (isIn)
            Call(network, "POST", "/prove", null, (_, answer) => take(answer?.GetValueOrDefault("proof") as string));
        else
            take(null);
    }

    /// <summary>Sends something to the first friends that the network names.</summary>
    internal void SendToAll(string network, string data, Action<List<string>> done) => Call(network, "GET", "/me/friends", null, (_, answer) =>
    {
        var friends = Rows(answer).Select(static friend => friend.Get("id", "")).ToList();
        foreach (var friend in friends)
            Call(network, "POST", "/me/apprequests", new Dictionary<string, string> { ["to"] = friend, ["data"] = data }, static (_, _) => { });
        done(friends);
    });

    /// <summary>The entries of a list.</summary>
    internal static IEnumerable<JsonMap> Rows(JsonMap? answer) => (answer?.GetValueOrDefault("data") as List<object?> ?? []).OfType<JsonMap>();

    /// <summary>Shows a list in the way in which a real service shows its screens.</summary>
    internal void ShowRecords(string network, string kind, string title) => Call(network, "GET", "/me/records", null, (error, answer) =>
    {
        var rows = Rows(answer).Where(row => row.Get("kind", "") == kind)
            .Select(static row => $"{row["name"]} {row["value"]}".Trim());
        Ask($"{title}\n\n{error ?? string.Join('\n', rows.DefaultIfEmpty("Nothing yet"))}");
    });
}

/*
 * Reports the player's logins to the game's server in a coroutine and acts on the answer. Send
 * gathers a proof from one network after another, posts the request and waits; its callback gives
 * the text to Read, which parses it and hands it to Take. Take either does nothing, restarts the
 * game under another account, or stores the list in Accounts and tells the listeners of
 * AccountsCame. Since Send is an iterator, nothing happens until somebody runs it.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells the game's server who the player is in the networks, and hears whether other accounts belong to the same logins.</summary>
/// <param name="accountLeft">The server sends the player to another account.</param>
sealed class SocialStatus(Action accountLeft)
{
    const string Route = "/send_social_status";

    static readonly string Tag = nameof(SocialAPI);

    static UserInfo Player => UserInfo.Instance;

    /// <summary>The player's logins belong to other accounts, too.</summary>
    public News<SocialAPI.SendSocialStatusResponse.UserData[]> AccountsCame { get; } = new();

    /// <summary>The accounts of the last list.</summary>
    public SocialAPI.SendSocialStatusResponse.UserData[]? Accounts { get; private set; }

    public IEnumerator<Wait?> Send(SocialAPI.User user)
    {
        // An account with an admin_id set is not reported, so its logins are neither proved nor
        // sent.
        if (Player.admin_id != "")
        {
            wzLog.Warn(Tag, "Not sending social status because of admin_id");
            yield break;
        }
        // One login or an advertising identifier is enough to go on; the device's id alone is not.
        if (!user.has_gc() && !user.has_xbox() && !user.has_fb() && !user.has_swa() && UIDHelper.IDFA == "")
        {
            wzLog.Debug(Tag, "No gc or fb id or idfa or xbox id for _sendSocialStatus!");
            yield break;
        }
        var request = new SocialAPI.SendSocialStatusRequest
        {
            platform = PlatformHelper.currentPlatform(),
            device_id = Device.Id,
            gc_id = user.gc_id,
            fb_id = user.fb_id,
            xbox_id = user.xbox_id,
            swa_id = user.swa_id,
            swa_info = user.swa_info,
        };
        foreach (var (name, isIn, network) in Logins(user))
        {
            if (!isIn)
                continue;
            // Declared inside the loop, so each network's callback ends its own wait. The next
            // network is not asked before this one has answered, and Prove must therefore call
            // back even when it has nothing.
            var isAnswered = false;
            network.Prove(proof =>
            {
                // Without a proof the name is left out of proofs, but the identifier set above is
                // still sent.
                if (proof != null)
                    request.proofs[name] = proof;
                isAnswered = true;
            });
            yield return Wait.While(() => !isAnswered);
        }
        wzLog.Internal(Tag, $"Sending social status for user: {user}");
        // Read after the waits, so that the request names the player as he is at sending, not as
        // he was when Send began.
        request.uid = Player.uniqueIdentifier;
        var isDone = false;
        Network.Requests.requestRoute(Route, Json.Write(request), (error, text) =>
        {
            // Set on an error as well, and before the answer is read, so that the coroutine ends
            // either way.
            isDone = true;
            if (string.IsNullOrEmpty(error))
                Read(text, user);
            else
                wzLog.Error(Tag, $"Error while checking GC: {error}");
        });
        yield return Wait.While(() => !isDone);
    }

    /// <param name="user">Who the player is in the networks.</param>
    public void Take(SocialAPI.SendSocialStatusResponse response, SocialAPI.User user)
    {
        // The order of the cases matters. Below the "not list" case the action is surely "list",
        // and below the empty one there is at least one user. What is left for the default is
        // several accounts, or a single foreign one without force.
        switch (response)
        {
            case { action: null or "" }:
                wzLog.Debug(Tag, "No action in response!");
                break;
            case { action: "true" }:
                wzLog.Debug(Tag, $"Connected to following gc_id: {user.gc_id}; fb_id: {user.fb_id}; xbox_id: {user.xbox_id}");
                break;
            case { action: not "list" }:
                break;
            case { users: null or [] }:
                wzLog.Error(Tag, "Got action list but no records provided!");
                break;
            // Matches exactly one entry; two entries go to the default even if one has force. It
            // stands before the comparison with our own uid, so a forced entry restarts the game
            // even when it is the player himself, only without accountLeft.
            case { users: [{ force: true } other] }:
                // The one who comes has his own logins to be looked for.
                if (other.uid != Player.uniqueIdentifier)
                    accountLeft();
                App.get.setNewPreferedIdAndRestart(other.uid);
                break;
            case { users: [var only] } when only.uid == Player.uniqueIdentifier:
                wzLog.Debug(Tag, "The only returned user is us. Doing nothing");
                break;
            default:
                // Stored before the listeners are told, so that whoever reads Accounts while
                // hearing the news finds the same list.
                Accounts = response.users;
                AccountsCame.Tell(response.users);
                break;
        }
    }

    /// <summary>
    /// Tells the listeners of three made-up accounts without asking the server, and leaves Accounts
    /// as it was. For a player "7" they are "72", "71" and "7", so the last one is the player
    /// himself.
    /// </summary>
    public void PretendAccounts()
    {
        var here = Player.uniqueIdentifier ?? "";
        AccountsCame.Tell(
        [
            new() { uid = here + "2", fb_id = "2", fame = 10, level = 1, name = "test_fb" },
            new() { uid = here + "1", gc_id = "1", fame = 10, level = 1, name = "test_gc" },
            new() { uid = here, fame = 10, level = 1, name = "test_YOU" },
        ]);
    }

    // Of a game console nobody asks for a proof: its sign-in opens no account.
    static (string Name, bool IsIn, ISignInNetwork Network)[] Logins(SocialAPI.User user) =>
    [
        ("fb", user.has_fb(), OutsideNetworks.get.Friends),
        ("gc", user.has_gc(), OutsideNetworks.get.Games),
        ("swa", user.has_swa(), OutsideNetworks.get.MakersSignIn),
    ];

    // The answer holds identifiers, so the log does not get it.
    void Read(string? text, SocialAPI.User user)
    {
        if (Json.TryRead<SocialAPI.SendSocialStatusResponse>(text, static _ => wzLog.Error(Tag, "Unreadable answer to the social status")) is { } answer)
            Take(answer, user);
    }
}

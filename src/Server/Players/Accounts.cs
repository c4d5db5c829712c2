using System.Security.Cryptography;
using System.Text;

namespace Vantorel;

/// <summary>Opens accounts, and makes one for everybody who comes for the first time.</summary>
sealed class Accounts(Store store, Config config, Func<long> clock)
{
    int last = store.LastAccount;

    /// <param name="key">The digest of the player's identifier, see <see cref="KeyOf"/>.</param>
    public Account Open(string key)
    {
        if (store.FindAccount(key) is { } known)
            return new(known, config, clock);
        var world = StartingWorld.Make(config, RandomNumberGenerator.GetInt32(1, int.MaxValue));
        // Nothing that the player does is older than the player.
        world.Map(Account.Section)!.Map(Account.Object)![Account.LastAt] = (int)(clock() / 1000);
        world["online"] = new JsonMap { [LibModel.ONLINE_VERSION_KEY] = 1 };
        var made = new AccountRecord(++last, key, $"Deckhand {last}", Json.Write(world));
        store.Save(made);
        return new(made, config, clock);
    }

    /// <summary>The identifier is a secret: only its digest is kept.</summary>
    public static string KeyOf(string identifier) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(identifier)));
}

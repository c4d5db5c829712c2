namespace Vantorel;

/// <summary>One of the accounts that belong to the same login in a social network, as the server lists them to their owner.</summary>
/// <param name="uid">Opens the account.</param>
/// <param name="fake_name">The name stands in for one that was never chosen.</param>
public sealed record LinkedAccount(string uid, string name, int level, int fame, string fb_id = "", string gc_id = "", string swa_id = "", bool fake_name = false);

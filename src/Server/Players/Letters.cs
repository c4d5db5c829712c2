namespace Vantorel;

/// <summary>The letters that the harbour writes to everybody (config/rules/gifts.json). Each comes with the player's world until it is put away.</summary>
sealed class Letters(Config config)
{
    /// <summary>Where the world keeps when each letter was sent; the rules write -1 there when the player has put it away.</summary>
    const string Thing = "letters", PutAway = "put_away_letter";

    public JsonMap[] For(Account account) =>
    [
        .. from letter in config.Value<JsonMap>("letters") ?? []
           let sent = Sent(account, letter.Key)
           where sent > 0
           select new JsonMap
           {
               ["inbox"] = true,
               ["action_id"] = int.Parse(letter.Key),
               ["cmd"] = PutAway,
               ["object_code"] = GlobalConstants.CommandCenterCode,
               ["object_id"] = 1,
               ["letter"] = int.Parse(letter.Key),
               ["apply_at"] = sent * 1000L,
               ["inbox_params"] = letter.Value,
           },
    ];

    static int Sent(Account account, string letter)
    {
        var sent = account.Rules.Model.Get(Account.Section, Thing, letter);
        if (sent == 0)
            account.Note(Thing, letter, sent = account.Rules.ServerTimeSec);
        return sent;
    }
}

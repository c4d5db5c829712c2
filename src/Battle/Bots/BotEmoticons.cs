/*
 * Runs a bot's chatter as an iterator that Update resumes once the clock reaches the time it last
 * yielded. Talk greets, then answers changes in the star count and long silences until the battle
 * has a result. Everything goes out through Send, which stays silent for an inactive bot.
 */
namespace Vorrak;

/// <summary>Lets a bot greet, grumble and cheer.</summary>
sealed class BotEmoticons(Bot bot, BattleProcessor battle, IBotScreen screen)
{
    static readonly Emotions[] emoticons = [Emotions.Grrr, Emotions.WellPlayed, Emotions.Oops, Emotions.Lol, Emotions.GoodGame, Emotions.Hmm];

    readonly Random chance = battle.Surroundings.Chance;
    IEnumerator<float>? talk;

    float Now => battle.Surroundings.Time();

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        talk ??= Talk();
        if (Now >= talk.Current)
            talk.MoveNext();
    }

    public void Send(Emotions emoticon)
    {
        if (!bot.BotIsActive())
            return;
        var sender = battle.DataOf(bot.Side);
        var data = new EmoticonData { Emoji = (int)emoticon, From = sender.name, FromDisplayName = sender.display_name, FromXboxId = sender.xbox_id };
        // When the battle manager reports false, the screen gets the emoticon directly.
        if (!battle.BattleManager.SendEmoticon(data))
            screen.EmoticonReceivedHandler(data);
    }

    // Each step answers when the next one is due.
    IEnumerator<float> Talk()
    {
        while (!battle.Context.TutorialCompleted && !screen.TutorialBattleStarted || !battle.BattleStarted)
            yield return 0;
        yield return Now + Seconds(5, 7);
        Send(Emotions.GoodLuck);
        var (towersLost, last, delay) = (0, Now, Seconds(15, 19));
        while (battle.AIInst.GetBattleResult() == BattleResult.unknown)
        {
            var lost = battle.AIInst.GetStarsBySide(battle.GetOpponentSide());
            if (lost != towersLost)
            {
                towersLost = lost;
                // A learner always gets a reaction, others about every second time.
                if (!battle.Context.TutorialCompleted || chance.Next(2) == 1)
                {
                    // The result isn't checked during this pause, so the reaction comes even if
                    // the battle ends meanwhile.
                    yield return Now + Seconds(1, 4);
                    SendRandom();
                    last = Now;
                }
            }
            if (Now - last >= delay)
            {
                SendRandom();
                (last, delay) = (Now, Seconds(20, 24));
            }
            // Zero is already past, so the next frame looks again.
            yield return 0;
        }
        yield return float.MaxValue;
    }

    /// <summary>
    /// Next excludes its upper bound, hence the added one: (5, 7) gives 5, 6 or 7.
    /// </summary>
    int Seconds(int least, int most) => chance.Next(least, most + 1);
    void SendRandom() => Send(emoticons[chance.Next(emoticons.Length)]);
}

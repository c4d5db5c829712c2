/*
 * Extends StatUtils with senders for the search for opponents, retreats, settings and progress.
 * Plain ones hand a fixed path to Send, where the flags choose the receivers; Search and Volume
 * fill in what their callers share. Resource use and progression go another way: they build a path
 * with colons themselves and give it straight to the outside statistics, so they ask DisableStats
 * on their own.
 */
using Vantorel.Engine;
using static Vantorel.StatFlag;
using static Vantorel.StatUtils;

namespace Vantorel;

/// <summary>What is counted of the search for opponents, of battles, and of how the game is played: see <see cref="StatUtils"/>.</summary>
[Given]
public static class PlaySenders
{
    /// <summary>
    /// Fame becomes part of a path, so it is rounded to this step; otherwise nearly every value of
    /// it would make a path of its own.
    /// </summary>
    const int FameStep = 250;

    extension(StatUtils stats)
    {
        public void scanStarted() => stats.Search("start");
        public void scanNext() => stats.Search("scan");
        public void squadWarAttack() => stats.Search("squadwar_attack");
        public void scanReturnHome() => stats.Search("return");
        public void scanBattleStarted() => stats.Search("battle_started");
        public void scanBattleEnded() => stats.Search("battle_ended");

        public void sendReplayError(string replay_ident) => stats.Send("system", "app", "errors", "replays", data: replay_ident);
        // The average is the figure that is counted; the maximum only travels along as text.
        public void sendSFLag(int avg_lag, int max_lag) => stats.Send("realtime", "sf", "connection", "lag", avg_lag, Text(max_lag));

        public void sendHousingBeforeDoRetreat(int housing_space) => stats.Send("system", "app", "battle", "housing_before_retreat", housing_space);
        public void sendHousingAfterDoRetreat(int housing_space) => stats.Send("system", "app", "battle", "housing_after_retreat", housing_space);
        public void sendUnitsBeforeDoRetreat(int units_count) => stats.Send("system", "app", "battle", "units_before_retreat", units_count);
        public void sendUnitsAfterDoRetreat(int units_count) => stats.Send("system", "app", "battle", "units_after_retreat", units_count);

        /// <summary>The social network hears of it too.</summary>
        public void townhall(int level)
        {
            stats.sendOneByFlag(Record("townhall", Text(level), "", "", 0, "", APPSFLYER, COLLECT));
            // The value 0 reaches the network as no value at all, since StatRouter turns it into
            // null.
            stats.sendOneByFlag(Record("townhall", Text(level), "", "", 0, "", FB));
        }

        // GA alone keeps this out of the records collected for the server.
        public void sendZoomLevel(int zoom_level) => stats.Send("system", "app", "zoom", "current", zoom_level, "", GA);
        public void sendPlaylistMasterVolume() => stats.Volume("playlist_master_volume", WzAudioManager.get.musicVolume);
        public void sendGlobalSFXValue() => stats.Volume("global_sfx_value", WzAudioManager.get.soundsVolume);

        /// <param name="data">What was measured, by its name. All of it goes in one request.</param>
        public void sendBenchmark(string replayName, Dictionary<string, int> data, string systemInfoJson) =>
            stats.sendMassByFlag(data.Select(figure => Record("client", "benchmark", replayName, figure.Key, figure.Value, systemInfoJson, IMMEDIATELY)));

        /// <summary>Glints and the like came to the player, or left.</summary>
        public void sendResourceUsage(FlowType flowType, EResourceUsageCurrency game_currency, int amount, string itemType, string itemId)
        {
            if (!Enum.IsDefined(game_currency))
                wzLog.Error(stats, $"Unknown currency: {game_currency}");
            else if (!DisableStats)
                stats.Outside.DesignEvent($"resource:{flowType}:{game_currency}:".ToLowerInvariant() + $"{itemType}:{itemId}", amount);
        }

        /// <param name="progression02">This and the next may be empty.</param>
        public void sendProgression(ProgressionStatus progressionStatus, string progression01, string progression02, string progression03, int? score = null)
        {
            // With "Arena", "3" and "" the path is "Arena:3"; a start without a score is then told
            // as "progression:start:Arena:3" with 0.
            var path = progression03 != "" ? $"{progression01}:{progression02}:{progression03}"
                : progression02 != "" ? $"{progression01}:{progression02}"
                : progression01;
            if (!DisableStats)
                stats.Outside.DesignEvent($"progression:{progressionStatus}:".ToLowerInvariant() + path, score ?? 0);
        }

        void Search(string what)
        {
            var rules = LibProcessor.Instance;
            stats.Send("mm", Text(rules.cc_level()), Text((int)MathUtil.roundToNumberFloor(rules.fame(), FameStep)), what);
        }

        // Tells whether there is sound, as 1 or 0, and not how loud it is.
        void Volume(string name, float volume) => stats.Send("system", "app", "master_audio", name, volume > Mixer.Silence ? 1 : 0, "", COLLECT, GA);
    }
}

/// <summary>
/// Member names of this enum and the two below go into event names in small letters, so renaming
/// one starts a new figure.
/// </summary>
public enum FlowType { Source, Sink }

public enum ProgressionStatus { Start, Complete, Fail }

public enum EResourceUsageCurrency { Spice, Minerals, Uranium, Ore }

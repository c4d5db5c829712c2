/*
 * Polls the battle from Update and turns each change of phase or second into a single sound, with
 * instance fields remembering what was already played; Begin and End need no such memory.
 */
namespace Vorrak;

/// <summary>Lets the phases of a battle be heard: each begins with a sound, and the music grows with them.</summary>
sealed class BattleSounds(VorrakMapView battle)
{
    const string DoubleLayer = "battle_double", OvertimeLayer = "battle_overtime";
    const int Countdown = 10;

    bool isDouble, isOvertime;
    int lastSecond = -1;

    static WzAudioManager Audio => WzAudioManager.get;

    public static void Begin() => Audio.PlaySound2D("phase_start");

    public static void End() => Audio.PlaySound2D("phase_end");

    /// <summary>Every ten ticks.</summary>
    public void Update()
    {
        if (!battle.BattleStarted || battle.BattleFinished)
            return;
        if (!isDouble && battle.AIInst.X2SpeedUpWas)
            isDouble = BeginPhase("phase_double_oil", DoubleLayer);
        if (!isOvertime && battle.RealOvertimeWas())
            isOvertime = BeginPhase("phase_overtime", OvertimeLayer);
        var second = battle.TimeLeft();
        // Several updates can fall into one second: of the readings 11, 10, 10, 9 just the first
        // 10 and the 9 are heard.
        if (second is < 1 or > Countdown || second == lastSecond)
            return;
        lastSecond = second;
        Audio.PlaySound2D(second == 1 ? "phase_countdown_last" : "phase_countdown");
    }

    /// <summary>
    /// The constant true sets the caller's flag, so later updates don't start the phase again.
    /// </summary>
    static bool BeginPhase(string sound, string layer)
    {
        Audio.PlaySound2D(sound);
        Audio.SetMusicLayer(AudioConstants.battle, layer, true);
        return true;
    }
}

namespace Vorrak;

/// <summary>Decides when the next tick is due. Against a server, ticks get a little shorter or longer until both clocks agree.</summary>
sealed class TickPacing(BattleProcessor battle, bool followsServer)
{
    /// <summary>Within how many ticks a difference to the server's clock is made up.</summary>
    public const float TICKS_ADJUSTMENT_PERIOD = 20;

    const float ShortestLength = 0.0000001f;
    const float LongestStretch = 5;
    const float Negligible = 0.005f;

    float lastTickTime;

    float Now => battle.Surroundings.Time();

    /// <summary>Seconds of a tick by the rules.</summary>
    public float FixedLength { get; private set; }

    /// <summary>Seconds of a tick right now.</summary>
    public float DynamicLength { get; private set; }

    public void SetLength(int milliseconds) => FixedLength = DynamicLength = milliseconds / 1000f;

    public void UpdateLength(float expectedServerTick, int currentTick)
    {
        if (!followsServer)
            return;
        // A lead of the whole period or more leaves no ticks to fill it with: as slow as possible then.
        var ticks = expectedServerTick - currentTick + TICKS_ADJUSTMENT_PERIOD;
        var target = ticks <= 0
            ? FixedLength * LongestStretch
            : Math.Clamp(FixedLength * TICKS_ADJUSTMENT_PERIOD / ticks, ShortestLength, FixedLength * LongestStretch);
        DynamicLength = (target + 2 * DynamicLength) / 3;
        if (Math.Abs(DynamicLength - FixedLength) < Negligible)
            DynamicLength = FixedLength;
    }

    /// <summary>A tick has taken its time, whether it ran or had to wait.</summary>
    public void PassTick() => lastTickTime += followsServer ? DynamicLength : FixedLength;

    /// <param name="pause">No tick is due before that many seconds have passed.</param>
    public void Restart(float pause = 0) => lastTickTime = Now + pause;

    /// <summary>From 0 right after a tick to 1 when the next one is due.</summary>
    public float Progress => Math.Clamp((Now - lastTickTime) * 1000 / battle.Context.TickLength, 0, 1);
}

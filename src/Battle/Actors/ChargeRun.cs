namespace Vorrak;

/// <summary>Some units run faster and hit harder after a run without a pause.</summary>
static class ChargeRun
{
    /// <summary>What the multiplier of a charge counts in.</summary>
    public const int SpeedUnit = 1000;

    const int UnitsPerDistance = 10;

    public static void Check(Actor actor)
    {
        ref var data = ref actor.ActorData;
        var properties = actor.Properties;
        if (properties.ChargeSpeedMultiplier == 0 || data.Charge)
            return;
        if (data.NextState.LogicalState.Type() != StateType.Moving)
            data.ChargeRunDistance = 0;
        else if ((data.ChargeRunDistance += properties.Speed) >= properties.ChargeDistance * UnitsPerDistance)
            actor.SetCharge(true);
    }

    public static int GetChargedSpeed(Actor actor) => actor.Properties.Speed * (actor.Properties.ChargeSpeedMultiplier + SpeedUnit) / SpeedUnit;
}

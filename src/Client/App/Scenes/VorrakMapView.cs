namespace Vorrak;

/// <summary>The view of a battle. Here are only the members that tools ask for; nobody opens it yet.</summary>
public sealed class VorrakMapView : MapView
{
    public BattleProcessor BattleProcessorInst { get; set; } = null!;
    public MainRenderer? MainRendererInst { get; set; }

    public AI AIInst => BattleProcessorInst.AIInst;
    public RealtimeBattleManager BattleManager => BattleProcessorInst.BattleManager;

    /// <summary>Everything is over, whatever may still be running down.</summary>
    public bool BattleFinished { get; set; }

    /// <summary>In seconds.</summary>
    public int TimeLeft() => BattleProcessorInst.TimeLeft();

    /// <summary>Both machines have agreed on a tick beyond the battle's usual length.</summary>
    public bool RealOvertimeWas() => BattleProcessorInst.GetApprovedTick() > AIInst.BattleLength;
}

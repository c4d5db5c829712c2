using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows testers the groups that the bot sees on the field, the card that it would play, and where.</summary>
public sealed class AiDebug : Component
{
    const int Cells = MapData.SIZE_X_MINI_CELLS;
    const float ArenasWidth = (float)MapData.SIZE_Y_MINI_CELLS / Cells;

    static readonly string[] Modes = [AiDebugPainter.Ground, AiDebugPainter.BlueGroups, AiDebugPainter.RedGroups, AiDebugPainter.BotsChoice];

    public RawImage Map = null!;
    public WzText Status = null!;

    readonly AiDebugHolder holder = new(Cells);

    /// <summary>Without a running battle it hides.</summary>
    public void Show(VorrakMapView? battle)
    {
        Object.Active = battle is { BattleStarted: true, BattleFinished: false };
        if (!Object.Active)
            return;
        holder.Reset();
        holder.SetSide(battle!.GetOurSide());
        foreach (var mode in Modes)
            battle.GetDebugColors(holder, mode);
        holder.Apply();
        (Map.Texture, Map.Part) = (holder.tex, new(holder.side == ActorSide.b ? 1 - ArenasWidth : 0, 0, ArenasWidth, 1));
        Status.text = holder.status;
    }

    protected override void OnDestroyed() => holder.Dispose();
}

/*
 * Turns one mode per call into marks on the holder's map, and for the bot's choice also into a
 * status text. Each mark replaces the colour and alpha of its cell, so modes painted later cover
 * earlier ones. The holder's side must be set before painting, because it decides which cell a
 * position lands in.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Paints what a battle and its bot see into an <see cref="AiDebugHolder"/>, one subject for each mode.</summary>
static class AiDebugPainter
{
    public const string Ground = "initial", BlueGroups = "GetActorClusters(b)", RedGroups = "GetActorClusters(r)", BotsChoice = "bot(b)";

    const byte Faint = 100, Half = 150, Full = 255;

    static readonly Rgba Grey = new(128, 128, 128, Full), Blue = new(0, 0, 255, Full), Red = new(255, 0, 0, Full);
    static readonly Rgba Cyan = new(0, 255, 255, Full), Magenta = new(255, 0, 255, Full), Green = new(0, 255, 0, Full);

    public static void Paint(AiDebugHolder map, string mode, BattleProcessor battle, Bot? bot)
    {
        // A mode that matches no constant paints nothing and leaves the status as it was.
        if (mode == Ground)
            PaintGround(map);
        else if (mode is BlueGroups or RedGroups)
            foreach (var group in battle.AIInst.GetActorClusters(mode == BlueGroups ? ActorSide.b : ActorSide.r))
                map.Set(group.Center, mode == BlueGroups ? Blue : Red, Faint);
        else if (mode == BotsChoice)
            map.Status(bot == null ? "no bot" : PaintChoice(map, battle, bot));
    }

    static void PaintGround(AiDebugHolder map)
    {
        // These cell indices reach the holder without clamping, so the loops must stay within its
        // size.
        for (var x = 0; x < MapData.SIZE_X_MINI_CELLS; x++)
            for (var y = 0; y < MapData.SIZE_Y_MINI_CELLS; y++)
                if (MapData.Arena.map_by_type[x, y] is CellType.empty or CellType.roadL or CellType.roadR)
                    map.Set(x, y, Grey, Half);
    }

    static string PaintChoice(AiDebugHolder map, BattleProcessor battle, Bot bot)
    {
        var (world, cards) = (battle.AIInst, battle.GetCardManagerBySide(bot.Side));
        if (bot.FindCardWithPoint(cards, world.GetActorClusters(bot.Side), world.GetActorClusters(bot.Side.Opponent())) is not { } choice)
            return "no card ";
        // The order matters where marks share a cell: the point, painted last, stays visible.
        map.Set(choice.OurClusterWithError.Cluster.Center, Cyan, Full);
        map.Set(choice.EnemyClusterWithError.Cluster.Center, Magenta, Full);
        map.Set(choice.Point, Green, Full);
        var (code, color) = (choice.Card.Code, Bot.IsErrorAcceptable(choice, cards) ? "#G" : "#R");
        // The casts cut off decimals, so an error of 0.257 reads 25%.
        return $"{L10N.GetCardName($"{code}", null)} ({code}) : {color}{(int)(choice.Error * 100)}%##  ({(int)(Bot.MinError(cards) * 100)}%)\n{choice}";
    }
}

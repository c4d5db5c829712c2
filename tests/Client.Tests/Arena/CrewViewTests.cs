using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What only one kind of crew or building shows.</summary>
public sealed class CrewViewTests : EngineTest
{
    const int Porter = 50001, Puffin = 50006;

    readonly ShownBattle battle;

    public CrewViewTests()
    {
        Services.StartWithContent();
        battle = ShownBattle.Alone();
    }

    [Fact]
    public void Dbg()
    {
        var puffin = battle.Put(50030, ActorSide.b, 10, 9);
        battle.Put(51010, ActorSide.r, 13, 9);
        var text = new List<string>();
        for (var i = 0; i < 300; i++)
        {
            battle.Frame();
            if (battle.Renderer.GetArenaViewControllerBaseByActor(puffin) is MorosSphereViewController view)
                text.Add($"{battle.World.CurrentTick} {view.Fire.Count} {view.Fire.Object.ActiveInTree} {view.Fire.Object.LocalScale} {view.Fire.Object.WorldScale} {view.Fire.Object.Position} {view.Record?.LastState} {view.ShotPlayer.IsPlaying}");
        }
        File.WriteAllLines("/tmp/crew/dbg.txt", text.Distinct());
    }
}

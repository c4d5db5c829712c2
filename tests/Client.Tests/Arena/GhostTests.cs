/*
 * Tests the previews of cards that a player holds or has just played, and the energy kept back for
 * them. A GhostManager of its own is joined to the blue side's card manager in a battle that has
 * run to tick 400. Preview asks for a ghost and gives it frames to appear; OnTickUpdate is then
 * called by hand with chosen ticks, so its lifetime can be measured without running the battle.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class GhostTests : EngineTest
{
    const int Deckhands = 150009;
    const int Cost = 3;

    /// <summary>
    /// In thousandths of a metre, as the rules count; Put wants metres and gets 10 and 5.
    /// </summary>
    static readonly Int2 Place = new(10000, 5000);

    readonly ShownBattle battle;
    readonly GhostManager ghosts = new();

    public GhostTests()
    {
        Services.Start();
        battle = new ShownBattle(7);
        battle.RunTo(400);
        ghosts.SetCardManager(Cards);
    }

    CardDeployManager Cards => battle.Processor.BlueCardManager;

    void Preview(bool played = false, int energy = Cost)
    {
        ghosts.Preview(Deckhands, 1, Place, battle.World, battle.World.CurrentTick, ActorSide.b, played, energy, 0, false);
        Frames(3);
    }

    /// <summary>
    /// A group may not have its array yet, and single places in it may still be empty.
    /// </summary>
    SceneObject?[] Shown => ghosts.Groups.SelectMany(group => group.GhostViewArray ?? []).ToArray();

    [Fact]
    public void A_preview_shows_all_bodies_and_changes_nothing_in_the_battle()
    {
        var before = battle.Processor.Hash();
        Preview();
        // Asking twice for the same card at the same place must not double it: three bodies, not
        // six.
        Preview();
        ghosts.OnTickUpdate(battle.World.CurrentTick);
        Assert.Equal(3, Shown.Length);
        Assert.All(Shown, one => Assert.True(one!.ActiveInTree));
        Assert.Equal(before, battle.Processor.Hash());
    }

    [Theory]
    [InlineData(152001, 1.5f, 0)]
    [InlineData(152009, 2.5f, 0)]
    [InlineData(152010, 3.5f, 0)]
    [InlineData(152011, 1.6f, 9)]
    public void A_stunt_shows_the_ground_that_it_will_strike(int card, float radius, float length)
    {
        // Asks again and again until the one view is there, since its place may be empty at first.
        Until(() =>
        {
            ghosts.Preview(card, 1, Place, battle.World, battle.World.CurrentTick, ActorSide.b, energyReserved: false, Cost, 0, JoystickPreview: false);
            return Shown is [not null];
        });
        var outline = Shown[0]!.GetBelow<GroundCircle>()!;
        Assert.Equal(radius, outline.Radius, 0.001f);
        Assert.Equal(length, outline.Length, 0.001f);
    }

    [Fact]
    public void Whoever_comes_into_a_held_stunts_reach_lights_up()
    {
        var walker = battle.Put(50001, ActorSide.r, Place.x / 1000f, Place.y / 1000f);
        Until(() =>
        {
            ghosts.Preview(152001, 1, Place, battle.World, battle.World.CurrentTick, ActorSide.b, energyReserved: false, Cost, 0, JoystickPreview: false);
            battle.Frame();
            // The enemy stands right at the aimed point. His view gets a highlight controller only
            // when the preview reaches him, and Until waits for that.
            return battle.Renderer.GetArenaViewControllerBaseByActor(walker) is IArenaDamageHighlightUser
            { DamageAndBuffHighlightControllerInstance: not null };
        });
    }

    [Fact]
    public void It_goes_when_nobody_asks_for_it_and_gives_back_what_was_kept()
    {
        Preview(played: true);
        // The price is taken here by hand, and the energy is read afterwards, so giving it back
        // must show as energy + 3.
        Cards.ReserveEnergy(Cost);
        var tick = battle.World.CurrentTick;
        var energy = Cards.EnergyMgr.EffectiveEnergy;
        // Kept now, because the group and its array can no longer be asked once the ghost is gone.
        var shown = Shown;
        ghosts.OnTickUpdate(tick + 79);
        Assert.True(ghosts.GhostExists(Deckhands, 0));
        // A ghost lives 80 ticks after it was last asked for: at 79 it is there, at 80 it is not.
        ghosts.OnTickUpdate(tick + 80);
        Assert.False(ghosts.GhostExists(Deckhands, 0));
        Assert.All(shown, one => Assert.False(one!.ActiveInTree));
        Assert.Equal(energy + Cost, Cards.EnergyMgr.EffectiveEnergy);
    }

    [Fact]
    public void A_command_from_before_the_player_came_back_keeps_its_price_till_it_comes()
    {
        var (tick, energy) = (battle.World.CurrentTick, Cards.EnergyMgr.EffectiveEnergy);
        ghosts.Await(Deckhands, 0, Cost, tick + 9);
        // The same command announced twice costs 3 once, not 6. The price is held through tick + 9
        // and is free again at tick + 10.
        ghosts.Await(Deckhands, 0, Cost, tick + 9);
        ghosts.OnTickUpdate(tick + 9);
        Assert.Equal(energy - Cost, Cards.EnergyMgr.EffectiveEnergy);
        ghosts.OnTickUpdate(tick + 10);
        Assert.Equal(energy, Cards.EnergyMgr.EffectiveEnergy);
    }

    [Fact]
    public void A_card_that_is_held_keeps_its_preview_but_not_for_ever()
    {
        Preview();
        var (tick, hash) = (battle.World.CurrentTick, ghosts.Groups[0].Hash);
        for (var i = 0; i < 100; i++)
        {
            ghosts.OnTickUpdate(tick + i);
            // Each call starts the 80 ticks anew. The last one comes at tick + 99, so the end is
            // at tick + 179.
            ghosts.ProlongItem(hash);
        }
        Assert.True(ghosts.GhostExists(Deckhands, 0));
        ghosts.OnTickUpdate(tick + 99 + 80);
        Assert.False(ghosts.GhostExists(Deckhands, 0));
    }

    [Fact]
    public void Only_the_command_of_that_price_ends_it()
    {
        Preview();
        // The price is part of the hash: one made with 4 finds nothing, one made with 3 finds the
        // preview and removes it.
        ghosts.ReleaseAndRemovePreview(GhostManager.GetHashCodeFromParams(Deckhands, ActorSide.b, Cost + 1));
        Assert.Single(ghosts.Groups);
        ghosts.ReleaseAndRemovePreview(GhostManager.GetHashCodeFromParams(Deckhands, ActorSide.b, Cost));
        Assert.Empty(ghosts.Groups);
    }
}

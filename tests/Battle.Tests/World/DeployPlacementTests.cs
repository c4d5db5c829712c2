/*
 * Checks where actors land when they are put on the field, using the world's own placement code.
 * Place asks for corrected positions that avoid buildings and keeps just the coordinates, so most
 * tests compare plain points. The later tests change the field between two calls, by destroying a
 * tower or a hut, to show that the allowed ground is worked out anew. The last one goes through a
 * card whose script supplies the positions.
 */
using System.Numerics;
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class DeployPlacementTests
{
    readonly Battlefield field = new([("walker", "CollisionRadius = 500"), ("hut", "IsUnit = false, IsBuilding = true, Size = 2, Speed = 0, Damage = 0")]);

    Int2[] Place(int count, ActorSide side, Int2 position, int startAngle = 0) =>
        [.. field.World.GetDeployPositions(field.Context.GetActorConfig(field.Code("walker"), 1)!, count, startAngle, side, position,
            fixPosition: true, canPlaceOnBuildings: false, out _).Select(d => d.Position)];

    [Theory]
    [InlineData(-120, 1000, -866, -500)]
    [InlineData(200, 1000, -342, -939)]
    [InlineData(15, 1000, 259, 966)]
    [InlineData(450, 100, 100, 0)]
    public void Degrees_turn_whole_numbers(int angle, int value, int sine, int cosine) =>
        Assert.Equal((sine, cosine), (AI.MultiplyBySine(angle, value), AI.MultiplyByCosine(angle, value)));

    [Fact]
    public void One_stands_where_it_was_put_and_several_in_a_ring_that_red_turns_round()
    {
        Assert.Equal([new(10345, 9789)], Place(1, b, new(10345, 9789)));
        // Blue's first walker gets the larger y and red's the smaller, because red's ring is
        // turned by half a circle.
        Assert.Equal([new(10000, 9502), new(10000, 8498)], Place(2, b, new(10000, 9000)));
        Assert.Equal([new(22000, 8498), new(22000, 9502)], Place(2, r, new(22000, 9000)));
        Assert.Equal(new(10579, 9000), Place(3, b, new(10000, 9000))[0]);
    }

    [Fact]
    public void A_crowd_stands_in_rings_of_three()
    {
        var places = Place(10, b, new(10000, 9000));
        // These are the first places of four successive rings. They lie about 579, 1155, 1734 and
        // 2001 from the centre, and each ring starts 45 degrees further round.
        Assert.Equal([new(10579, 9000), new(10817, 9817), new(10000, 10734), new(8585, 10415)], new[] { 0, 3, 6, 9 }.Select(i => places[i]));
    }

    [Fact]
    public void The_enemys_half_opens_where_its_light_is_out()
    {
        var left = field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 3500);
        field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 14500);
        var wanted = new Int2(18500, 3500);
        // While both red towers stand, a wish for x 18500 is pulled back to 14500, on blue's own
        // half.
        Assert.Equal(14500, Place(1, b, wanted)[0].x);

        left.ReceiveDamage(1000, left);

        Assert.Equal(wanted, Place(1, b, wanted)[0]);
        // Only the lane of the fallen tower has opened; the other still ends at 14500.
        Assert.Equal(14500, Place(1, b, new(18500, 14500))[0].x);
    }

    [Theory]
    [InlineData(b, 9500, 5500)]
    [InlineData(r, 22500, 12500)]
    public void Nothing_is_put_into_a_building(ActorSide side, int x, int y)
    {
        // The hut belongs to the side that places, so this covers a player's own building too.
        var hut = field.Add("hut", side, side == b ? 10000 : 22000, side == b ? 6000 : 12000);
        Assert.NotEqual(new(x, y), Place(1, side, new(x, y))[0]);

        hut.ReceiveDamage(100, hut);

        Assert.Equal(new(x, y), Place(1, side, new(x, y))[0]);
    }

    [Fact]
    public void A_cards_script_may_place_its_actors()
    {
        var scripted = new Battlefield("""
            function line(level, position, side)
                local all = {}
                for i = 1, 12 do all[i] = { x = position.x + i, y = position.y, code = walker, level = level, tick_offset = i } end
                return all
            end
            """, ("walker", ""));
        var cards = new CardTable(new() { ["7"] = new JsonMap { ["DeployFunc"] = "line" } }, []);

        var placed = scripted.World.GetDeployPositionsFromHit(cards.GetCardItem(7, 3)!, b, new Vector3(10.2f, 0, 9.4f), out var centre);

        Assert.Equal(new(10200, 9400), centre);
        // The script's entries come back ordered by their keys as text, so 10, 11 and 12 precede
        // 2. Sorting them as numbers would change the order in which actors arrive.
        Assert.Equal([1, 10, 11, 12, 2], placed.Take(5).Select(d => d.TickOffset));
        Assert.Equal(new(new(10201, 9400), scripted.Code("walker"), 3, 1), placed[0]);
    }
}

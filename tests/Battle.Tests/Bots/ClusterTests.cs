/*
 * Checks how actors are gathered into groups and how the smallest circle around points is found.
 * Group puts blue actors of one kind on the field and returns their clusters without letting a
 * tick pass.
 */
namespace Vorrak.Tests;

public class ClusterTests
{
    readonly Battlefield field = new("", ("round", "CollisionRadius = 150, Hitpoints = 100, Damage = 10, BulletCode = 0"));

    List<ActorCluster> Group(params (int X, int Y)[] places)
    {
        foreach (var (x, y) in places)
            field.Add("round", ActorSide.b, x, y);
        return field.World.GetActorClusters(ActorSide.b);
    }

    [Fact]
    public void One_alone_is_a_group_without_extent()
    {
        // Sums are scaled by a ten-thousandth: 100 hit points give 0.01 and 10 damage gives 0.001.
        var group = Assert.Single(Group((5000, 5000)));
        Assert.Equal((0.05f, 0.01f, 0.001f, 0f, 0f), (group.Size, group.SumHp, group.SumDmg, group.Radius, group.Density));
        Assert.Equal(new Int2(5000, 5000), group.Center);
        Assert.Empty(field.World.GetActorClusters(ActorSide.r));
    }

    [Fact]
    public void Neighbours_of_neighbours_belong_together()
    {
        // The gap between two circles decides: 1700 is near enough.
        var groups = Group((5000, 5000), (9000, 5000), (7000, 5000), (11001, 5000));
        // The first two are 4000 apart and joined only by the third between them. The last is 2001
        // from its neighbour, a gap of 1701 after two radii of 150, and stays alone. The group's
        // radius of 2000 reaches to the centres, not to the edges.
        Assert.Equal([3, 1], groups.Select(g => g.Actors.Count));
        Assert.Equal([1, 2, 3], groups[0].Actors.Select(a => a.ActorIndex));
        Assert.Equal((new Int2(7000, 5000), 2000f), (groups[0].Center, groups[0].Radius));
    }

    [Theory]
    [InlineData(new[] { 0, 0, 1000, 0 }, 500, 0, 500)]
    [InlineData(new[] { 0, 0, 4000, 0, 2000, 3464 }, 2000, 1155, 2309.6)] // nearly equal sides: the circle through all three
    [InlineData(new[] { 0, 0, 2000, 0, 2000, 2000, 0, 2000, 1000, 900, 700, 1000 }, 1000, 1000, 1414.2)] // who stands inside changes nothing
    [InlineData(new[] { 0, 0, 1000, 0, 2000, 0 }, 1000, 0, 1000)] // on one line
    [InlineData(new[] { 7, 7, 7, 7 }, 7, 7, 0)]
    public void The_smallest_circle_holds_all(int[] coordinates, int x, int y, double radius)
    {
        // The centre is in whole numbers and the radius is compared within 0.5. For the triangle,
        // (2000, 1155) lies 2309.6 from the corner at 0, 0.
        BoundingCircle.FindMinimalBoundingCircle([.. coordinates.Chunk(2).Select(c => new Int2(c[0], c[1]))], out var center, out var found);
        Assert.Equal(new Int2(x, y), center);
        Assert.Equal(radius, found, 0.5);
    }
}

/*
 * Loads each model of a folder and holds its triangle count at battle density between 1 and a
 * limit, which is never above its count at normal density.
 */
namespace Vantorel.Engine.Tests;

/// <summary>The models as the build has made them.</summary>
public class ModelTests
{
    [Theory]
    [InlineData("crew", 850)]
    [InlineData("buildings", 500)]
    public void A_battle_can_afford_everybody(string folder, int most)
    {
        // These two have limits of their own instead of the folder's.
        var lights = new Dictionary<string, int> { ["watchlight"] = 850, ["beacon"] = 1370 };
        Assert.All(Model.NamesIn(folder), name =>
            Assert.InRange(Triangles(name, ModelDensity.Battle), 1, Math.Min(lights.GetValueOrDefault(name, most), Triangles(name, ModelDensity.Normal))));

        static int Triangles(string name, ModelDensity density) => Model.Load(name, density).Mesh(ModelSide.Blue, 3).Corners.Count() / 3;
    }
}

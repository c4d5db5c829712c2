using System.Numerics;

namespace Vantorel;

/// <summary>How places, turns and points are written in a model's text: metres and degrees, +x ahead, +y up, +z to the left.</summary>
static class ModelText
{
    const float Degree = MathF.PI / 180;

    static readonly string[] CopyKinds = ["mirror", "ring", "row", "along", "scatter"];

    /// <summary>Three numbers, or one that stands for all three.</summary>
    public static Vector3 Vector(ContentElement e, string name, Vector3 otherwise) => e.Numbers(name, otherwise.X, otherwise.Y, otherwise.Z) switch
    {
        [var all] => new Vector3(all),
        [var x, var y, var z] => new Vector3(x, y, z),
        _ => throw e.Fault($"{name} takes three numbers"),
    };

    /// <summary>Pairs of numbers, at least three.</summary>
    public static List<Vector2> Points(ContentElement e)
    {
        var numbers = Numbers(e, 2, 3);
        return [.. Enumerable.Range(0, numbers.Length / 2).Select(i => new Vector2(numbers[i * 2], numbers[i * 2 + 1]))];
    }

    /// <summary>Points in space, at least two.</summary>
    public static List<Vector3> Path(ContentElement e)
    {
        var numbers = Numbers(e, 3, 2);
        return [.. Enumerable.Range(0, numbers.Length / 3).Select(i => new Vector3(numbers[i * 3], numbers[i * 3 + 1], numbers[i * 3 + 2]))];
    }

    /// <summary>What <c>at</c>, <c>rot</c> and <c>scale</c> say. Turns go by x, then z, then y.</summary>
    public static Matrix4x4 Place(ContentElement e)
    {
        var turn = Vector(e, "rot", Vector3.Zero) * Degree;
        return Matrix4x4.CreateScale(Vector(e, "scale", Vector3.One))
            * Matrix4x4.CreateRotationX(turn.X) * Matrix4x4.CreateRotationZ(turn.Z) * Matrix4x4.CreateRotationY(turn.Y)
            * Matrix4x4.CreateTranslation(Vector(e, "at", Vector3.Zero));
    }

    /// <summary>Where an element and its copies go, each with what it adds to the names of bones. Copies that vary do so about their own place.</summary>
    public static IEnumerable<(Matrix4x4 Place, string Suffix)> Copies(ContentElement e, Random chance)
    {
        var own = Place(e);
        var asked = CopyKinds.Where(kind => e.Text(kind) != null).ToArray();
        if (asked.Length > 1)
            throw e.Fault($"{string.Join(" and ", asked)} do not go together; put one on a group around it");
        if (asked is ["mirror"])
            return e.Text("mirror") == "z"
                ? [(own, ".l"), (own * Matrix4x4.CreateScale(1, 1, -1), ".r")]
                : throw e.Fault("a thing is mirrored by mirror=\"z\"");
        var places = asked switch
        {
            ["ring"] => Ring(e.Whole("ring", 1)),
            ["row"] => Row(e, e.Numbers("row")),
            ["along"] => new ModelBorder(e).Places(),
            ["scatter"] => new ModelScatter(e, chance).Places(),
            _ => [Matrix4x4.Identity],
        };
        var variation = new ModelVariation(e, chance);
        return places.Select(place => (variation.Next() * own * place, ""));
    }

    static IEnumerable<Matrix4x4> Ring(int count) => Enumerable.Range(0, count).Select(i => Matrix4x4.CreateRotationY(2 * MathF.PI * i / count));

    static IEnumerable<Matrix4x4> Row(ContentElement e, float[] row) => row.Length == 4
        ? Enumerable.Range(0, (int)row[0]).Select(i => Matrix4x4.CreateTranslation(new Vector3(row[1], row[2], row[3]) * i))
        : throw e.Fault("row takes four numbers: how many, and the step from one to the next");

    static float[] Numbers(ContentElement e, int each, int least)
    {
        e.Needed("pts");
        var numbers = e.Numbers("pts");
        return numbers.Length % each == 0 && numbers.Length >= each * least ? numbers
            : throw e.Fault($"pts takes points of {each} numbers, at least {least} of them; here are {numbers.Length} numbers");
    }
}

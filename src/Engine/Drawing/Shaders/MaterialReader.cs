namespace Vantorel.Engine;

/// <summary>
/// Reads a material: <c>&lt;material name="…" shader="Unit" keywords="GHOST" _Color="#48a2ff"/&gt;</c>. With a queue it is drawn when that says,
/// not when its shader does.
/// </summary>
static class MaterialReader
{
    public static Material Read(ContentElement text)
    {
        var shader = text.Needed("shader");
        var material = new Material(Shaders.Find(shader) ?? throw text.Fault($"there is no shader \"{shader}\"")) { Name = text.Text("name") ?? "" };
        foreach (var keyword in (text.Text("keywords") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            material.Keyword(keyword, on: true);
        if (text.Text("queue") is { } queue)
            material.Queue = Enum.TryParse<DrawQueue>(queue, out var known) ? known : throw text.Fault($"there is no queue \"{queue}\"");
        foreach (var (property, value) in text.Rest())
            if (material.Assign(property, value) is { } problem)
                throw text.Fault(problem);
        return material;
    }
}

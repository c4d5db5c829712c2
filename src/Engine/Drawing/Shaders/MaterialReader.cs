namespace Vantorel.Engine;

/// <summary>Reads a material: <c>&lt;material name="…" shader="Unit" keywords="GHOST" _Color="#48a2ff"/&gt;</c>.</summary>
static class MaterialReader
{
    public static Material Read(ContentElement text)
    {
        var shader = text.Needed("shader");
        var material = new Material(Shaders.Find(shader) ?? throw text.Fault($"there is no shader \"{shader}\"")) { Name = text.Text("name") ?? "" };
        foreach (var keyword in (text.Text("keywords") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            material.Keyword(keyword, on: true);
        foreach (var (property, value) in text.Rest())
            if (material.Assign(property, value) is { } problem)
                throw text.Fault(problem);
        return material;
    }
}

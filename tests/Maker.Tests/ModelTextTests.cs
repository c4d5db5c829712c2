/*
 * Compiles small model texts and checks the mistakes they are refused for, the bones and tiers
 * they give, and the recipe that tells what a model depends on. Each test hands only the inside of
 * a model element to Read, which wraps it in a library with a few fixed parts. Compile goes on
 * from there to a finished Model. The line numbers expected in the refusals depend on how Read
 * lays out that library.
 */
using System.Xml.Linq;

namespace Vantorel.Tests;

/// <summary>What a model's text can say, and how it is refused when it is wrong.</summary>
public class ModelTextTests
{
    [Theory]
    [InlineData(1, "<bax size=\"1\"/>", "<bax> means nothing in a model")]
    [InlineData(1, "<box size=\"1 2\"/>", "size takes three numbers")]
    [InlineData(1, "<box sise=\"1\"/>", "<box> has no attribute \"sise\"")]
    [InlineData(1, "<box r=\"one\"/>", "<box> has no attribute \"r\"")]
    [InlineData(1, "<ball r=\"one\"/>", "r=\"one\"")]
    [InlineData(1, "<box col=\"teem\"/>", "there is no colour \"teem\"; \"team\" is near")]
    [InlineData(1, "<extrude pts=\"0 0 1 0 1\"/>", "pts takes points of 2 numbers")]
    [InlineData(1, "<tube/>", "<tube> needs the attribute \"pts\"")]
    [InlineData(2, "<g>\n<use part=\"lag\"/></g>", "there is no part \"lag\"; \"leg\" is near")]
    [InlineData(1, "<g ring=\"2\" mirror=\"z\"/>", "do not go together")]
    [InlineData(5, "<use part=\"loop\"/>", "part \"loop\" contains itself")]
    [InlineData(1, "<g ring=\"12\"><g bone=\"leg\"/></g>", "at most 12 bones")]
    public void Mistakes_are_refused_with_their_place(int line, string text, string problem)
    {
        var refused = Assert.Throws<ContentException>(() => Compile(text));
        Assert.Equal(("crew.xml", line), (refused.File, refused.Line));
        Assert.Contains(problem, refused.Message);
    }

    [Fact]
    public void Groups_mirror_turn_and_name_their_bones()
    {
        var model = Compile("""
            <g bone="body" at="0 1 0"><g mirror="z"><g bone="leg" at=".5 0 1"><box/></g></g></g>
            <g ring="3" rot="0 30 0"><box at="2 0 0"/></g>
            """);
        Assert.Equal(["root", "body", "leg.l", "leg.r"], model.Bones.Select(b => b.Name));
        // Text looks towards +x with +z to the left, objects look towards +z.
        Assert.Equal((-1, 1, 0.5f), (model.Bones[2].Joint.X, model.Bones[2].Joint.Y, model.Bones[2].Joint.Z));
        // The leg stands at (0.5, 1, 1) in the text once its body's height is added, which gives
        // (-1, 1, 0.5) for the object. Its mirror image has z -1 and so x 1.
        Assert.Equal(1, model.Bones[3].Joint.X);
        Assert.Equal(1, model.Bones[3].Parent);
    }

    [Fact]
    public void Tiers_change_what_stands_there_and_the_file_brings_it_back()
    {
        var model = Compile("""<box/><box from="3" at="0 2 0"/><box to="1" at="0 4 0"/>""");
        var back = ModelFile.Read("m", ModelFile.Write(model));
        // Shape 0 is tier 1. Counted in boxes, tier 1 has the plain one and the one up to 1, tier
        // 2 the plain one alone, tiers 3 and 4 the plain one and the one from 3.
        Assert.Equal([2, 1, 2, 2], back.Shapes.Select(s => s.Triangles.Length / model.Shapes[1].Triangles.Length));
        Assert.Equal(model.Shapes[3].Points, back.Shapes[3].Points);
    }

    /// <summary>Otherwise an old model would stay when they change.</summary>
    [Fact]
    public void A_recipe_holds_the_parts_of_its_parts_and_no_others()
    {
        // The text names only boot; sole is reached through boot's own content.
        var recipe = Read("""<g><use part="boot"/></g>""").Recipe("m");
        Assert.Contains("name=\"boot\"", recipe);
        Assert.Contains("name=\"sole\"", recipe);
        Assert.DoesNotContain("name=\"leg\"", recipe);
    }

    static Model Compile(string text) => ModelCompiler.Compile(Read(text), "m", ModelDensity.Normal);

    /// <summary>
    /// Builds a library whose model is called m, the name that Compile and the recipe test ask for.
    /// </summary>
    static ModelLibrary Read(string text)
    {
        // The model's own text is the first line and what follows it.
        const string Parts = """
            <part name="loop"><use part="loop"/></part><part name="leg"/><part name="boot"><g><use part="sole"/></g></part><part name="sole"><box/></part>
            """;
        var file = XDocument.Parse($"<models><model name=\"m\">{text}</model>\n\n\n\n{Parts}</models>", LoadOptions.SetLineInfo);
        return ModelLibrary.Read(new ContentElement("crew.xml", file.Root!));
    }
}

/*
 * Checks how content files in XML become templates and how mistakes in them are reported. Library
 * parses a text together with the kinds in Kinds, Find makes the template of a code ready, and
 * Copy makes a new object from its Original. The tests look at the fields and children of such
 * copies, often written out as one line by Describe. The classes at the end are the components,
 * events and values that the content names, so renaming a member there breaks the texts here.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Vantorel.Engine.Tests;

/// <summary>What content files can say, and how they are refused when they are wrong.</summary>
[Collection("engine")]
public sealed class TemplateTests : IDisposable
{
    /// <summary>
    /// A value after "$" comes from the attribute of that name, with the text behind the bar as
    /// default. "Mark" is made if marked is given, and children of a frame land in place of its
    /// slot. The block is five lines long, which the line numbers of errors below rely on.
    /// </summary>
    const string Kinds = """
        <kinds>
          <kind name="part"><TestPart Text="$text|plain" Clicked="$click"/><object name="Mark" if="$marked"/></kind>
          <kind name="frame"><part name="Edge"/><object name="Inside"><slot/></object></kind>
          <style name="loud" text="LOUD"/>
        </kinds>
        """;

    public void Dispose() => MainLoop.Reset();

    [Fact]
    public void A_template_fills_fields_of_every_sort()
    {
        var copy = Copy("""
            <template name="unit" layer="Top">
              <TestUnit Speed="1.5" Mode="second-mode" Target="#Gun" Own="." Parts="#Gun #Foot" secret="7" Place="1 2 3">
                <Groups Name="a" Members="#Foot"/><Groups Name="b"/>
              </TestUnit>
              <object name="Body" at="0 1 0" turn="0 90 0"><part name="Gun" text="bang"/></object>
              <part name="Foot" tag="Level"/>
            </template>
            """, "unit");

        var unit = copy.Get<TestUnit>()!;
        Assert.Equal((1.5f, TestMode.SecondMode, 7, new Vector3(1, 2, 3)), (unit.Speed, unit.Mode, unit.Secret, unit.Place));
        Assert.Equal(copy.Child("Body/Gun"), unit.Target);
        Assert.Equal("bang", unit.Parts[0].Text);
        Assert.Equal(["a", "b"], unit.Groups.Select(g => g.Name));
        Assert.Equal(copy.Child("Foot"), unit.Groups[0].Members.Single());
        // The layer given to the root reaches down to the gun, and the copy comes switched off.
        // That is why other tests have to search it with inactiveToo.
        Assert.Equal(("unit(Clone)", "unit", Scene.Layer("Top"), false), (copy.Name, copy.TemplateCode, copy.Child("Body/Gun")!.Layer, copy.Active));
        // AfterLoad has run once for this copy.
        Assert.Equal(1, unit.Loads);
    }

    [Fact]
    public void What_is_made_ready_over_several_frames_can_be_had_at_any_time()
    {
        var library = Library("""
            <template name="unit"><TestUnit Own="." Target="gun"/></template><template name="gun"><part name="Barrel"/></template>
            <template name="snake"><TestUnit Own="." Target="tail"/></template><template name="tail"><TestUnit Own="." Target="snake"/></template>
            """);
        MainLoop.Frame(0.1);
        // With no share of the frame's time, Prepare cannot finish at once, so the routine is
        // still running when Find is called.
        Clock.AwaitedShare = 0;
        var steps = Routines.Start(library.Prepare("unit", isAwaited: true));
        Assert.True(steps.Running);
        // Find has to finish what Prepare has begun. The routine must later keep this template and
        // not put a second one in its place.
        var unit = library.Find("unit");
        while (steps.Running)
            MainLoop.Frame(0.1);
        Assert.Same(unit, library.Find("unit"));

        Exception? failure = null;
        steps = new Routine(library.Prepare("snake", isAwaited: false));
        // Subscribed before the start, because Start already runs the first step and the failure
        // could come in it.
        steps.Ended += e => failure = e;
        Routines.Start(steps);
        while (steps.Running)
            MainLoop.Frame(0.1);
        Assert.Contains("holds a reference to itself", failure!.Message);
    }

    [Fact]
    public void Copies_share_nothing_that_they_could_change()
    {
        var library = Library("""<template name="unit"><TestUnit Own="." Parts="#P"><Groups Name="a"/></TestUnit><part name="P" click="Hear"/></template>""");
        var (one, two) = (library.Find("unit")!.Original.Copy(), library.Find("unit")!.Original.Copy());
        one.Get<TestUnit>()!.Groups.Clear();
        Assert.Single(two.Get<TestUnit>()!.Groups);
        // The click was bound to Hear in the original. In a copy it must lead to the TestUnit of
        // that copy, so the other hears nothing.
        two.GetBelow<TestPart>(inactiveToo: true)!.Clicked.Raise(two.GetBelow<TestPart>(inactiveToo: true)!);
        Assert.Equal((0, 1), (one.Get<TestUnit>()!.Heard, two.Get<TestUnit>()!.Heard));
    }

    [Fact]
    public void A_kind_has_all_of_the_one_that_it_is_made_from()
    {
        // "Edge" exists in "frame" already, so the part of the same name changes it and adds no
        // second one. The slot is inherited too and takes in "Picture".
        var copy = Copy("""
            <kinds><kind name="loud-frame" from="frame"><TestPart Text="$text"/><part name="Edge" text="loud edge"/></kind></kinds>
            <template name="t"><loud-frame name="Frame" text="HEY"><part name="Picture"/></loud-frame></template>
            """, "t");
        Assert.Equal(("HEY", "loud edge"), (copy.Child("Frame")!.Get<TestPart>()!.Text, copy.Child("Frame/Edge")!.Get<TestPart>()!.Text));
        Assert.NotNull(copy.Child("Frame/Inside/Picture"));
    }

    [Fact]
    public void A_copy_from_the_scene_has_authored_values_the_present_place_and_the_old_neighbours()
    {
        var form = Copy("""
            <template name="form"><TestUnit Own="."/><object name="List"><part name="Row" text="old" click="Hear"/></object></template>
            """, "form");
        var row = form.Child("List/Row")!;
        row.Get<TestPart>()!.Text = "new";
        row.LocalPosition = new Vector3(0, 5, 0);

        // The text goes back to what the file says, while the place is the present one. The row
        // has no TestUnit of its own, so its click must still reach the one in the form.
        var copy = row.Copy(form);
        Assert.Equal(("old", 5, "Row(Clone)", form), (copy.Get<TestPart>()!.Text, copy.LocalPosition.Y, copy.Name, copy.Parent));
        copy.Get<TestPart>()!.Clicked.Raise(copy.Get<TestPart>()!);
        Assert.Equal(1, form.Get<TestUnit>()!.Heard);
    }

    [Fact]
    public void Bound_methods_are_called_before_handlers_and_take_what_they_want()
    {
        // Calls are separated by semicolons. The first is looked for on the objects above, the
        // second names its object and brings its argument, and the third is handed the part that
        // was clicked.
        var copy = Copy("""<template name="t"><TestUnit Own="."/><part name="P" click="Hear; #t.HearNumber(3); HearPart"/></template>""", "t");
        var (unit, part) = (copy.Get<TestUnit>()!, copy.GetBelow<TestPart>(inactiveToo: true)!);
        part.Clicked.Add(_ => unit.Log.Add("code"));
        part.Clicked.Raise(part);
        Assert.Equal(["heard", "3", "P", "code"], unit.Log);
    }

    [Fact]
    public void What_is_not_given_leads_to_the_object_of_its_own_name()
    {
        var unit = Copy("""
            <template name="t"><TestUnit/>
              <object name="Body"><object name="Own"/><object name="Parts"><part name="A"/><object/><part name="B"/></object></object>
              <object name="Target"><object name="Target"/></object>
            </template>
            """, "t").Get<TestUnit>()!;
        // Own is found at a depth of two. Of the two objects called "Target" the outer one is
        // taken, as its parent is the root.
        Assert.Equal(("Own", "t(Clone)"), (unit.Own.Name, unit.Target!.Parent!.Name));
        // An array takes the fitting children of the object with its name and passes over the one
        // without a TestPart.
        Assert.Equal(["A", "B"], unit.Parts.Select(part => part.Name));
    }

    [Fact]
    public void Events_are_called_by_name_as_methods_are()
    {
        var copy = Copy("""<template name="t"><TestUnit Own="."/><part name="P" click="Told; ToldNumber(3); ToldNumber"/></template>""", "t");
        copy.GetBelow<TestPart>(inactiveToo: true)!.Clicked.Raise(copy.GetBelow<TestPart>(inactiveToo: true)!);
        // Without an argument, ToldNumber is handed null and logs a bare "told".
        Assert.Equal(["told", "told 3", "told"], copy.Get<TestUnit>()!.Log);
    }

    [Fact]
    public void A_template_can_be_written_as_one_of_a_kind_that_completes_its_component()
    {
        var copy = Copy("""
            <kinds><kind name="form" from="frame"><TestBase Speed="3" Mode="second-mode"/></kind></kinds>
            <form name="first"><TestUnit Own="." Speed="4"/><part name="Gun" text="bang"/></form>
            <template name="t" from="first"><part name="Gun" text="boom"/></template>
            """, "t");
        Assert.Equal("Edge[plain] Inside(Gun[boom])", string.Join(' ', copy.Children.Select(Describe)));
        // TestBase is abstract and cannot exist by itself. TestUnit derives from it and fills its
        // place: Speed is overridden with 4, and Mode stays as the kind has it.
        Assert.Equal((4, TestMode.SecondMode), (copy.Get<TestUnit>()!.Speed, copy.Get<TestUnit>()!.Mode));
    }

    [Fact]
    public void A_template_can_be_made_from_others()
    {
        const string Base = """<template name="base"><object name="Body"><part name="Gun" text="bang"/><part name="Foot"/></object></template>""";
        // A name that exists already is changed in place, while new="true" adds and remove="true"
        // takes away. "on" hangs the muzzle below the gun instead of the root.
        var copy = Copy(Base + """
            <template name="t" from="base">
              <part name="Gun" text="boom"/>
              <part name="Body/Foot" remove="true"/>
              <object name="Body"><part name="Hat" new="true" style="loud" marked="true"/></object>
              <use template="base" name="Second" at="1 0 0"><part name="Foot" text="tap"/></use>
              <frame name="Frame" new="true"><part name="Picture"/></frame>
              <object name="Muzzle" on="#Body/Gun" new="true"/>
            </template>
            """, "t");
        // The changes touch the template's own Body and not the one used as "Second", which keeps
        // its "bang" and its foot.
        Assert.Equal("""
            Body(Gun[boom](Muzzle) Hat[LOUD](Mark)) Second(Body(Gun[bang] Foot[tap])) Frame(Edge[plain] Inside(Picture[plain]))
            """, string.Join(' ', copy.Children.Select(Describe)));
    }

    [Theory]
    [InlineData("team_r", "Red", "")]
    [InlineData("team12_r.ghost", "Red", "12")]
    [InlineData("team3", "Blue", "3")]
    [InlineData("team13", null, null)]
    [InlineData("alone_r", null, null)]
    public void A_family_answers_to_all_its_names(string code, string? side, string? level)
    {
        var library = Library("""
            <template name="team" team="true" levels="12"><TestPart Text="$side|Blue"/><object name="$level|"/></template>
            <template name="alone"/>
            """);
        // One template answers to its code with a level from 1 to 12 and a side added, so "team13"
        // finds nothing. "alone" is no team, and "alone_r" is unknown.
        var template = library.Find(code);
        Assert.Equal(side, template?.Original.Get<TestPart>()!.Text);
        Assert.Equal(level, template?.Original.Children[0].Name);
        // Codes has to agree with Find about which names exist, for the refused ones too.
        Assert.Equal(template != null, library.Codes.Contains(code));
    }

    [Theory]
    [InlineData("""<TestUnit Own="." Sped="1"/>""", "TestUnit has no field \"Sped\"; \"Speed\" is near")]
    [InlineData("""<TestUnit/>""", "TestUnit needs Own=\"…\", or an object of that name below it")]
    [InlineData("""<TestUnti Own="."/>""", "there is no class called TestUnti; \"TestUnit\" is near")]
    [InlineData("""<TestUnit Own="#Bodi"/><object name="Body"/>""", "there is no object \"#Bodi\"; \"#Body\" is near")]
    [InlineData("""<TestUnit Own="." Parts="#Body"/><object name="Body"/>""", "\"Body\" has no TestPart, only no components at all")]
    [InlineData("""<TestUnit Own="." Icon="ui_icon_fihgt"/>""", "there is no Sprite \"ui_icon_fihgt\"")]
    [InlineData("""<TestUnit Own="." Mode="thirdmode"/>""", "\"thirdmode\": there is no such TestMode, only First, SecondMode")]
    [InlineData("""<TestUnit Own="."/><part click="Heer"/>""", "nothing here or above has a method or an event \"Heer\"; \"Hear\" is near")]
    [InlineData("""<object name="Lit" active="false"><part name="Star" on="#Body"/></object><object name="Body"/>""",
        "on=\"#Body\" takes \"Star\" out of \"Lit\", which is switched on and off as a whole")]
    [InlineData("""<TestBadge/>""", "TestBadge works only beside a TestBase, and \"t\" has none")]
    [InlineData("""<part txt="x"/>""", "<part> has no \"txt\"; \"text\" is near")]
    [InlineData("""<prat/>""", "there is no kind of object called <prat>; \"part\" is near")]
    [InlineData("""<object layer="Topp"/>""", "there is no layer \"Topp\"; \"Top\" is near")]
    [InlineData("""<use template="tt"/>""", "there is no template \"tt\"; \"t\" is near")]
    [InlineData("""<use template="t"/>""", "the template \"t\" is made from itself")]
    public void What_is_wrong_is_told_with_file_line_and_the_nearest_name(string inside, string problem)
    {
        // Find is inside the call because some mistakes may show up only when the template is
        // built.
        var error = Assert.Throws<ContentException>(() => Library($"<template name=\"t\">\n{inside}\n</template>").Find("t"));
        // The message begins with the place and a colon. That is cut off, and the rest has to
        // start with the expected words.
        Assert.StartsWith(problem, error.Message[(error.Message.IndexOf(": ", StringComparison.Ordinal) + 2)..]);
        Assert.Equal(("test.xml", problem.StartsWith("the template") ? 7 : 8), (error.File, error.Line));
    }

    static SceneObject Copy(string text, string code) => Library(text).Find(code)!.Original.Copy();

    /// <summary>
    /// Without SetLineInfo the elements would not know their lines, and errors could not tell them.
    /// </summary>
    static TemplateLibrary Library(string text) =>
        new([new ContentElement("test.xml", XDocument.Parse($"<content>\n{Kinds}\n{text}</content>", LoadOptions.SetLineInfo).Root!)]);

    /// <summary>
    /// Gives name, text in square brackets and children in round ones, as in
    /// "Body(Gun[boom](Muzzle))". Objects without a TestPart have no square brackets.
    /// </summary>
    static string Describe(SceneObject one) =>
        one.Name + (one.Get<TestPart>() is { } part ? $"[{part.Text}]" : "")
        + (one.Children.Count > 0 ? $"({string.Join(' ', one.Children.Select(Describe))})" : "");
}

/// <summary>
/// Content writes the second value as "second-mode".
/// </summary>
public enum TestMode { First, SecondMode }

public sealed class TestGroup
{
    public string Name = "";
    public List<SceneObject> Members = [];
}

public sealed class TestPart : Component
{
    public string Text = "";
    public readonly BoundEvent<TestPart> Clicked = new();
}

public class TestEvent : ICallable
{
    /// <summary>
    /// Casts the owner, so these events work on a TestUnit alone. TrimEnd takes off the blank that
    /// a null argument leaves.
    /// </summary>
    public void Call(Component owner, object? argument) => ((TestUnit)owner).Log.Add($"told {argument}".TrimEnd());
}

/// <summary>
/// Adds nothing but the type of the argument, which tells what the "3" in a content file has to
/// become.
/// </summary>
public sealed class TestEvent<T> : TestEvent;

/// <summary>
/// Content that puts this on an object without a TestBase is refused; a TestUnit beside it would
/// do, as it derives from TestBase.
/// </summary>
[Beside(typeof(TestBase))]
public sealed class TestBadge : Component;

public abstract class TestBase : Component
{
    public float Speed;
    public TestMode Mode;
}

public sealed class TestUnit : TestBase, IAfterLoad
{
    /// <summary>
    /// The attribute lets content set a private field, here with secret="7".
    /// </summary>
    [Authored]
    int secret = 1;

    public Vector3 Place { get; set; }
    public SceneObject? Target;
    /// <summary>
    /// Not nullable, so content must give it or have an object of that name below; otherwise the
    /// template is refused. Target and Icon are nullable and may stay empty.
    /// </summary>
    public SceneObject Own = null!;
    public Sprite? Icon;
    public TestPart[] Parts = [];
    public List<TestGroup> Groups = [];
    public readonly TestEvent Told = new();
    public readonly TestEvent<int> ToldNumber = new();

    public int Secret { get => secret; set => secret = value; }
    public int Loads { get; private set; }
    public List<string> Log { get; } = [];
    /// <summary>
    /// Counts whatever is in the log, told events and numbers included.
    /// </summary>
    public int Heard => Log.Count;

    public void AfterLoad() => Loads++;
    public void Hear() => Log.Add("heard");
    public void HearNumber(int number) => Log.Add($"{number}");
    public void HearPart(TestPart part) => Log.Add(part.Name);
}

/*
 * Checks the readers that turn short texts in content files into curves, clips, state graphs and
 * model clips, and the clip sets that models look up. Most tests wrap a literal in a
 * ContentElement through Text, hand it to one reader and compare the result, or the
 * ContentException with its line. No window is opened and no scene is built.
 */
using System.Xml.Linq;

namespace Vantorel.Engine.Tests;

/// <summary>Curves, clips and graphs as they are written in content files.</summary>
public sealed class ClipTextTests
{
    /// <summary>
    /// Keys may be parted by spaces or commas, and time outside the keys holds the nearest value.
    /// With i, half the time gives 4 * 0.25 = 1, with o 4 - 1 = 3. The ~ on key 1 shapes the way
    /// after it too: 3 at 1.5, where a straight line gives 2.
    /// </summary>
    [Theory]
    [InlineData("0:0 1:4", 0.25f, 1)]
    [InlineData("0:0,1:4i", 0.5f, 1)]
    [InlineData("0:0 1:4o", 0.5f, 3)]
    [InlineData("0:0 1:4~ 2:0", 1.5f, 3)]
    [InlineData("0:1 1:4", -5, 1)]
    [InlineData("0:1 1:4", 5, 4)]
    [InlineData("7", 3, 7)]
    public void A_curve_goes_from_key_to_key_as_its_letters_say(string text, float time, float value) =>
        Assert.Equal(value, Curve.Parse(text).At(time), 0.0001f);

    /// <summary>
    /// Refused are a key without a value, an unknown letter and a time that runs backwards.
    /// </summary>
    [Theory]
    [InlineData("0:0 1")]
    [InlineData("0:0 1:2x")]
    [InlineData("1:0 0:2")]
    public void A_curve_that_makes_no_sense_is_refused(string text) => Assert.Throws<FormatException>(() => Curve.Parse(text));

    [Fact]
    public void A_clip_moves_parts_and_fields_and_calls_methods()
    {
        var clip = ClipReader.Read(Text("""
            <clip name="in" loop="true">
              <on path="Root" at.y="0:0 .5:2" active="0:1 .4:0" Image.Color="0:#fff 1:#fff0"/>
              <event at=".2" call="PlaySound(pop)"/>
              <event at=".7" call="Stop"/>
            </clip>
            """));
        Assert.Equal((1, true), (clip.Length, clip.Loop));
        // A color becomes four field tracks, one for each component, which is why three attributes
        // give six tracks.
        Assert.Equal([PartValue.AtY, PartValue.Active, PartValue.Field, PartValue.Field, PartValue.Field, PartValue.Field], clip.Tracks.Select(t => t.Value));
        // Active holds its 1 until the key at .4 instead of sliding towards 0, while alpha is
        // halfway at 0.5.
        Assert.Equal((1f, "Image.Color.w", 0.5f), (clip.Tracks[1].Curve.At(0.3f), clip.Tracks[5].Field, clip.Tracks[5].Curve.At(0.5f)));
        Assert.Equal([new ClipEvent(0.2f, "PlaySound", "pop"), new ClipEvent(0.7f, "Stop")], clip.Events);
    }

    [Theory]
    [InlineData("""<clip><on path="." trun.x="0:1"/></clip>""", "trun.x")]
    [InlineData("""<clip><on path="." turn.x="0:1 ?"/></clip>""", "?")]
    [InlineData("""<clip lenght="2"/>""", "length")]
    public void A_misspelt_clip_is_refused_with_its_line(string text, string hint)
    {
        var fault = Assert.Throws<ContentException>(() => ClipReader.Read(Text(text)));
        Assert.Equal(1, fault.Line);
        // For the misspelt attribute the message must offer the right word, not merely repeat the
        // wrong one.
        Assert.Contains(hint, fault.Message);
    }

    [Fact]
    public void A_graph_names_only_states_that_it_has()
    {
        var graph = GraphReader.Read(Text("""<graph blend=".1"><state name="A" then="B"/><state name="B" on="Go" blend="0" """
            + """when="Kind=2"/></graph>"""), _ => null, _ => null!);
        // State A takes the blend of the graph, B its own 0.
        Assert.Equal([0.1f, 0], graph.Layers[0].States.Select(s => s.Blend));
        // Nothing declares the parameters: being named in "on" or "when" is enough.
        Assert.True(graph.Parameters.Contains(Animator.Id("Go")) && graph.Parameters.Contains(Animator.Id("Kind")));
        Assert.Throws<ContentException>(() => GraphReader.Read(Text("""<graph><state name="A" then="C"/></graph>"""), _ => null, _ => null!));
    }

    [Fact]
    public void A_models_clip_gives_cues_calls_methods_and_marks_its_blow()
    {
        var clip = ModelClipReader.Read(Text("""<clip name="attack" at=".2:step,.3:FireLeftHand .5:hit!,.7:Show(2)"/>"""));
        Assert.Equal(0.5f, clip.Blow);
        // A plain word becomes OnCue with the word as its argument, a capitalized name a call of
        // that method. The exclamation mark sets Blow and puts OnBlow ahead of the cue at the same
        // time, and (2) arrives as a number.
        Assert.Equal([new(0.2f, "OnCue", "step"), new(0.3f, "FireLeftHand"), new(0.5f, "OnBlow"), new(0.5f, "OnCue", "hit"),
            new ClipEvent(0.7f, "Show", 2f)], clip.Events);
    }

    [Fact]
    public void Models_have_their_own_clips_or_those_of_their_like()
    {
        var (deckhand, flarist) = (ClipSet.Find("deckhand")!.Clips, ClipSet.Find("flarist")!.Clips);
        // Shared clips are one object, so a change to it would show in both models.
        Assert.Same(deckhand["walk"], flarist["walk"]);
        Assert.NotSame(deckhand["attack"], flarist["attack"]);
        // The right leg mirrors the left one: what turns or moves it sideways is turned round.
        var legs = ClipSet.Find("cask")!.Clips["rundown"].Tracks.Where(t => t.Part.Contains("wheel") && t.Value == PartValue.AtX);
        Assert.Equal([-0.52f, 0.52f], legs.Select(t => t.Curve.At(1)));
        Assert.All(ClipSet.All, s => Assert.Contains("idle", s.Clips.Keys));
    }

    /// <summary>
    /// SetLineInfo keeps the line numbers that the faults report; XElement.Parse drops them without
    /// it.
    /// </summary>
    static ContentElement Text(string xml) => new("test.xml", XElement.Parse(xml, LoadOptions.SetLineInfo));
}

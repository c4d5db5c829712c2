/*
 * Builds an animator's graph from its element tree, and fails with a fault at the element when the
 * structure is wrong. Read gathers states into layers, State turns one element into a state, and
 * the links between states are checked once all are known. Attributes and children are read before
 * End is called on their element.
 */
using System.Globalization;

namespace Vantorel.Engine;

/// <summary>Reads the graph of an animator. What each attribute means stands on the field of <see cref="GraphState"/> that it fills.</summary>
static class GraphReader
{
    /// <param name="clipNamed">Finds the clips that states name; null answers leave them to a <see cref="ClipSet"/>.</param>
    /// <param name="behaviourFrom">Makes the game's code that stands in a state.</param>
    public static AnimatorGraph Read(ContentElement text, Func<string, Clip?> clipNamed, Func<ContentElement, StateBehaviour> behaviourFrom)
    {
        var blend = text.Number("blend", 0);
        // The first layer receives this list while it is still empty, and the loop fills it with
        // the states that stand outside any layer element. It must therefore stay the same list
        // that the layer holds.
        var first = new List<GraphState>();
        var layers = new List<GraphLayer> { new(first) };
        foreach (var element in text.Children)
            switch (element.Kind)
            {
                case "state":
                    first.Add(State(element, blend, clipNamed, behaviourFrom));
                    break;
                case "layer":
                    layers.Add(new([.. element.Children.Select(e => State(e, blend, clipNamed, behaviourFrom))])
                    { Name = element.Text("name") ?? "", Overrides = element.Flag("override") });
                    element.End();
                    break;
                default:
                    throw text.Unexpected(element, "<state> and <layer>");
            }
        // This covers the first layer too, so a graph whose states all stand inside layer elements
        // is refused.
        if (layers.Any(l => l.States.Count == 0))
            throw text.Fault("a graph needs at least one <state> in each layer");
        // Runs after everything is read, so a state may name a follower that is written further
        // down. Names are looked up only within the state's own layer.
        foreach (var layer in layers)
            foreach (var state in layer.States)
                if (state.Then.FirstOrDefault(t => layer.IndexOf(t) < 0) is { } missing)
                    throw text.Fault(
                        $"\"{missing}\", which follows \"{state.Name}\", is no state of its layer; "
                            + $"there are {string.Join(", ", layer.States.Select(s => s.Name))}");
        var graph = new AnimatorGraph(text.Text("name") ?? "", layers);
        text.End();
        return graph;
    }

    static GraphState State(ContentElement text, float blend, Func<string, Clip?> clipNamed, Func<ContentElement, StateBehaviour> behaviourFrom)
    {
        var clips = text.Text("clip")?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        // A leading letter makes it a parameter: "Haste" gives Speed 1 and the id of Haste as
        // SpeedParameter, while "1.5" gives Speed 1.5 and SpeedParameter 0.
        var speed = text.Text("speed");
        // Blend falls back to the graph's value. Code stays null when absent, because 0 is a
        // number that can be asked for. An absent condition becomes (0, 0), whose parameter 0
        // means none.
        var state = new GraphState(text.Needed("name"))
        {
            ClipNames = clips,
            Clip = clips.Select(clipNamed).FirstOrDefault(clip => clip != null),
            At = text.Number("at", 0),
            Speed = speed != null && char.IsLetter(speed[0]) ? 1 : text.Number("speed", 1),
            SpeedParameter = speed != null && char.IsLetter(speed[0]) ? Animator.Id(speed) : 0,
            WindUp = Parameter(text, "windup"),
            Blend = text.Number("blend", blend),
            On = Parameter(text, "on"),
            Every = text.Number("every", 0),
            Code = text.Text("code") == null ? null : text.Whole("code", 0),
            When = text.Read("when", Condition, default),
            Then = text.Text("then")?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [],
            Behaviours = [.. text.Children.Select(behaviourFrom)],
        };
        text.End();
        return state;
    }

    /// <summary>
    /// An absent attribute gives 0, which GraphState takes as no parameter.
    /// </summary>
    static int Parameter(ContentElement text, string name) => text.Text(name) is { } parameter ? Animator.Id(parameter) : 0;

    /// <summary>Written as a parameter and its value: "Variant=2".</summary>
    static (int, float) Condition(string text) =>
        text.Split('=') is [var name, var value] && float.TryParse(value, CultureInfo.InvariantCulture, out var number)
            ? (Animator.Id(name), number)
            : throw new FormatException("a condition is written Parameter=number");
}

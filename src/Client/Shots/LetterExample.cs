/*
 * Makes example messages for lists and the row that shows them. Letters builds the records from
 * fixed names and texts, and UILetterExampleRow copies one record into its two text fields.
 */
namespace Vantorel;

/// <summary>A message, for the pictures of lists: each is as long as it likes.</summary>
public sealed record LetterExample(int Number, string Who, string Text) : IScrollItemData
{
    static readonly string[] People = ["Odalys", "Marlow", "Tamsin Roe", "Bell Mender", "Pim"];

    static readonly string[] Texts =
    [
        "Fair winds!",
        "Has anybody seen my left glove? It went over the rail at Reedwater, with a hand still in it.",
        "We sail at dusk.",
        "The Wind Otters have raised their Beacon by a whole storey. I say we answer with two, and whoever plays the drum also brings the cake.",
        "Two Bell Menders for a Lookout, who is in?",
    ];

    string IScrollItemData.Name => "";

    /// <summary>
    /// The same count gives the same list. The author cycles through the first three names, while i
    /// * 7 % 5 takes the texts in the order 0, 2, 4, 1, 3, so a pair of name and text comes back
    /// only after 15 letters.
    /// </summary>
    public static List<LetterExample> Letters(int count) => [.. Enumerable.Range(0, count).Select(i => new LetterExample(i, People[i % 3], Texts[i * 7 % 5]))];
}

public sealed class UILetterExampleRow : UIScrollItem<LetterExample>
{
    public WzText Who = null!;
    public WzText Text = null!;

    protected override void Show(LetterExample data)
    {
        (Who.text, Text.text) = (data.Who, data.Text);
        // Set on each call, so a row that is given another letter does not keep the old mark.
        IsOwn = data.Who == "Marlow";
    }
}

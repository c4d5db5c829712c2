/*
 * Makes up ladders and shows their rows. Ask waits 0.6 seconds and then hands its callback a fresh
 * list, 40 places for ladder 0 and 440 for ladder 1. UILadderExampleRow copies the texts of one
 * place into its widgets and marks the player's own row.
 */
using System.Globalization;

namespace Vantorel;

/// <summary>A place in a ladder, for the pictures of lists.</summary>
public sealed record LadderExample(int Place, string Who, string Squad, int Light, bool IsOwn = false) : IScrollItemData
{
    static readonly string[] People =
    [
        "Odalys", "Marlow", "Tamsin Roe", "Bell Mender", "Pim", "Ada Quill", "Corin", "Old Tansy", "Wim", "Ferry Ann", "Bo", "Nightjar", "Hob", "Lin",
    ];

    static readonly string[] Squads = ["Red Gannets", "Wind Otters", "Low Tide"];

    string IScrollItemData.Name => "";

    /// <summary>
    /// Both texts are formed once, when the record is constructed, so that Show only assigns them.
    /// A copy made using "with" would keep the old texts.
    /// </summary>
    public string PlaceText { get; } = Place.ToString(CultureInfo.InvariantCulture);
    public string LightText { get; } = L10N.ToDigitNumber(Light);

    /// <summary>Answers as a server does: a moment later.</summary>
    public static void Ask(int ladder, Action<List<LadderExample>> answer) => wzTimer.Wait(0.6f, () => answer(Ladder(40 + ladder * 400)));

    public static List<LadderExample> Ladder(int places) => [.. Enumerable.Range(0, places).Select(At)];

    /// <summary>
    /// Names and squads repeat in turn, and the remainder keeps Light between 813 and 4812. For i =
    /// 2 this gives place 3, Tamsin Roe, Low Tide and 4738. Places 2, 16, 30 and so on count as the
    /// player's own.
    /// </summary>
    static LadderExample At(int i) => new(i + 1, People[i % People.Length], Squads[i % Squads.Length], 4812 - i * 37 % 4000, IsOwn: i % People.Length == 1);
}

public sealed class UILadderExampleRow : UIScrollItem<LadderExample>
{
    public WzText Place = null!;
    public WzText Who = null!;
    public WzText Squad = null!;
    public WzText Light = null!;

    protected override void Show(LadderExample data)
    {
        (Place.text, Who.text, Squad.text, Light.text) = (data.PlaceText, data.Who, data.Squad, data.LightText);
        IsOwn = data.IsOwn;
    }
}

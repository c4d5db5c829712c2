/*
 * Fills a layout with property rows, either for one card at one level or for a ready list. The
 * card's way looks up setup info, card and actor in turn, and the first that is missing is logged
 * and hides the layout. Both ways end in Fill, which gathers enough rows and hands them to
 * InfoSetup.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The numbers of one of the Captain's parts, or of the whole of him.</summary>
public sealed class UIHeroHangarPropertiesInfo : Component
{
    const string Row = nameof(UICardProperty);
    const float BackOpacity = 100 / 255f;

    public UIRect Layout = null!;

    public void Refresh(int cardCode, int cardLevel)
    {
        if (InfoSetup.GetCardInfo(cardCode, cardLevel, out var card) is not { } info)
            Hide($"Setup info for current cardCode - {cardCode} not found");
        else if (card == null)
            Hide($"CardConfig for current cardCode - {cardCode} and level - {cardLevel} not found");
        else if (SharedBattleTables.Actors.GetActorConfig(card.ActorCode, card.CardLevel) is not { } actor)
            Hide($"ActorConfig for current cardCode - {cardCode} and level - {card.CardLevel} not found");
        else
            Fill(info.Properties, card, actor);
    }

    /// <summary>
    /// Without a card or actor there is nothing to look up, so only an empty list hides the layout
    /// here.
    /// </summary>
    public void Refresh(List<InfoSetup.InfoData> properties) => Fill(properties, null, null);

    void Fill(List<InfoSetup.InfoData> properties, CardConfig? card, ActorConfig? actor) =>
        InfoSetup.SetupProperies(Rows(properties.Count), properties, card, actor, showUpgradeAddValues: false, dontSetupCounterValue: false);

    /// <summary>All rows that there are, and at least so many.</summary>
    List<UICardProperty> Rows(int count)
    {
        var rows = new List<UICardProperty>();
        Layout.Object.GetAllBelow(rows, inactiveToo: true);
        Layout.Object.Active = count > 0;
        // Rows already in the layout are reused, hidden ones too. With 3 rows and 5 properties, 2
        // are requested; with 3 rows and 1 property, missing is -2 and all 3 are returned. A
        // request that yields no row is not repeated, so the list can then be shorter than count.
        for (var missing = count - rows.Count; missing > 0; missing--)
            if (ArenaObjectsPool.get.request_object(Row) is { } made && made.Get<UICardProperty>() is { } row)
            {
                made.SetParent(Layout.Object, keepWorld: false);
                // Only the opacity changes, to about 0.39; the colour stays as it was made.
                row.Back?.Color = row.Back.Color with { W = BackOpacity };
                rows.Add(row);
            }
        return rows;
    }

    void Hide(string reason)
    {
        wzLog.Error(this, reason);
        Layout.Object.Active = false;
    }
}

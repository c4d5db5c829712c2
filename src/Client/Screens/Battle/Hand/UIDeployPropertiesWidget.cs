using Vantorel.Engine;
using static Vorrak.InfoSetup;

namespace Vorrak;

/// <summary>The three most telling numbers of a card, for the bubble over a card that is held.</summary>
public sealed class UIDeployPropertiesWidget : UIUniversalPopupContent
{
    public const int MaxPropertiesCountAllowedToShow = 3;

    // What matters most comes first; of each group one is enough.
    static readonly InfoType[][] Groups =
    [
        [InfoType.Damage],
        [InfoType.DeathDamage],
        [InfoType.Hitpoints, InfoType.ShieldHitponts],
        [InfoType.Duration],
    ];

    public List<UIDeployProperty> Properties = [];

    /// <summary>Fills the rows for the player's own level of a card. Without its data no row is shown.</summary>
    public void SetupProperies(int cardCode)
    {
        var level = PlayerCards.Instance.GetCardLevelFromOurWorld(cardCode);
        var actor = ActorOf(cardCode, level);
        var chosen = actor == null ? [] : GetProperties(GetCardInfo(cardCode));
        for (var i = 0; i < Properties.Count; i++)
        {
            var row = Properties[i];
            row.Object.Active = i < chosen.Count;
            if (i >= chosen.Count)
                continue;
            row.ValueCounter.text = L10N.ToDigitNumber(chosen[i].ValueOf(actor!));
            row.Icon.Object.Active = FormUtility.SetImageFromAtlas(row.Icon, chosen[i].Icon, resizeTargetByNativeSize: false, applyCustomPivot: false);
        }
        Layout.RebuildNow(rectTransform);
    }

    public static List<InfoData> GetProperties(CardInfo cardInfo)
    {
        var chosen = new List<InfoData>();
        foreach (var group in Groups)
            if (chosen.Count < MaxPropertiesCountAllowedToShow
                && group.Select(type => cardInfo.Properties.FirstOrDefault(row => row.Type == type)).FirstOrDefault(row => row != null) is { } found)
                chosen.Add(found);
        return chosen;
    }

    ActorConfig? ActorOf(int cardCode, int level)
    {
        if (SharedBattleTables.Cards.GetCardItem(cardCode, level) is not { } card)
        {
            wzLog.Error(this, $"CardConfig for current cardCode - {cardCode} and level - {level} not found");
            return null;
        }
        var actor = SharedBattleTables.Actors.GetActorConfig(card.ActorCode, card.GetSpawnCharacterLevel());
        if (actor == null && !card.Mirror)
            wzLog.Error(this, $"ActorConfig for current cardCode - {cardCode} and level - {level} not found");
        return actor;
    }
}

/// <summary>One number of a card.</summary>
public sealed class UIDeployProperty : Component
{
    public Image Icon = null!;
    public WzText ValueCounter = null!;
}

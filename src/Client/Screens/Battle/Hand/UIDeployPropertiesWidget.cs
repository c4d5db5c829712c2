using Vantorel.Engine;
using static Vorrak.InfoSetup;
using static Vorrak.InfoSetup.InfoData;

namespace Vorrak;

/// <summary>The three most telling numbers of a card, for the bubble over a card that is held.</summary>
public sealed class UIDeployPropertiesWidget : UIUniversalPopupContent
{
    public const int MaxPropertiesCountAllowedToShow = 3;

    // What matters most comes first; of each group one is enough.
    static readonly InfoType[][] Groups =
    [
        [InfoType.AreaDamage, InfoType.Damage, InfoType.ChargeDamage, InfoType.SpawnDamage, InfoType.DpSFromBuff],
        [InfoType.MainTowerDamage],
        [InfoType.DeathDamage],
        [InfoType.Hitpoints, InfoType.ShieldHitponts],
        [InfoType.Duration, InfoType.FreezeDuration, InfoType.StunDuration, InfoType.SpawnStunDuration],
        [InfoType.MaterializationCommonLevel],
        [InfoType.MaterializationRareLevel],
        [InfoType.MaterializationEpicLevel],
        [InfoType.MaterializationLegendaryLevel],
    ];

    public WzText Title = null!;
    public List<UIDeployProperty> Properties = [];

    /// <summary>Fills the rows for the player's own level of a card. Without its data no row is shown.</summary>
    public void SetupProperies(int cardCode)
    {
        var level = PlayerCards.Instance.GetCardLevelFromOurWorld(cardCode);
        var card = SharedBattleTables.Cards.GetCardItem(cardCode, level);
        var chosen = Choose(card, cardCode, level);
        Title.text = L10N.GetCardName(StringUtils.TextForm(cardCode), card?.Name);
        for (var i = 0; i < Properties.Count; i++)
        {
            Properties[i].Object.Active = i < chosen.Count;
            if (i < chosen.Count)
                Properties[i].Show(chosen[i], card);
        }
        Layout.RebuildNow(rectTransform);
    }

    public static List<PropertyData> GetProperties(CardInfo cardInfo, CardConfig cardConfig, ActorConfig? actorConfig) =>
    [
        .. Groups.Select(group => group.Select(type => GetInfoDataByInfoType(cardInfo, type, cardConfig, actorConfig)).FirstOrDefault(row => row != null))
            .OfType<PropertyData>().Take(MaxPropertiesCountAllowedToShow),
    ];

    /// <summary>A card's row of one kind. It may tell of those whom the card only brings.</summary>
    public static PropertyData? GetInfoDataByInfoType(CardInfo cardInfo, InfoType infoType, CardConfig cardConfig, ActorConfig? actorConfig)
    {
        foreach (var row in cardInfo.Properties)
        {
            var below = row.PopupInfoData;
            if ((below?.Find(one => one.Type == infoType) ?? (row.Type == infoType ? row : null)) is { } found)
                return new(found, below == null ? actorConfig : GetCorrectedActorConfigForPropertyInfoData(row, cardConfig, actorConfig));
        }
        return null;
    }

    List<PropertyData> Choose(CardConfig? card, int cardCode, int level)
    {
        if (card == null)
        {
            wzLog.Error(this, $"CardConfig for current cardCode - {cardCode} and level - {level} not found");
            return [];
        }
        // A card may bring its crew at another level than its own.
        var actor = SharedBattleTables.Actors.GetActorConfig(card.ActorCode, card.GetSpawnCharacterLevel());
        if (actor == null && !card.Mirror)
        {
            wzLog.Error(this, $"ActorConfig for current cardCode - {cardCode} and level - {level} not found");
            return [];
        }
        var info = GetCardInfo(cardCode);
        // The rows that a script writes have no kind to choose by: such a crew tells what any crew does.
        if (info.Properties.Count == 0 && actor is { IsUnit: true } or { IsBuilding: true })
            info = info with { Properties = Rows(PropertySets.Standard8PropertiesSet) };
        return GetProperties(info, card, actor).FindAll(row => row.InfoData.GetValue(card, row.ActorConfig, alone: true).TellsSomething);
    }

    /// <param name="ActorConfig">Of whom the row tells; null for a mirror card.</param>
    public sealed record PropertyData(InfoData InfoData, ActorConfig? ActorConfig);
}

/// <summary>One number of a card.</summary>
public sealed class UIDeployProperty : Component
{
    public Image Icon = null!;
    public WzText ValueCounter = null!, Caption = null!;

    public void Show(UIDeployPropertiesWidget.PropertyData property, CardConfig? card)
    {
        ValueCounter.text = property.InfoData.GetCounterValue(card, property.ActorConfig);
        Caption.text = property.InfoData.GetName();
        Icon.Object.Active = FormUtility.SetImageFromAtlas(Icon, property.InfoData.GetIcon(), resizeTargetByNativeSize: true);
    }
}

using Vantorel.Engine;

namespace Vantorel;

/// <summary>A card in a hand of a replay. It fills while its side gathers the oil for it.</summary>
public sealed class UIReplayCardWidget : UIBase
{
    /// <summary>How far a card rises before it is played.</summary>
    const float Rise = 10;

    public Image icon = null!, border = null!;

    /// <summary>Covers as much of the card as its side lacks oil.</summary>
    public Image cooldown = null!;

    public WzText levelText = null!, energyCostText = null!;

    /// <summary>Only the card that comes next has it.</summary>
    public WzText? nextText;

    /// <summary>What rises.</summary>
    public UIRect root = null!;

    CardDeployManager? manager;
    CardConfig? config;
    int cost;
    bool isGray;

    public void Refresh(CardData data, CardDeployManager? manager, bool isEnemy)
    {
        this.manager = manager;
        config = SharedBattleTables.Cards.GetCardItem(data.Code, data.Level);
        if (config == null || manager == null)
            return;
        var (code, level) = data.MirroredCode != 0 ? (data.MirroredCode, data.MirroredLevel) : (data.Code, data.Level);
        Object.Name = StringUtils.TextForm(data.Code);
        cost = SharedBattleTables.Cards.GetEnergyCostWithMirrorCheck(code, level, config);
        root.AnchoredPosition = default;
        SetupRarity(config.Rarity, heroCard: !string.IsNullOrEmpty(config.Slot));
        var shown = config.VisualCardLevel(RulesContext.Client.Application.IsLevelByRarityOn);
        // The small one has no room for a word beside the number.
        levelText.text = nextText != null ? StringUtils.TextForm(shown) : L10N.Format(GlobalConstants.FormUniversalConstants.LvlFormat, [shown]);
        energyCostText.text = StringUtils.TextForm(cost);
        icon.Object.Active = isEnemy ? UICardPicture.SetEnemyIcon(icon, code) : UICardPicture.SetIcon(icon, code);
    }

    /// <param name="energy">With the part of the next point that is there already.</param>
    public void SetCooldown(float energy)
    {
        if (config != null)
            SetupCooldown(cost <= 0 ? 0 : 1 - Math.Clamp(energy / cost, 0, 1));
    }

    public void SetupCooldown(float value) => cooldown.FillAmount = value;

    public void SetupGrayscale(bool value)
    {
        if (isGray == value)
            return;
        isGray = value;
        icon.Color = border.Color = value ? CardFace.Unlit : System.Numerics.Vector4.One;
    }

    public void SetupRarity(RarityType rarity, bool heroCard) => UICardPicture.SetBorder(border, rarity, heroCard);

    /// <summary>Marks it as the one that is played next.</summary>
    public void Select() => root.AnchoredPosition = new(0, Rise);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        nextText?.text = GlobalConstants.BattleLogConstants.Next;
    }

    protected override void OnFrame()
    {
        if (manager != null && config != null)
            SetupGrayscale(manager.EnergyMgr.Energy < cost);
    }
}

using System.Numerics;
using Vantorel.Engine;
using Names = Vantorel.GlobalConstants.FormCardInfoConstants;
using UseChangeButtonMode = Vorrak.CardInfoTool.UseChangeButtonMode;

namespace Vorrak;

/// <summary>The page of a card: a large lantern with the model turning inside, and all that is to be known about it.</summary>
public sealed class UIFormCardInfo : UIForm, ILocalAnimationSpeedChangable
{
    public readonly UIAction FormOpenedEvent = new(), CloseEvent = new(), UpgradeEvent = new(), UseChangeEvent = new();

    /// <summary>The model is looked at alone, or no longer.</summary>
    public readonly UIAction<bool> RendererShowEvent = new();

    // While the card is raised

    /// <summary>How many Miles fly.</summary>
    public readonly UIAction<int> NeedToStartExpAnimationEvent = new();
    public readonly UIAction BeforeValuesAddAnimationStartedEvent = new(), UpgradeAnimationCompletedEvent = new();

    public WzText Title = null!, ProgressCounter = null!, LevelCounter = null!, EnergyCostCounter = null!;

    /// <summary>First the plain fact, then the joke.</summary>
    public WzText WhatItDoes = null!, DescriptionCounter = null!;
    public WzText RarityLabel = null!, RarityCounter = null!, TypeLabel = null!, TypeCounter = null!, UpgradeExpLabel = null!;
    public UISelectableItem UpgradeButon = null!, UseButon = null!, BackButton = null!;

    /// <summary>Lets the model be looked at alone, and brings the rest back.</summary>
    public UISelectableItem ShowRendererButton = null!, ViewModelButton = null!;
    public SceneObject ButtonsGroup = null!, EnergyGroup = null!, UpgradeExpGroup = null!;
    public Image Icon = null!, IconBorder = null!, LevelBackImageNotPlatinum = null!, LevelBackImagePlatinum = null!;
    public UISmoothScale ProgressNotPlatinum = null!, ProgressPlatinum = null!;
    public UISmoothTextCounter UpgradeExpCounter = null!;

    /// <summary>From here the Miles fly into the bar.</summary>
    public UIRect UpgradeExpAnimationMarker = null!;
    public UIRenderer3D IconRenderer = null!;
    public CanvasGroup ProgressGroup = null!, MainLayoutCanvasGroup = null!;

    /// <summary>Sparks fly from the level when this is switched on.</summary>
    public SceneObject LevelUpEffect = null!;
    public SceneObject PropertiesGrid = null!;
    public List<UICardProperty> Properties = [];
    public UIPopertiesPopup PropertiesPopup = null!;
    public List<UICardProperty> PopupProperties = [];

    // The flame leaps, the level jumps, and so does the text on the bar.
    public ClipPlayer LevelAnimationController = null!, ProgressCounterAnimationController = null!;
    public ClipPlayer ModelAnimationController = null!;
    public string ModelNearAnimationId = "", ModelBackAnimationId = "";

    static readonly Remembered<bool> isRaising = new(false);

    readonly CardRaising raising;
    CardPage? page;

    /// <summary>The card whose model turns in the lantern; 0 for none.</summary>
    int shownModel;
    bool isOpen, isModelAlone, wasInterrupted, hasBeenRaised;

    public UIFormCardInfo() => raising = new(this);

    /// <summary>A card is being raised on some page: the celebration of a new level waits.</summary>
    public static bool UpgradeAnimationIsPlaying { get => isRaising.Value; internal set => isRaising.Value = value; }

    public enum ButtonsVisibility
    {
        All = 0,
        UseChange = 1,
        Upgrade = 2,
        None = 3,
    }

    /// <summary>The bar with the copies that are held; legendary cards have another one.</summary>
    public UISmoothScale Progress => Card?.Rarity == RarityType.Legendary ? ProgressPlatinum : ProgressNotPlatinum;

    /// <summary>The card at the level that is shown, and whom it brings.</summary>
    internal CardConfig? Card { get; private set; }
    internal ActorConfig? Actor { get; private set; }

    static int Held(CardConfig card) => PlayerCards.Instance.GetCardsCountFromOurWorld(card.CardCode);

    /// <param name="upgradeMode">The card has just been raised: the page counts from what it shows to what is true now.</param>
    public void SetupForm(CardPage page, bool upgradeMode = false)
    {
        var before = Card;
        raising.Stop();
        PropertiesPopup.HideInstantly();
        this.page = page;
        (Card, Actor) = (null, null);
        Title.text = "";
        if (InfoSetup.GetCardInfo(page.Code, Math.Max(page.Level, 1), out var card) is not { } info)
            return;
        // A card may bring its crew at another level than its own.
        Actor = SharedBattleTables.Actors.GetActorConfig(card!.ActorCode, card.GetSpawnCharacterLevel());
        if (Actor == null && !card.Mirror)
        {
            wzLog.Error(this, $"ActorConfig for current cardCode - {page.Code} and level - {page.Level} not found");
            return;
        }
        Card = card;
        ShowTexts(card);
        ShowRarity(card);
        ProgressGroup.Alpha = page.HidesProgress ? 0 : 1;
        if (isOpen && shownModel != card.CardCode)
            ShowModel();
        ShowButtons(page);
        hasBeenRaised = upgradeMode;
        var celebrates = upgradeMode && before != null;
        InfoSetup.SetupProperies(Properties, info.Properties, card, Actor, showUpgradeAddValues: CanUpgradeCard(), dontSetupCounterValue: celebrates);
        PropertiesGrid.Active = Properties.Exists(row => row.Object.Active);
        if (celebrates)
            raising.Begin(before!);
        else
            ShowRest();
    }

    public void RefreshForm()
    {
        if (page != null)
            SetupForm(page);
    }

    /// <summary>The player holds enough copies for the next level. Brass can be bought.</summary>
    public static bool CanUpgrade(CardConfig? cardConfig) =>
        cardConfig != null && Held(cardConfig) >= cardConfig.UpgradeMaterialCount && cardConfig.CardLevel < cardConfig.LevelCount;

    /// <summary>The same, if this page lets the card be raised at all.</summary>
    public bool CanUpgradeCard() => page?.Buttons is ButtonsVisibility.All or ButtonsVisibility.Upgrade && CanUpgrade(Card);

    /// <summary>Shows what the next level costs, and whether it is to be had. While the card is raised that waits.</summary>
    public void RefreshUpgradeButton()
    {
        if (Card is not { } card || UpgradeAnimationIsPlaying)
            return;
        var can = CanUpgrade(card);
        UpgradeButon.Text = card.LevelMaxed ? Names.LevelMaxed
            : L10N.Format(hasBeenRaised ? Names.UpgradeNextCostFormat : Names.UpgradeCostFormat,
                [new CostValueType(card.UpgradeCost, ResourceType.minerals).GetCostTag(RulesContext.Client, !can, false)]);
        // A press on the grey one tells what is missing.
        UpgradeButon.SetGrayScale(!can);
        UpgradeButon.interactable = true;
        UpgradeExpGroup.Active = CanUpgradeCard();
    }

    public void StopVisualUpgradeAnimations() => raising.Stop();

    /// <summary>The rows that can be seen: the left column from top to bottom, then the right one.</summary>
    public List<UICardProperty> GetSortedByColumnsProperties()
    {
        var rows = Properties.FindAll(row => row.Object.Active);
        return [.. rows.Where((_, i) => i % 2 == 0), .. rows.Where((_, i) => i % 2 == 1)];
    }

    public void ChangeSpeed(float speed) => raising.Speed = speed;

    // What the template binds

    public void UpgradeClicked() => InvokeUIAction(UpgradeEvent);

    /// <summary>The button rests while the card is raised; whoever presses it is in a hurry.</summary>
    public void NotInteractableItemUpgradeClicked() => raising.Hurry();

    public void UseClicked() => InvokeUIAction(UseChangeEvent);

    /// <summary>Closes what lies in front first.</summary>
    public void Close()
    {
        if (PropertiesPopup.Visible)
            PropertiesPopup.Hide();
        else if (isModelAlone)
            ShowRendererClick();
        else
            InvokeUIAction(CloseEvent);
    }

    public void ClosePopupEvent()
    {
        if (PropertiesPopup.Visible)
            PropertiesPopup.Hide();
    }

    /// <summary>Tells about whom the row only names.</summary>
    public void PropertyInfoClicked(UISelectableItem sender)
    {
        if (Card == null || sender.Object.GetAbove<UICardProperty>()?.Data is not { PopupInfoData: { } rows } row)
            return;
        var who = InfoSetup.GetCorrectedActorConfigForPropertyInfoData(row, Card, Actor);
        PropertiesPopup.ResetPivotAndPosition();
        InfoSetup.SetupProperies(PopupProperties, rows, null, who, showUpgradeAddValues: CanUpgradeCard(), dontSetupCounterValue: false);
        if (PopupProperties.Exists(one => one.Object.Active))
            PropertiesPopup.ShowFromSenderRectToUp(sender.rectTransform);
    }

    public void ShowRendererClick()
    {
        isModelAlone = !isModelAlone;
        ClosePopupEvent();
        MainLayoutCanvasGroup.Alpha = isModelAlone ? 0 : 1;
        MainLayoutCanvasGroup.Interactable = MainLayoutCanvasGroup.BlocksPointer = !isModelAlone;
        ModelAnimationController.Play(isModelAlone ? ModelNearAnimationId : ModelBackAnimationId);
        InvokeUIAction(RendererShowEvent, isModelAlone);
    }

    // Its life

    public override void AfterFormOpened()
    {
        base.AfterFormOpened();
        if (isOpen)
            return;
        isOpen = true;
        ShowModel();
        InvokeUIAction(FormOpenedEvent);
    }

    public override void OnFormCanvasEnableChanged(bool enable)
    {
        base.OnFormCanvasEnableChanged(enable);
        if (!enable)
        {
            wasInterrupted = UpgradeAnimationIsPlaying;
            raising.Stop();
        }
        else if (wasInterrupted)
            RefreshForm();
        else
            RefreshUpgradeButton();
    }

    protected override void OnDestroyed() => raising.Stop();

    // What it shows

    /// <summary>All that counts and moves while a card is raised, as it is now.</summary>
    internal void ShowRest()
    {
        if (Card is not { } card)
            return;
        LevelCounter.text = StringUtils.TextForm(card.VisualCardLevel(RulesContext.Client.Application.IsLevelByRarityOn));
        var (held, needed) = (Held(card), card.UpgradeMaterialCount);
        Progress.EnableSmooth = false;
        Progress.Sprite!.Color = card.LevelMaxed ? Names.LevelMaxedProgressColor : Vector4.One;
        // The last level needs no copies, and has a full bar.
        Progress.SetValue(card.LevelMaxed ? 1 : held, 0, card.LevelMaxed ? 1 : Math.Max(held, needed));
        ShowProgress(held, needed, card.LevelMaxed);
        UpgradeExpCounter.EnableSmooth = false;
        UpgradeExpCounter.CounterValue = card.UpgradeExp;
        RefreshUpgradeButton();
    }

    internal void ShowProgress(int held, int needed, bool isTopLevel) => CardProgress.Show(ProgressCounter, held, needed, isTopLevel);

    void ShowTexts(CardConfig card)
    {
        var code = StringUtils.TextForm(card.CardCode);
        Title.text = L10N.GetCardName(code, card.Name);
        WhatItDoes.text = L10N.GetLocalizedL10NInfo("does_" + code);
        DescriptionCounter.text = L10N.GetLocalizedL10NInfo(code);
        (RarityLabel.text, RarityCounter.text) = (Names.Rarity, L10N.GetLocalizedEnumTypeValueRarityType(card.Rarity));
        (TypeLabel.text, TypeCounter.text) = (Names.Type, KindOf(card));
        UpgradeExpLabel.text = Names.UpgradeExpLabel;
        UpgradeExpCounter.Mask = Names.UpgradeExpFormat;
        EnergyGroup.Active = card.EnergyCost > 0;
        EnergyCostCounter.text = L10N.ToDigitNumber(card.EnergyCost);
    }

    string KindOf(CardConfig card) => card.Slot switch
    {
        DeckStructure.TorsoSlot => GlobalConstants.FormUniversalConstants.HeroTorsoCardLabel,
        DeckStructure.LeftArmSlot => GlobalConstants.FormUniversalConstants.HeroLArmCardLabel,
        DeckStructure.RightArmSlot => GlobalConstants.FormUniversalConstants.HeroRArmCardLabel,
        _ => card.Mirror || Actor is { IsBullet: true } or { IsAreaEffect: true } ? Names.Perk
            : Actor is { IsUnit: true } ? Names.Unit
            : Names.Building,
    };

    void ShowRarity(CardConfig card)
    {
        var isPlatinum = card.Rarity == RarityType.Legendary;
        UICardPicture.SetBorder(IconBorder, card.Rarity, heroCard: card.Slot != "");
        Icon.Object.Active = UICardPicture.SetIcon(Icon, card.CardCode) && shownModel != card.CardCode;
        ProgressPlatinum.Object.Active = LevelBackImagePlatinum.Object.Active = isPlatinum;
        ProgressNotPlatinum.Object.Active = LevelBackImageNotPlatinum.Object.Active = !isPlatinum;
        if (!isPlatinum)
            LevelBackImageNotPlatinum.Sprite = Sprite.Named(Names.GetLevelBackIdByRarity(card.Rarity));
    }

    void ShowButtons(CardPage page)
    {
        var (canUse, canRaise) = page.Buttons switch
        {
            ButtonsVisibility.All => (true, true),
            ButtonsVisibility.UseChange => (true, false),
            ButtonsVisibility.Upgrade => (false, true),
            _ => (false, false),
        };
        ButtonsGroup.Active = canUse || canRaise;
        UseButon.Object.Active = canUse;
        UpgradeButon.Object.Active = canRaise;
        UseButon.interactable = page.UseMode != UseChangeButtonMode.None;
        UseButon.SetGrayScale(page.UseMode == UseChangeButtonMode.None || page.UseButtonIsGrey);
        UseButon.Text = page.UseButtonText ?? (page.UseMode == UseChangeButtonMode.Change ? Names.Change : Names.Use);
    }

    // The portrait stands there until the model has come, and for cards without one.
    void ShowModel()
    {
        IconRenderer.ClearObjectToRender();
        shownModel = 0;
        IconRenderer.Object.Active = ShowRendererButton.Object.Active = ViewModelButton.Object.Active = false;
        if (Card?.CardCode is not { } code)
            return;
        CardRendererData.Of(code)?.GetObjectToRenderer(model =>
        {
            if (model == null)
                return;
            if (!this.Alive() || Card?.CardCode != code)
            {
                ArenaObjectsPool.get.return_object_to_pool(model);
                return;
            }
            // Whatever a model does of its own accord would end in a view that is switched off.
            IconRenderer.Object.Active = ShowRendererButton.Object.Active = ViewModelButton.Object.Active = true;
            IconRenderer.SetObjectToRender(model);
            Icon.Object.Active = false;
            shownModel = code;
        });
    }
}

using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// One notable card, large: it flies from where it lay to the middle, what has happened stands above it, and who it is below. After a while its model
/// takes the place of its picture.
/// </summary>
[Awaits(nameof(OnFadeInAnimationCompliteAnimatorEvent), nameof(OnFadeOutAnimationCompliteAnimatorEvent))]
public class UIFormCardsDiscovered : UIForm
{
    /// <summary>Seconds for which a tap still means a card that has just left.</summary>
    const float LateTap = 0.35f;

    static readonly int FadeIn = Animator.Id("fadein"), FadeOut = Animator.Id("fadeout"), Render = Animator.Id("render");
    static readonly int Pulse = Animator.Id("pulse"), Rotate = Animator.Id("rotate");

    public readonly UIAction FormOpenedEvent = new(), FadeOutCompletedEvent = new();

    /// <summary>What has happened, who it is, and a word about them.</summary>
    public WzText UpText = null!, BottomText = null!, DescriptionText = null!;
    public WzText? WhatItDoes;

    public Animator AnimationsController = null!;

    // The card out of a crate, and the one that was bought; each grows to its scale on the way.
    public UIPackItemWidget PackItem = null!;
    public Animator PackItemAnimator = null!;
    public float PackItemFadeInCompletedScale = 1;
    public UIBuyCardWidget BuyTechItem = null!;
    public Animator BuyItemAnimator = null!;
    public float BuyTechItemFadeInCompletedScale = 1;

    public UIRenderer3D PackItemRenderer = null!;

    /// <summary>How far the card has come, from 0 to 1, and how bright its frame is: clips drive both.</summary>
    public float PackItemPathAnimatorValue;
    public float FramesCurrentOpacity;

    /// <summary>The frame through which a light runs. The range says where its mask lies without light and with all of it.</summary>
    public List<Graphic> FrameElements = [];
    public Material? FrameMaterialRef;
    public Vector2 FrameMaskTextureOffsetRange;

    // For a new league, and for a reward with a crate
    public UIRect? MainParticles;
    public Image? CustomIcon, LeagueOldIcon, LeagueNewIcon;
    public SceneObject? LeagueChanger, RewardLayout;
    public UIRenderer3D? Renderer;
    public WzText? ContainerNameText, AdditionalResourcesText, ResultDescriptionText;

    /// <summary>Seconds until the model turns in.</summary>
    public float CardVisibilityInterval = 3;

    Vector2 start, target;
    States state;
    Material? frame;
    Job? turning;
    string upText = "";
    int cardCode;
    bool isEnding, isUntouched;

    public enum CardType
    {
        /// <summary>Out of a crate</summary>
        PackItem = 0,

        /// <summary>Bought</summary>
        BuyTech = 1,

        /// <summary>There is no card.</summary>
        None = 2,
    }

    public enum States
    {
        None = 0,
        FadeIn = 1,
        Stay = 2,
        FadeOut = 3,
    }

    public CardType ContentType
    {
        get;
        set
        {
            field = value;
            PackItem.Object.Active = value == CardType.PackItem;
            BuyTechItem.Object.Active = value == CardType.BuyTech;
            target = Shown.AnchoredPosition;
        }
    }

    // What is shown

    public void RefreshCard(int code)
    {
        cardCode = code;
        var rules = RulesContext.Client;
        if (rules.Presets.GetCardItem(code) is not { } held || rules.Cards.GetCardItem(code, held.Level) is not { } card)
            return;
        if (ContentType == CardType.PackItem)
            PackItem.Refresh(held, noScale: true);
        else
            BuyTechItem.Refresh(held);
        BottomText.text = L10N.GetCardName(StringUtils.TextForm(code), card.Name);
        WhatItDoes?.text = L10N.GetLocalizedL10NInfo("does_" + StringUtils.TextForm(code));
        DescriptionText.text = L10N.GetLocalizedL10NInfo(StringUtils.TextForm(code));
    }

    public void SetCustomUpText(string? text) => upText = text ?? "";

    public void SetCustomBottomText(string text) => BottomText.text = text;

    /// <summary>The place of the world from which the card comes.</summary>
    public void ControlPackItemStartPosition(Vector3 worldPosition)
    {
        var pixel = UICamera.get.Camera.ToScreen(worldPosition);
        var rest = Shown.AnchoredPosition;
        if (Shown.Object.Parent?.Get<UIRect>() is { } ground && ground.ScreenToLocal(new(pixel.X, pixel.Y), null, out var place))
            Shown.Object.LocalPosition = new(place, 0);
        (start, Shown.AnchoredPosition) = (Shown.AnchoredPosition, rest);
    }

    public void SetupCustomIcon(string iconName, bool resizeToNativeSize)
    {
        CustomIcon?.Object.Active = true;
        FormUtility.SetImageFromAtlas(CustomIcon, iconName, resizeToNativeSize);
    }

    /// <summary>Shows how the player has changed leagues; without a new one the old one turns grey.</summary>
    public void ChangeImages(string? oldLeagueIcon, string? newLeagueIcon)
    {
        MainParticles?.Object.LocalScale = Vector3.Zero;
        var (hasOld, hasNew) = (!string.IsNullOrEmpty(oldLeagueIcon), !string.IsNullOrEmpty(newLeagueIcon));
        UIExtentions.SetGrayScale(LeagueNewIcon, hasOld && !hasNew);
        if (!hasOld && !hasNew)
            return;
        LeagueOldIcon?.Object.Active = hasOld;
        if (hasOld)
            FormUtility.SetImageFromAtlas(LeagueOldIcon, oldLeagueIcon!);
        FormUtility.SetImageFromAtlas(LeagueNewIcon, hasNew ? newLeagueIcon! : oldLeagueIcon!);
        LeagueChanger?.Active = true;
    }

    public void SetResultDescriptionText(string text)
    {
        ResultDescriptionText?.text = text;
        ResultDescriptionText?.Object.Active = true;
    }

    /// <summary>Shows a crate with what comes beside it.</summary>
    public void SetupReward(int packCode, int redmin, int minerals)
    {
        RewardLayout?.Active = true;
        AdditionalResourcesText?.text = UIFormPackInfo.ResourcesLine(redmin, minerals);
        ContainerNameText?.text = Packs.Instance.GetPackName(packCode, withArena: false);
        if (HarvesterModelRendererController.RequestForShelf(packCode) is not { } crate)
            return;
        crate.Get<UIRenderer3DConfig>()?.rotate = true;
        Renderer?.SetObjectToRender(crate);
    }

    // How it goes

    public void Show()
    {
        if (AnimationsController is not { Works: true })
        {
            // Others wait for the end.
            InvokeUIAction(FadeOutCompletedEvent);
            return;
        }
        UpText.text = upText != "" ? upText : GlobalConstants.FormPackInfoConstants.Received;
        state = States.FadeIn;
        if (FrameMaterialRef != null)
        {
            frame = new(FrameMaterialRef) { Name = FrameMaterialRef.Name + "(Clone)" };
            foreach (var element in FrameElements)
                element.Material = frame;
        }
        AnimationsController.Fire(FadeIn);
    }

    /// <summary>Ends the presentation, once the card has arrived.</summary>
    public void Hide()
    {
        JobHelper.kill_job(turning);
        if (state != States.Stay || AnimationsController is not { Works: true })
            return;
        state = States.FadeOut;
        AnimationsController.Fire(FadeOut);
    }

    public void OnFadeInAnimationCompliteAnimatorEvent() => state = States.Stay;

    /// <summary>Nobody has tapped. Whoever is about to, must not hit what lies behind.</summary>
    public void HideUntouched()
    {
        isUntouched = true;
        Hide();
    }

    public void OnFadeOutAnimationCompliteAnimatorEvent()
    {
        state = States.None;
        Routines.Start(End(), this);

        IEnumerator<Wait?> End()
        {
            if (isUntouched)
                yield return Wait.Real(LateTap);
            InvokeUIAction(FadeOutCompletedEvent);
        }
    }

    /// <summary>Called by the clip when the card is there: whoever has a model shows it a while later.</summary>
    public void CardAppeared()
    {
        if (CardRendererData.Of(cardCode) is not { Enabled: true } settings)
        {
            (ContentType == CardType.PackItem ? PackItemAnimator : BuyItemAnimator).Fire(Pulse);
            return;
        }
        settings.GetObjectToRenderer(model =>
        {
            if (isEnding)
                ArenaObjectsPool.get.return_object_to_pool(model);
            else
                PackItemRenderer.SetObjectToRender(model);
        });
        JobHelper.kill_job(turning);
        turning = Job.make(TurnIn());
    }

    public override void FormOpened()
    {
        base.FormOpened();
        InvokeUIAction(FormOpenedEvent);
    }

    protected override void OnLateFrame()
    {
        if (state == States.FadeIn)
        {
            var scale = ContentType == CardType.PackItem ? PackItemFadeInCompletedScale : BuyTechItemFadeInCompletedScale;
            Shown.AnchoredPosition = Vector2.Lerp(start, target, PackItemPathAnimatorValue);
            Shown.Object.LocalScale = new(float.Lerp(1, scale, PackItemPathAnimatorValue));
        }
        if (state is States.FadeIn or States.FadeOut)
            frame?.Set(ShaderPropertyIDHolder.MaskTextureUV,
                new Vector4(1, 1, float.Lerp(FrameMaskTextureOffsetRange.X, FrameMaskTextureOffsetRange.Y, FramesCurrentOpacity), 0));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        isEnding = true;
        JobHelper.kill_job(turning);
        frame?.Dispose();
    }

    UIRect Shown => ContentType == CardType.PackItem ? PackItem.rectTransform : BuyTechItem.rectTransform;

    IEnumerator<Wait?> TurnIn()
    {
        yield return Wait.Game(CardVisibilityInterval);
        foreach (var card in (ReadOnlySpan<Animator>)[PackItemAnimator, BuyItemAnimator])
            if (card.IsReady)
                card.Fire(Rotate);
        AnimationsController.Fire(Render);
    }
}

using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormVorrakBattleResultConstants;

namespace Vorrak;

/// <summary>A plate with something that a battle has earned: a crate, an amount, or what the league gives.</summary>
public sealed class UIBattleResultWidget : UIBase, IItemAnimationable
{
    const float UnavailableAlphaGroup = 0.5f;
    const float CountingTime = 0.7f;
    const string CoinsIcon = "ui_shop_coins_1";

    readonly SmoothRun counting = new();

    /// <summary>Coins, league points and squad tokens, which share a plate.</summary>
    public SceneObject LeagueGroup = null!;
    public SceneObject RewardCoinsGroup = null!, LeagueRewardPointsGroup = null!, LeagueRewardTokensGroup = null!;
    public WzText RewardCoinsText = null!, LeagueRewardPointsText = null!, LeagueRewardTokensText = null!;

    /// <summary>Takes the click on a plate that holds coins alone, which looks like one with Brass.</summary>
    public SceneObject CoinsAlone = null!;

    /// <summary>Where the bubbles point that explain them.</summary>
    public UIRect RewardCoinsPopupMarker = null!, LeagueRewardPointsPopupMarker = null!, LeagueRewardTokensPopupMarker = null!;

    public WzText RewardName = null!;
    public Image Icon = null!, Back = null!;
    public UIRenderer3D ModelRenderer = null!;

    /// <summary>Glitter on Brass, and light behind whatever the player really gets.</summary>
    public SceneObject MineralsBlinksGroup = null!, Glow = null!;

    public UIItemAppearanceAnimationRootController AppearanceController = null!;

    /// <summary>The player wants to know what an amount is; the place that the answer points at.</summary>
    public static readonly UIAction<UIRect> OnCoinsInfoPopupClickedEvent = new(),
        OnLeaguePointsInfoPopupClickedEvent = new(), OnTokensInfoPopupClickedEvent = new();

    public ArenaShopData? Data { get; private set; }

    bool HasCoinsAlone => Data is RewardLeagueDataAndCoins { Coins: > 0, Points: 0, TokensChange: 0 };

    public override void RefreshUIBase<T>(T[] parameters)
    {
        if (parameters is [ArenaShopData reward, ..])
            Refresh(reward);
        else
            Data = null;
    }

    public void Refresh(ArenaShopData reward)
    {
        counting.Stop();
        Data = reward;
        var (league, isMissed) = (reward as RewardLeagueDataAndCoins, reward.RewardIsUnavailable);
        CoinsAlone.Active = HasCoinsAlone;
        LeagueGroup.Active = league != null && !HasCoinsAlone;
        RewardCoinsGroup.Active = league?.Coins > 0;
        LeagueRewardPointsGroup.Active = league is { Points: not 0 };
        LeagueRewardTokensGroup.Active = league is { TokensChange: not 0 };
        // A crate's icon is made for lists; here there is room for the crate itself.
        ModelRenderer.SetObjectToRender(reward.Code > 0 ? HarvesterModelRendererController.RequestForShelf(reward.Code) : null);
        ModelRenderer.Object.Active = ModelRenderer.ObjectToRender != null;
        var icon = HasCoinsAlone ? CoinsIcon : league == null && !ModelRenderer.Object.Active ? reward.IconId : "";
        Icon.Object.Active = icon != "" && FormUtility.SetImageFromAtlas(Icon, icon);
        MineralsBlinksGroup.Active = reward.IconId == GlobalConstants.MineralsRewardIconId && !isMissed;
        Glow.Active = !LeagueGroup.Active && !isMissed;
        Back.Rect.SizeDelta = new(0, league is { StandsAlone: true } ? HeightFor(league) - rectTransform.Size.Y : 0);

        UIExtentions.SetGrayScale(Back, isMissed);
        foreach (var picture in (ReadOnlySpan<Graphic>)[Icon, ModelRenderer.Object.Get<RawImage>()!])
        {
            UIExtentions.SetGrayScale(picture, isMissed);
            picture.Color = picture.Color with { W = isMissed ? UnavailableAlphaGroup : 1 };
        }
        WriteAmounts(1);
    }

    public void CoinsInfoPopupClicked() => InvokeUIAction(OnCoinsInfoPopupClickedEvent, HasCoinsAlone ? Icon.Rect : RewardCoinsPopupMarker);

    public void LeaguePointsInfoPopupClicked() => InvokeUIAction(OnLeaguePointsInfoPopupClickedEvent, LeagueRewardPointsPopupMarker);

    public void TokensInfoPopupClicked() => InvokeUIAction(OnTokensInfoPopupClickedEvent, LeagueRewardTokensPopupMarker);

    public void PlayAnimation(Action<IItemAnimationable> completedCallback)
    {
        if (!AppearanceController.Works)
            return;
        AppearanceController.GoToAppearanceState();
        counting.Start(CountingTime, WriteAmounts, () => WriteAmounts(1));
        if (Data is { RewardIsUnavailable: false })
            WzAudioManager.get.PlaySound2D(Data switch
            {
                RewardLeagueDataAndCoins => AudioConstants.CoinsScore,
                { Type: ArenaShopData.ShopType.Minerals } => AudioConstants.MineralScore,
                { Type: ArenaShopData.ShopType.Redmins } => AudioConstants.CrystalScore,
                _ => AudioConstants.NewCardOpened,
            });
    }

    public void StopAnimation() { }

    public void Hide()
    {
        if (AppearanceController.Works)
            AppearanceController.GoToInvisibleState(defaultSettings: true);
    }

    public bool IsPlaying() => false;

    public bool ShouldPlayAnimation() => true;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        AppearanceController.GoToInvisibleState(defaultSettings: true);
    }

    protected override void OnDestroyed() => counting.Stop();

    static float HeightFor(RewardLeagueDataAndCoins league)
    {
        const float Line = 50, Edges = 12;
        return Edges + Line * ((league.Coins > 0 ? 1 : 0) + (league.Points != 0 ? 1 : 0) + (league.TokensChange != 0 ? 1 : 0));
    }

    /// <param name="part">How far they have been counted, from 0 to 1.</param>
    void WriteAmounts(float part)
    {
        RewardName.text = Data switch
        {
            RewardLeagueDataAndCoins { Coins: var coins } when HasCoinsAlone => L10N.Format(GlobalConstants.ShopStrings.CoinsCounterText, [Counted(coins)]),
            null or RewardLeagueDataAndCoins => "",
            { RewardIsUnavailable: true, Code: > 0 } => Words.AllCellsFilled,
            { RewardIsUnavailable: true } => Words.EverydaysLimitReached,
            // The name holds the amount in whatever way the language says it.
            { Amount: > 1 } => Data.ItemName.Replace(L10N.ToDigitNumber(Data.Amount), Counted(Data.Amount), StringComparison.Ordinal),
            _ => Data.ItemName,
        };
        if (Data is not RewardLeagueDataAndCoins league)
            return;
        RewardCoinsText.text = "+" + Counted(league.Coins);
        LeagueRewardPointsText.text = Signed(Count(league.Points), Words.PointsFormat);
        LeagueRewardTokensText.text = Signed(league.TokensChange, Words.TicketsFormat);

        // The last few come slowly.
        int Count(int amount) => (int)Math.Round(amount * (1 - Math.Pow(1 - part, 2)));

        string Counted(int amount) => L10N.ToDigitNumber(Count(amount));

        static string Signed(int amount, string format) => (amount < 0 ? "-" : "+") + L10N.Format(format, [Math.Abs(amount)]);
    }

    /// <summary>What a battle changes in the league, and the coins that it brings.</summary>
    public sealed class RewardLeagueDataAndCoins : ArenaShopData
    {
        /// <summary>League points and squad tokens can be lost, too.</summary>
        public int Points, TokensChange;
        public int Coins;

        /// <summary>There is no other plate beside it, so it is only as high as its lines need.</summary>
        public bool StandsAlone;
    }
}

using Vantorel.Engine;

namespace Vorrak;

/// <summary>News that fill the screen: what has happened, with a picture or the badges of two leagues, and what the player gets for it.</summary>
public sealed class UIFormAnnouncement : UIFormCardsDiscovered
{
    const string ShopAction = "OpenShop";

    public readonly UIAction PressButtonEvent = new();

    /// <summary>A picture from the network, and what turns until it is there.</summary>
    public RawImage UrlImage = null!;
    public SceneObject Spinner = null!;

    /// <summary>With the button, a tap anywhere else does nothing.</summary>
    public UISelectableItem Button = null!;
    public SceneObject FullScreenExitTrigger = null!;

    string url = "";

    /// <summary>What the button does; empty without one.</summary>
    public string CustomActionName { get; private set; } = "";

    public void Refresh(AnnouncementData data)
    {
        ContentType = CardType.None;
        if (Sprite.Named(data.urlImageLink) != null)
            SetupCustomIcon(data.urlImageLink, resizeToNativeSize: true);
        else if (data.urlImageLink != "")
            UrlImageUpdater(data.urlImageLink, UrlImage);
        if (data.UpText != "")
            SetCustomUpText(data.UpText);
        if (data.BottomText != "")
            SetCustomBottomText(data.BottomText);
        if (data.CustomActionName != "")
        {
            FullScreenExitTrigger.Active = false;
            SetButtonTextAndVisibility(true, data.CustomActionName);
        }
        if (data.IconName != "")
            SetupCustomIcon(data.IconName, resizeToNativeSize: false);
        if (data.DescriptionText != "")
            SetResultDescriptionText(data.DescriptionText);
        if (data.urlImageLink == "")
            ChangeImages(data.ChangeImage.OldImage, data.ChangeImage.NewImage);
        if (data.Reward.isAssigned)
            SetupReward(data.Reward.Container, data.Reward.Redmin, data.Reward.Minerals);
    }

    public void SetButtonTextAndVisibility(bool visible, string actionName)
    {
        Button.Object.Active = visible;
        CustomActionName = actionName;
        if (actionName == ShopAction)
            Button.TargetText?.text = GlobalConstants.ShopStrings.ShopTitle;
    }

    /// <summary>Shows a picture of the network as soon as it is there. One that never comes leaves the wheel turning.</summary>
    public void UrlImageUpdater(string link, RawImage image)
    {
        url = link;
        Spinner.Active = true;
        var size = image.Rect.Size;
        TextureDownloadManager.get.Load(link, (int)size.X, (int)size.Y, addToPool: true, (picture, _) =>
        {
            if (!this.Alive() || link != url || picture == null)
                return;
            Spinner.Active = false;
            image.Texture = picture;
            image.Object.Active = true;
        });
    }

    // Called by the button

    public void OnClickButton() => InvokeUIAction(PressButtonEvent);

    /// <summary>What an announcement says. Whatever is empty is not shown.</summary>
    public sealed record AnnouncementData
    {
        /// <summary>A picture of the network, or a sprite's name.</summary>
        public string urlImageLink { get; init; } = "";
        public string UpText { get; init; } = "";
        public string BottomText { get; init; } = "";
        public string DescriptionText { get; init; } = "";

        /// <summary>What the button does; without a name there is none.</summary>
        public string CustomActionName { get; init; } = "";

        /// <summary>The sprite of a picture of its own.</summary>
        public string IconName { get; init; } = "";
        public ImageData ChangeImage { get; init; } = new("", "");
        public RewardData Reward { get; init; }

        /// <summary>The badges of the league before and now.</summary>
        public readonly record struct ImageData(string OldImage, string NewImage)
        {
            public bool isAssigned => OldImage != "" && NewImage != "";
        }

        /// <summary>A crate's code, Glints and Brass.</summary>
        public readonly record struct RewardData(int Container, int Redmin, int Minerals)
        {
            public bool isAssigned => (Container, Redmin, Minerals) != (0, 0, 0);
        }
    }
}

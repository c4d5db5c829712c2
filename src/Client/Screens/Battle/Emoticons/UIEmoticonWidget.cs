using Vantorel.Engine;

namespace Vantorel;

/// <summary>An emoticon with a face.</summary>
public sealed class UIEmoticonWidget : UIEmoticonBaseWidget
{
    const string EnemySquadSpriteNamePostFix = "_red";

    /// <summary>Moves the face while it is shown over a tower.</summary>
    public ClipPlayer EmoticonController = null!;

    public WzText SenderName = null!;

    /// <summary>Pictures that have the colour of the side.</summary>
    public List<Image> EmoticonStyleControlIcons = [];
    public WzFontStyle EmoticonsFontStyleOurSquad = null!, EmoticonsFontStyleOtherSquad = null!;

    public override string ReceivedSoundName => SoundName;

    public override void Dress(bool our, string? sender)
    {
        foreach (var icon in EmoticonStyleControlIcons)
            if (!our && icon.Sprite is { } sprite)
                icon.Sprite = Sprite.Named(sprite.Name + EnemySquadSpriteNamePostFix) ?? sprite;
        EmoticonController.Play();
        SenderName.text = sender ?? "";
        SenderName.WzFontStyle = our ? EmoticonsFontStyleOurSquad : EmoticonsFontStyleOtherSquad;
    }
}

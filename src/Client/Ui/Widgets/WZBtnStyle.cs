using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>How buttons of one kind look and sound. Many buttons share it.</summary>
public sealed class WZBtnStyle : Thing
{
    public const string PART_BORDER_NAME = "border";
    public const string PART_BACKGROUND_MASK_NAME = "bkg_mask";
    public const string PART_BACKGROUND_TILE_NAME = "bkg_tile";
    public const string PART_TEXT_NAME = "Text";
    public const string PART_OFFSET_COLLIDER_NAME = "offset_collider";

    static readonly Dictionary<BtnSoundPresetENUM, string> BtnSoundNameByPreset = new()
    {
        [BtnSoundPresetENUM.None] = "",
        [BtnSoundPresetENUM.Default] = "button_click",
    };

    public BtnTypeENUM BtnType;

    /// <summary>Whether the button has a label.</summary>
    public bool UseTextField;

    public WZBtnStateDescBase NormalState = new();
    public WZBtnStateDescBase HiglightedState = new();
    public WZBtnStateDescBase PressedState = new();
    public WZBtnStateDescBase DisabledState = new();

    public WzFontStyle? WzFontStyleCommonState;
    public WzFontStyle? WzFontStyleDisableState;

    public BtnSoundPresetENUM BtnSoundPreset = BtnSoundPresetENUM.Default;

    /// <summary>Wins over the preset.</summary>
    public string BtnSoundNameOverride = "";

    /// <summary>Whether a picture lies behind the border.</summary>
    public bool UseTileBack = true;
    public Sprite? TileSprite;

    /// <summary>How far that picture stays inside of the button.</summary>
    public Padding TileTransformRectOffset;

    /// <summary>Pictures keep their corners when they are stretched.</summary>
    public bool StretchedBtn = true;

    /// <summary>How the button moves from state to state.</summary>
    public AnimatorGraph? OverrideController;

    BtnLayerPartENUM[] layerOrder = [];

    /// <summary>From the lowest part to the uppermost one.</summary>
    public BtnLayerPartENUM[] LayerOrder
    {
        get => layerOrder is { Length: > 0 } ? layerOrder : layerOrder = Enum.GetValues<BtnLayerPartENUM>();
        set => layerOrder = value;
    }

    public enum BtnTypeENUM
    {
        SpriteSwap,
        ColorTint,
        /// <summary>The button makes its parts by the style.</summary>
        MultiLayer,
    }

    public enum BtnLayerPartENUM
    {
        Tile,
        Border,
        Text,
        Content,
    }

    public enum BtnSoundPresetENUM
    {
        None,
        Default,
    }

    public static string SoundName(BtnSoundPresetENUM preset, string nameOverride) => nameOverride != "" ? nameOverride : BtnSoundNameByPreset[preset];

    internal Sprite? BorderSprite(ButtonState state) => (state switch
    {
        ButtonState.Highlighted => HiglightedState,
        ButtonState.Pressed => PressedState,
        ButtonState.Disabled => DisabledState,
        _ => NormalState,
    }).MainSprite ?? NormalState.MainSprite;
}

/// <summary>One state of a style. Colours count in the normal one only.</summary>
public sealed class WZBtnStateDescBase
{
    public Sprite? MainSprite;

    /// <summary>Of the picture behind the border.</summary>
    public Vector4 MainColor = Vector4.One;
    public Vector4 BorderColor = Vector4.One;
}

using ButtonsVisibility = Vorrak.UIFormCardInfo.ButtonsVisibility;
using UseChangeButtonMode = Vorrak.CardInfoTool.UseChangeButtonMode;

namespace Vorrak;

/// <summary>What a card's page shows, as the screen that opens it wants it.</summary>
/// <param name="Level">Of the card; the player may read another one.</param>
/// <param name="UseButtonText">Nothing for the usual one.</param>
public sealed record CardPage(int Code, int Level, UseChangeButtonMode UseMode = UseChangeButtonMode.None, ButtonsVisibility Buttons = ButtonsVisibility.None,
    bool HidesProgress = false, string? UseButtonText = null, bool UseButtonIsGrey = false);

namespace Vantorel;

/// <summary>What a currency, a level or a rank is good for, in a bubble.</summary>
public sealed class UIResourcesInfoContentWidget : UIUniversalPopupInfoTextWidget;

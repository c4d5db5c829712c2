namespace Vorrak;

/// <summary>The way into a battle, over the island where it will be. It stands where the Bridge belongs.</summary>
public sealed class UIFormBattleCall : UIForm
{
    public readonly UIAction BattleEvent = new();

    public WzText Arena = null!;
    public WzText Shine = null!;
    public UISelectableItem Battle = null!;

    public void Show(int arena, int shine) => (Arena.text, Shine.text) = (L10N.GetArenaName($"{arena}", null), L10N.ToDigitNumber(shine));
}

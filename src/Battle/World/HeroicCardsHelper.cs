using System.Numerics;

namespace Vorrak;

/// <summary>The card codes that command a hero instead of deploying something, and the places of a hero's parts.</summary>
public static class HeroicCardsHelper
{
    public const int AttractorCode = 1;
    public const int AbilityCode = 2;
    public const int ActivateHeroCode = 3;

    /// <summary>What commands a hero has no levels.</summary>
    public const int OrderLevel = 1;
    public const string AttractorDeployFunc = "deploy_attractor";

    public enum Slots
    {
        none = 0,
        torso = 1,
        l_arm = 2,
        r_arm = 3,
    }

    public static bool IsSpecialCodeForHeroes(int code) => code is AttractorCode or AbilityCode or ActivateHeroCode;

    public static Slots GetSlotTypeByString(string text) => text switch
    {
        DeckStructure.TorsoSlot => Slots.torso,
        DeckStructure.LeftArmSlot => Slots.l_arm,
        DeckStructure.RightArmSlot => Slots.r_arm,
        _ => Slots.none,
    };

    /// <summary>A hero part and the point in the scene that shows it.</summary>
    public readonly record struct SelectPointWorldPositionPairData(Slots type, Vector3 worldPosition);

    /// <summary>A hero part and the point on the screen that shows it.</summary>
    public readonly record struct SelectPointSceenPositionPairData(Slots type, Vector2 screenPosition);
}

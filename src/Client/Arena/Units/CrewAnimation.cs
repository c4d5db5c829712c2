namespace Vorrak;

/// <summary>What only some can do, by its place among the special animations of "crew". Who lacks the clip does something like it.</summary>
static class CrewAnimation
{
    public const int Activation = 0, Charge = 5, ChargeAttack = 6, Prepare = 7, Jump = 8, HiddenWalk = 9, Flourish = 10, Catch = 11;
}

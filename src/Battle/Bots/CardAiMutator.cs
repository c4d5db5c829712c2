namespace Vorrak;

/// <summary>Changes how a card is judged by a little: each chosen number by a random amount, within its limits.</summary>
readonly record struct CardAiMutator(float Least, float Most)
{
    const float LargestCoefficient = 3;
    const int Coefficients = 2;
    const int Params = 13;

    /// <param name="count">How many of the card's numbers change; below 1 all.</param>
    public void Change(CardAiData card, int count, Random chance)
    {
        var chosen = new SortedSet<int>(count < 1 ? Enumerable.Range(0, Params) : []);
        // The last number changes only with all others.
        while (chosen.Count < count)
            chosen.Add(chance.Next(0, Params - 1));
        foreach (var number in chosen)
            if (number < Coefficients)
            {
                ref var coefficient = ref number == 0 ? ref card.CoofA : ref card.CoofB;
                coefficient = Change((float)coefficient, -LargestCoefficient, LargestCoefficient, chance);
            }
            else
            {
                ref var param = ref ParamOf(card, number);
                param = new(Change((float)param.Value, 0, 1, chance), Change((float)param.Weight, 0, 1, chance));
            }
    }

    float Change(float value, float low, float limit, Random chance) => Math.Clamp(value + Least + chance.NextSingle() * (Most - Least), low, limit);

    static ref CardAiParam ParamOf(CardAiData card, int number)
    {
        switch (number)
        {
            case 2: return ref card.Our.Distance;
            case 3: return ref card.Our.Actors;
            case 4: return ref card.Our.Hp;
            case 5: return ref card.Our.Dmg;
            case 6: return ref card.Our.BulletDmg;
            case 7: return ref card.Our.Density;
            case 8: return ref card.Enemy.Actors;
            case 9: return ref card.Enemy.Hp;
            case 10: return ref card.Enemy.Dmg;
            case 11: return ref card.Enemy.BulletDmg;
            default: return ref card.Enemy.Density;
        }
    }
}

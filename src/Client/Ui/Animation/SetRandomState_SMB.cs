using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets chance say how an animator goes on from the state: states that follow ask for the number that was drawn.</summary>
public sealed class SetRandomState_SMB : StateBehaviour
{
    /// <summary>The parameter that gets the number.</summary>
    public string IntPropertyName = "";

    public List<StateWeightPair> ElementsList = [];

    public override void OnEnter(Animator animator) => animator.Set(Animator.Id(IntPropertyName), Draw());

    int Draw()
    {
        var left = ElementsList.Count == 0 ? 0 : Chance.Range(0, ElementsList.Sum(one => one.Weight));
        foreach (var one in ElementsList)
            if ((left -= one.Weight) < 0)
                return one.TargetValue;
        return -1;
    }

    public sealed class StateWeightPair
    {
        public int TargetValue;

        /// <summary>How often it is drawn, against the others.</summary>
        public int Weight = 1;
    }
}

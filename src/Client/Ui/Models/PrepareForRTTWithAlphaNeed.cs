using Vantorel.Engine;

namespace Vantorel;

/// <summary>Marks a part of a model that needs another material where there is nothing behind it.</summary>
public sealed class PrepareForRTTWithAlphaNeed : Component
{
    public PrepareForRTTWithAlphaHelper.CHANGE_SCENARIO_TYPE ChangeScenario;
}

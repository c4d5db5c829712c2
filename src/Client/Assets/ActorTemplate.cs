namespace Vantorel;

/// <summary>Which template shows an actor.</summary>
static class ActorTemplate
{
    /// <param name="hasLevels">Lights look different at each level.</param>
    public static (string Code, bool AsksEnemy) Of(ActorConfig properties, bool isEnemy, bool hasLevels)
    {
        // Many shooters' bullets share one shape, which has the code that the set knows.
        var asksEnemy = isEnemy
            && (!properties.IsBullet || int.TryParse(properties.prefab_base, out var shape)
                && GlobalConstants.BulletsCodeSetWithSideDependPrefab.Contains(shape));
        return (ArenaObjectsPool.GetCodeAndPrefabTypeByActorConfig(properties, asksEnemy, hasLevels), asksEnemy);
    }
}

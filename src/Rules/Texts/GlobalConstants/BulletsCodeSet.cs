namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>Projectiles that look different when the enemy has fired them.</summary>
    public static readonly IReadOnlySet<int> BulletsCodeSetWithSideDependPrefab = new HashSet<int> { 52016, 52028, 52029, 52037, 52040 };
}

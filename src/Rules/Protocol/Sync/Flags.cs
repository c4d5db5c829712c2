namespace Vantorel;

public partial class SyncData
{
    public sealed class Flags
    {
        /// <summary>The sale that is on; null or empty without one.</summary>
        public string? sale_type;
    }
}

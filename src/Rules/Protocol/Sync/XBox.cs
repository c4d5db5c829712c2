namespace Vantorel;

public partial class SyncData
{
    /// <summary>A console player's identity. No build of ours fills it.</summary>
    public sealed class XBox
    {
        public string? name;
        public string? id;
    }
}

namespace Vantorel;

/// <summary>The answer to one game-server request that travelled through the real-time connection.</summary>
public struct GenericProxyReply
{
    /// <summary>The number that the request carried.</summary>
    public int id;

    /// <summary>The body, compressed and enciphered; null when there is an error.</summary>
    public byte[]? data;

    public string? error;

    /// <summary>The error would come again however often the request is sent.</summary>
    public bool final;
}

using System.Text;

namespace Vantorel;

public sealed partial class SocialAPI
{
    /// <summary>What players have sent each other through the games service.</summary>
    [Given]
    public sealed class GPSGameRequestResponse
    {
        public List<GPSGameRequest>? inbound, outbound;
    }

    [Given]
    public sealed class GPSGameRequest
    {
        public long CreationTimestamp, ExpirationTimestamp;
        public string? Data, RequestId, Sender;
        public List<GPSPlayer>? Recipients;
        public int Type;

        /// <summary>Null when it cannot be read.</summary>
        public byte[]? decodedData()
        {
            try
            {
                return Convert.FromBase64String(Data ?? "");
            }
            catch (FormatException e)
            {
                wzLog.Error(e);
                return null;
            }
        }

        /// <param name="cb">Hears whether something was wrong, and what the sender has written.</param>
        public void decryptData(Action<bool, Dictionary<string, string>?> cb)
        {
            // The service wraps what was wrapped already.
            var text = decodedData() is { } wrapped && CryptoUtils.ConvertFromBase64Safely(Encoding.UTF8.GetString(wrapped)) is { } bytes
                ? SharedServices.Cipher.DecryptInstantly(bytes) : null;
            var content = Json.TryRead<Dictionary<string, string>>(text, wzLog.Error);
            cb(content == null, content);
        }
    }

    [Given]
    public sealed class GPSPlayer
    {
        public string? DisplayName, PlayerId;
        public bool IsConsumed;
        public int RecipientStatus;
    }
}

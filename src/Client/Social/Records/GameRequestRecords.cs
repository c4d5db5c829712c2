using System.Text;
using System.Text.Json;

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
            Dictionary<string, string>? content = null;
            try
            {
                // The service wraps what was wrapped already.
                if (decodedData() is { } wrapped
                    && SharedServices.Cipher.DecryptInstantly(Convert.FromBase64String(Encoding.UTF8.GetString(wrapped))) is { } text)
                    content = Json.Parse<Dictionary<string, string>>(text);
            }
            catch (Exception e) when (e is FormatException or JsonException)
            {
                wzLog.Error(e);
            }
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

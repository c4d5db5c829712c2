using System.Globalization;

namespace Vantorel;

/// <summary>Keeps what players write to the makers of the game, each letter as a file. Whoever runs the server reads them.</summary>
sealed class SupportPosts(string dataFolder)
{
    const int LargestPost = 64 << 10, MostPosts = 500;

    readonly string folder = Path.Combine(dataFolder, "letters");

    public JsonMap Keep(Account from, JsonMap post)
    {
        var text = Json.Write(post);
        if (text.Length > LargestPost)
            throw new InvalidDataException("the letter is too long");
        try
        {
            Directory.CreateDirectory(folder);
            if (Directory.EnumerateFiles(folder).Count() >= MostPosts)
                throw new InvalidDataException("nobody has emptied the letter box");
            File.WriteAllText(Path.Combine(folder, $"{DateTime.UtcNow.ToString("yyyy-MM-dd-HHmmss-fff", CultureInfo.InvariantCulture)}-{from.Id}.json"), text);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Error(this, e.Message);
            throw new InvalidDataException("the letter could not be kept");
        }
        return [];
    }
}

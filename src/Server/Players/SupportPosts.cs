using System.Globalization;
using System.Text;

namespace Vantorel;

/// <summary>Keeps what players write to the makers of the game, each letter as a file. Whoever runs the server reads them.</summary>
sealed class SupportPosts(string dataFolder)
{
    const int LargestPost = 64 << 10, MostPosts = 500, MostOfPlayerADay = 5;

    readonly string folder = Path.Combine(dataFolder, "letters");
    int number; // several may come within the same moment

    public JsonMap Keep(Account from, JsonMap post)
    {
        var text = Json.Write(post);
        if (text.Length > LargestPost)
            throw new InvalidDataException("the letter is too long");
        try
        {
            Directory.CreateDirectory(folder);
            var (now, letters) = (DateTime.UtcNow, Directory.GetFiles(folder).Select(Path.GetFileName).ToList());
            var (day, end) = (now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture), $"-{from.Id}.json");
            if (letters.Count(letter => letter!.StartsWith(day) && letter.EndsWith(end)) >= MostOfPlayerADay)
                throw new InvalidDataException("so many letters in a day");
            if (letters.Count >= MostPosts)
                throw new InvalidDataException("nobody has emptied the letter box");
            // Half a letter would count as one.
            WholeFile.Write(Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{now:yyyy-MM-dd-HHmmss-fff}-{++number}{end}")),
                Encoding.UTF8.GetBytes(text));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Error(this, e.Message);
            throw new InvalidDataException("the letter could not be kept");
        }
        return [];
    }
}

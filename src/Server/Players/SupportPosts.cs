using System.Globalization;

namespace Vantorel;

/// <summary>Keeps what players write to the makers of the game, each letter as a file. Whoever runs the server reads them.</summary>
sealed class SupportPosts(string dataFolder)
{
    const int LargestPost = 64 << 10, MostPosts = 500, MostOfPlayerADay = 5;

    readonly string folder = Path.Combine(dataFolder, "letters");
    readonly Lock box = new();
    int number; // several may come within the same moment

    /// <summary>The letter as it is kept.</summary>
    public static string Write(JsonMap post) =>
        Json.Write(post) is { Length: <= LargestPost } text ? text : throw new InvalidDataException("the letter is too long");

    /// <summary>Waits for the disk, and for nothing else: any thread may call it.</summary>
    public JsonMap Keep(int from, string post)
    {
        lock (box)
        {
            var file = "";
            try
            {
                Directory.CreateDirectory(folder);
                var (now, letters) = (DateTime.UtcNow, Directory.GetFiles(folder).Select(Path.GetFileName).ToList());
                var (day, end) = (now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture), $"-{from}.json");
                if (letters.Count(letter => letter!.StartsWith(day) && letter.EndsWith(end)) >= MostOfPlayerADay)
                    throw new InvalidDataException("so many letters in a day");
                if (letters.Count >= MostPosts)
                    throw new InvalidDataException("nobody has emptied the letter box");
                file = Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{now:yyyy-MM-dd-HHmmss-fff}-{++number}{end}"));
                File.WriteAllText(file, post);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                wzLog.Error(this, e.Message);
                // Half a letter says nothing, and would count.
                Guard.Run(() => File.Delete(file));
                throw new InvalidDataException("the letter could not be kept");
            }
        }
        return [];
    }
}

namespace Vorrak;

/// <summary>The lines of a battle's log, each packed into some thirty bytes: a long battle writes tens of thousands.</summary>
sealed class LogTape
{
    const int PageBytes = 16384;

    // The longest line has fewer.
    const int LineBytes = 128;

    [Flags]
    enum Parts : byte { Line = 1, Energy = 2, PathPoint = 4, Measure = 8 }

    readonly List<byte[]> pages = [];
    readonly List<string> words = [];
    readonly Dictionary<string, int> numbers = [];

    /// <summary>Behind so many lines, on which page and at which byte.</summary>
    public readonly record struct Place(int Lines, int Page, int At);

    /// <summary>Where the next line begins. Set back, it drops all lines behind.</summary>
    public Place End { get; set; }

    /// <summary>Takes the memory for so many pages now rather than one by one.</summary>
    public void SetAside(int count)
    {
        while (pages.Count < count)
            pages.Add(new byte[PageBytes]);
    }

    public void Add(in ActorLogItem line)
    {
        if (End.At + LineBytes > PageBytes)
            End = End with { Page = End.Page + 1, At = 0 };
        if (End.Page == pages.Count)
            pages.Add(new byte[PageBytes]);
        var (page, at) = (pages[End.Page], End.At);
        page[at++] = (byte)(Parts.Line | (line.EnergyLog ? Parts.Energy : 0) | (line.PathPoint != null ? Parts.PathPoint : 0)
            | (line.M != 0 ? Parts.Measure : 0));
        foreach (var number in (ReadOnlySpan<int>)[line.Tick, (int)line.Side, line.Energy, line.ActorCode, line.ActorLevel, line.ActorId, line.X, line.Y,
            line.HP, line.NextHP, line.TargetID, NumberOf(line.ActorName), NumberOf(line.FromState), NumberOf(line.ToState), NumberOf(line.Buffs),
            NumberOf(line.Message)])
            Write(page, ref at, number);
        if (line.PathPoint is { } point)
        {
            Write(page, ref at, point.x);
            Write(page, ref at, point.y);
        }
        if (line.M != 0)
        {
            BitConverter.TryWriteBytes(page.AsSpan(at), line.M);
            at += sizeof(double);
        }
        page[at] = 0; // until another line comes here, the page ends
        End = new(End.Lines + 1, End.Page, at);
    }

    /// <summary>All lines, numbered from 1.</summary>
    public IEnumerable<ActorLogItem> Read()
    {
        var (number, pageNumber, at) = (0, 0, 0);
        while (number < End.Lines)
        {
            if (pages[pageNumber][at] == 0)
                (pageNumber, at) = (pageNumber + 1, 0);
            yield return Read(pages[pageNumber], ref at) with { NumAdded = ++number };
        }
    }

    ActorLogItem Read(byte[] page, ref int at)
    {
        var parts = (Parts)page[at++];
        // The order in which they were written.
        var line = new ActorLogItem
        {
            EnergyLog = parts.HasFlag(Parts.Energy),
            Tick = ReadNumber(page, ref at),
            Side = (ActorSide)ReadNumber(page, ref at),
            Energy = ReadNumber(page, ref at),
            ActorCode = ReadNumber(page, ref at),
            ActorLevel = ReadNumber(page, ref at),
            ActorId = ReadNumber(page, ref at),
            X = ReadNumber(page, ref at),
            Y = ReadNumber(page, ref at),
            HP = ReadNumber(page, ref at),
            NextHP = ReadNumber(page, ref at),
            TargetID = ReadNumber(page, ref at),
            ActorName = WordOf(ReadNumber(page, ref at)),
            FromState = WordOf(ReadNumber(page, ref at)),
            ToState = WordOf(ReadNumber(page, ref at)),
            Buffs = WordOf(ReadNumber(page, ref at)),
            Message = WordOf(ReadNumber(page, ref at)),
        };
        if (parts.HasFlag(Parts.PathPoint))
            line = line with { PathPoint = new(ReadNumber(page, ref at), ReadNumber(page, ref at)) };
        if (!parts.HasFlag(Parts.Measure))
            return line;
        at += sizeof(double);
        return line with { M = BitConverter.ToDouble(page, at - sizeof(double)) };
    }

    int NumberOf(string? word)
    {
        if (word == null)
            return 0;
        if (!numbers.TryGetValue(word, out var number))
        {
            words.Add(word);
            numbers[word] = number = words.Count;
        }
        return number;
    }

    string? WordOf(int number) => number == 0 ? null : words[number - 1];

    // Seven bits a byte, the lowest first; small numbers below zero are short, too.
    static void Write(byte[] page, ref int at, int number)
    {
        var rest = (uint)(number << 1 ^ number >> 31);
        for (; rest > 0x7f; rest >>= 7)
            page[at++] = (byte)(rest | 0x80);
        page[at++] = (byte)rest;
    }

    static int ReadNumber(byte[] page, ref int at)
    {
        var (value, shift) = (0u, 0);
        for (; page[at] > 0x7f; shift += 7)
            value |= (page[at++] & 0x7fu) << shift;
        value |= (uint)page[at++] << shift;
        return (int)(value >> 1) ^ -(int)(value & 1);
    }
}

namespace Vantorel.Engine;

/// <summary>Mixes what the last snapshot says. The game's thread writes snapshots, another one reads samples.</summary>
sealed class SoundMix
{
    // Changes of loudness are spread over one block, some 6 milliseconds, so that nothing clicks.
    const int BlockFrames = 256;

    // So many sounds at once are usual in a full battle.
    const int Usual = 64;

    readonly Lock exchange = new();
    readonly Lock mixing = new();
    readonly Stack<List<Sounding>> spare = new([new(Usual), new(Usual), new(Usual)]);
    readonly List<MixVoice> voices = [];
    readonly Stack<MixVoice> spareVoices = [];
    readonly Limiter limiter = new(BlockFrames);
    readonly float[] block = new float[BlockFrames * 2];
    List<Sounding>? handed;
    List<Sounding> current = new(Usual);
    int taken = BlockFrames * 2;

    /// <summary>An empty snapshot to write into.</summary>
    public List<Sounding> Begin()
    {
        lock (exchange)
            return spare.Pop();
    }

    public void Hand(List<Sounding> snapshot)
    {
        lock (exchange)
        {
            if (handed != null)
                GiveBack(handed);
            handed = snapshot;
        }
    }

    /// <summary>Left and right by turns, from -1 to 1.</summary>
    public void Read(Span<float> into)
    {
        lock (mixing)
            while (into.Length > 0)
            {
                if (taken == block.Length)
                {
                    MixBlock();
                    taken = 0;
                }
                var count = Math.Min(into.Length, block.Length - taken);
                block.AsSpan(taken, count).CopyTo(into);
                taken += count;
                into = into[count..];
            }
    }

    /// <summary>Silence at once.</summary>
    public void Clear()
    {
        lock (mixing)
        {
            Hand(Begin());
            TakeSnapshot();
            voices.Clear();
            limiter.Clear();
            taken = block.Length;
        }
    }

    void MixBlock()
    {
        TakeSnapshot();
        foreach (var sounding in current)
            VoiceOf(sounding).Follow(sounding);
        Array.Clear(block);
        for (var i = voices.Count - 1; i >= 0; i--)
        {
            if (voices[i].AddTo(block))
                continue;
            spareVoices.Push(voices[i]);
            voices.RemoveAt(i);
        }
        limiter.Run(block);
    }

    void TakeSnapshot()
    {
        lock (exchange)
        {
            if (handed == null)
                return;
            GiveBack(current);
            current = handed;
            handed = null;
        }
    }

    void GiveBack(List<Sounding> snapshot)
    {
        snapshot.Clear();
        spare.Push(snapshot);
    }

    MixVoice VoiceOf(in Sounding sounding)
    {
        foreach (var voice in voices)
            if (voice.Number == sounding.Number)
                return voice;
        var added = spareVoices.TryPop(out var old) ? old : new MixVoice();
        added.Begin(sounding);
        voices.Add(added);
        return added;
    }
}

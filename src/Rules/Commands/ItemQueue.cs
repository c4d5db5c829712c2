namespace Vantorel;

/// <summary>A queue of item codes kept as numbered keys of one object of the world. Equal codes in a row share an entry and are counted.</summary>
readonly record struct ItemQueue(LibModel Model, string Class, string Object, string Name)
{
    public int Start
    {
        get => this["_start"];
        private set => this["_start"] = value;
    }

    /// <summary>One past the last entry.</summary>
    public int End
    {
        get => this["_end"];
        private set => this["_end"] = value;
    }

    public int Code(int entry) => this[$"_{entry}"];

    public int Count(int entry) => this[$"_{entry}counter"];

    /// <summary>How many items wait, all entries together.</summary>
    public int Total()
    {
        var total = 0;
        for (var i = Start; i < End; i++)
            total += Count(i);
        return total;
    }

    public void Push(int code, bool onTop)
    {
        if (onTop && End > Start && Code(Start) != code)
        {
            for (var i = End - 1; i >= Start; i--)
                Put(i + 1, Code(i), Count(i));
            Put(Start, code, 1);
            End++;
            return;
        }
        for (var i = Start; i < End; i++)
        {
            if (Code(i) != code)
                continue;
            Put(i, code, Count(i) + 1);
            return;
        }
        Put(End, code, 1);
        End++;
    }

    /// <summary>Takes the first item; 0 from an empty queue.</summary>
    public int Pop()
    {
        var code = Code(Start);
        if (code == 0)
            return 0;
        var count = Count(Start);
        Put(Start, count == 1 ? 0 : code, count - 1);
        if (count == 1)
            Start++;
        return code;
    }

    /// <summary>The entry that holds the n-th waiting item, counted from 1; -1 when there are fewer.</summary>
    public int EntryOf(int n)
    {
        var sum = 0;
        for (var i = Start; i < End; i++)
            if ((sum += Count(i)) >= n)
                return i;
        return -1;
    }

    public void TakeOne(int entry)
    {
        if (Count(entry) > 1)
        {
            Put(entry, Code(entry), Count(entry) - 1);
            return;
        }
        for (var i = entry; i < End; i++)
            Put(i, Code(i + 1), Count(i + 1));
        this[$"_{End}"] = 0;
        End--;
    }

    void Put(int entry, int code, int count)
    {
        this[$"_{entry}"] = code;
        this[$"_{entry}counter"] = count;
    }

    int this[string key]
    {
        get => Model.Get(Class, Object, Name + key);
        set => Model.Set(Class, Object, Name + key, value);
    }
}

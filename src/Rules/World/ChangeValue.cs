namespace Vantorel;

/// <summary>One value of the world that a command has changed. Two changes are equal when they concern the same value.</summary>
public sealed class ChangeValue(string objClass, string obj, string name, int val, int old_value) : IEquatable<ChangeValue>
{
    public string Class { get; } = objClass;
    public string Object { get; } = obj;
    public string Name { get; } = name;
    public int Value { get; set; } = val;

    /// <summary>What stood there before the command's first write; 0 for nothing.</summary>
    public int OldValue { get; set; } = old_value;

    public bool Equals(ChangeValue? other) => other != null && Class == other.Class && Object == other.Object && Name == other.Name;

    public override bool Equals(object? obj) => Equals(obj as ChangeValue);

    public override int GetHashCode() => HashCode.Combine(Class, Object, Name);

    public override string ToString() => $"[ChangeValue: Class={Class}, Object={Object}, Name={Name}, Value={Value}, OldValue={OldValue}]";
}

/// <summary>What one command has changed, in the order of the first writes.</summary>
public sealed class Changes : List<ChangeValue>
{
    /// <summary>The change of one value; null when it did not change.</summary>
    public ChangeValue? Find(string objClass, string obj, string name)
    {
        foreach (var change in this)
            if (change.Class == objClass && change.Object == obj && change.Name == name)
                return change;
        return null;
    }
}

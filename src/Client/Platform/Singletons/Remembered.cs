namespace Vantorel;

/// <summary>What a screen keeps from one visit to the next. When the game starts anew it is forgotten: then somebody else may play.</summary>
public sealed class Remembered<T> : Remembered
{
    readonly T first;

    public Remembered(T first) => Value = this.first = first;

    public T Value { get; set; }

    protected override void Forget() => Value = first;
}

/// <summary>Whatever must be forgotten when the game starts anew.</summary>
public abstract class Remembered
{
    static readonly List<Remembered> All = [];

    protected Remembered() => All.Add(this);

    public static void ForgetAll() => All.ForEach(static one => one.Forget());

    protected abstract void Forget();
}

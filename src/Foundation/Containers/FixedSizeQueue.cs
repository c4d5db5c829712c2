namespace Vantorel;

/// <summary>A queue with a limit: at the limit the oldest item leaves, and subscribers are told which.</summary>
public class FixedSizeQueue<T> : Queue<T>
{
    readonly int size;

    public FixedSizeQueue(int size) : base(size) => this.size = size;

    public event Action<T>? RemoveOnSizeExceededEvent;

    public new void Enqueue(T item)
    {
        if (Count == size)
        {
            var oldest = Dequeue();
            RemoveOnSizeExceededEvent?.Invoke(oldest);
        }
        base.Enqueue(item);
    }
}

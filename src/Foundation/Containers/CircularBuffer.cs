/*
 * Keeps items in one array whose used stretch runs from tail, the oldest, to head, the newest, and
 * wraps past the array's end. Enqueue moves head and Dequeue moves tail, while the indexer, Insert
 * and RemoveAt count from the oldest and let Place find the slot. Count tells a full ring from an
 * empty one, since head stands just behind tail in both.
 */
using System.Collections;

namespace Vantorel;

/// <summary>A ring of fixed capacity: a new item at the full ring takes the place of the oldest.</summary>
public class CircularBuffer<T> : ICircularBuffer<T>, IEnumerable<T>
{
    T[] buffer;
    int head;
    int tail;

    public CircularBuffer(int capacity)
    {
        if (capacity < 0)
            throw new ArgumentOutOfRangeException(nameof(capacity), "must be positive");
        buffer = new T[capacity];
        // One step behind slot 0, so the first Enqueue lands where tail already stands.
        head = capacity - 1;
    }

    public int Count { get; private set; }

    /// <summary>A smaller capacity keeps the oldest items.</summary>
    public int Capacity
    {
        get => buffer.Length;
        set
        {
            if (value < 0)
                throw new ArgumentOutOfRangeException(nameof(value), "must be positive");
            if (value == buffer.Length)
                return;
            var moved = new T[value];
            var count = 0;
            // The oldest come out first and fill the new array from slot 0; if none move, head
            // becomes -1 and the next Enqueue still starts at 0.
            while (count < value && Count > 0)
                moved[count++] = Dequeue();
            (buffer, head, tail, Count) = (moved, count - 1, 0, count);
        }
    }

    /// <summary>Adds the newest item and returns what its place held before.</summary>
    public T Enqueue(T item)
    {
        // A ring without places has no head to move to.
        ArgumentOutOfRangeException.ThrowIfZero(buffer.Length, nameof(Capacity));
        head = (head + 1) % buffer.Length;
        var before = buffer[head];
        buffer[head] = item;
        if (Count == buffer.Length)
            tail = (tail + 1) % buffer.Length;
        else
            Count++;
        return before;
    }

    public T Dequeue()
    {
        if (Count == 0)
            throw new InvalidOperationException("queue exhausted");
        var oldest = buffer[tail];
        buffer[tail] = default!;
        tail = (tail + 1) % buffer.Length;
        Count--;
        return oldest;
    }

    public void Clear() => (head, tail, Count) = (buffer.Length - 1, 0, 0);

    public T this[int index]
    {
        get => buffer[Place(index, Count)];
        set => buffer[Place(index, Count)] = value;
    }

    public int IndexOf(T item)
    {
        for (var i = 0; i < Count; i++)
            if (EqualityComparer<T>.Default.Equals(item, this[i]))
                return i;
        return -1;
    }

    public void Insert(int index, T item)
    {
        Place(index, Count + 1);
        if (index == Count)
        {
            Enqueue(item);
            return;
        }
        // Enqueue only appends, so the newest is lifted out and put back last: X at 1 in A B C
        // gives A X B, then C.
        var newest = this[Count - 1];
        for (var i = Count - 2; i >= index; i--)
            this[i + 1] = this[i];
        this[index] = item;
        Enqueue(newest);
    }

    public void RemoveAt(int index)
    {
        Place(index, Count);
        // Older items move up one place and Dequeue drops the doubled first: A B C without
        // position 1 becomes A A C, then A C.
        for (var i = index; i > 0; i--)
            this[i] = this[i - 1];
        Dequeue();
    }

    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; i < Count; i++)
            yield return this[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// With 4 slots and tail 3, position 2 is slot 5 % 4 = 1. Max avoids a division by zero when
    /// Insert asks at capacity 0.
    /// </summary>
    int Place(int index, int below) =>
        index >= 0 && index < below ? (tail + index) % Math.Max(1, buffer.Length) : throw new ArgumentOutOfRangeException(nameof(index));
}

namespace Vantorel;

/// <summary>Hands out its smallest item first.</summary>
public interface IPriorityQueue<T>
{
    int Push(T item);
    T Pop();
    T? Peek();
    void Update(int i);
}

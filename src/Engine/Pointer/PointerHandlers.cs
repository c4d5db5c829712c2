using System.Numerics;

namespace Vantorel.Engine;

// Components that implement one of these hear of the pointer. All but Enter and Exit go to the nearest object, at or above what
// was hit, that has such a component.

public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}

public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}

/// <summary>Pressed and released over the same handler, without a drag between. Code may click a widget without any event.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent? e);
}

/// <summary>The pointer has come over the object or something below it.</summary>
public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent e);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent e);
}

/// <summary>Pressed: a drag may follow.</summary>
public interface IDragPrepare
{
    void OnDragPrepare(PointerEvent e);
}

public interface IDragBegin
{
    void OnDragBegin(PointerEvent e);
}

/// <summary>Without this one an object is not dragged.</summary>
public interface IDrag
{
    void OnDrag(PointerEvent e);
}

public interface IDragEnd
{
    void OnDragEnd(PointerEvent e);
}

public interface IWheel
{
    void OnWheel(PointerEvent e);
}

/// <summary>
/// Asked before a drag begins or the wheel turns over it. Who has no use for that direction leaves it to the next one above that has; without such a one
/// it gets it all the same.
/// </summary>
public interface IChoosesDirection
{
    bool Wants(Vector2 way);
}

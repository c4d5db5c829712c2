using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What a canvas remembers of one object below it, from one frame to the next.</summary>
struct CanvasNode
{
    /// <summary>An animation that skips a frame has not ended.</summary>
    public const byte AtRest = 2;

    public SceneObject Object;
    public UIRect? Rect;
    public Graphic? Graphic;
    public CanvasGroup? Group;
    public Mask? Mask;
    public Canvas? Canvas;

    /// <summary>The node above; the canvas itself is node 0.</summary>
    public int Parent;

    // The pose that was seen last. The canvas looks for itself, so that moving an object costs nothing but the move.
    public Vector3 Position;
    public Quaternion Rotation;
    public Vector3 Scale;
    public Vector2 Corner;

    /// <summary>How many frames it has stood still, up to <see cref="AtRest"/>.</summary>
    public byte Still;

    /// <summary>Neither turned nor stretched to one side, but possibly larger or smaller.</summary>
    public bool Upright;

    /// <summary>Where it stands in the canvas and how much larger it is there, if it is upright.</summary>
    public Vector3 Place;
    public float Zoom;

    /// <summary>
    /// From the space of its children into that of the canvas. At rest its corner lies on a whole pixel there, so all below keep their distances.
    /// </summary>
    public Matrix4x4 ToCanvas;

    /// <summary>Upright and at rest: its edges lie on whole pixels.</summary>
    public bool Sharp;

    /// <summary>How many frames its zoom has been the same. Then its pictures are painted for it, and not for each step of an animation.</summary>
    public byte Settled;
    public float PaintedZoom;

    /// <summary><see cref="Place"/> or <see cref="ToCanvas"/> is another one than in the last frame.</summary>
    public bool Placed;

    public float Alpha;
    public bool Shown;

    /// <summary>The graphic was switched on when it was last looked at.</summary>
    public bool GraphicOn;

    /// <summary>The nearest node above whose mask cuts this one; -1 for none.</summary>
    public int Cut;

    /// <summary>The same for its children.</summary>
    public int CutBelow;
    public Vector2 CutSize;

    /// <summary>What cuts its children has changed.</summary>
    public bool CutChanged;

    /// <summary>Its quads in the buffer are out of date.</summary>
    public bool Stale;
    public int First;
    public int Count;
}

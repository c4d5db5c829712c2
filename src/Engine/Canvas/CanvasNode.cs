using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What a canvas remembers of one object below it, from one frame to the next.</summary>
struct CanvasNode
{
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

    /// <summary>Where it stands in the canvas, if it is upright.</summary>
    public Vector3 Place;

    /// <summary>From the space of its children into that of the canvas. At rest its corner lies on a whole pixel there, so that all below keep their distances.</summary>
    public Matrix4x4 ToCanvas;

    /// <summary>It moves in this frame, or something above it does.</summary>
    public bool Moving;

    /// <summary>Neither turned nor scaled.</summary>
    public bool Upright;

    /// <summary>Upright and at rest: its edges lie on whole pixels.</summary>
    public bool Sharp;

    /// <summary><see cref="Place"/> or <see cref="ToCanvas"/> is another one than in the last frame.</summary>
    public bool Placed;

    public float Alpha;
    public bool Shown;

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

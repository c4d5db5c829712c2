namespace Vantorel.Engine;

/// <summary>The steps of a frame, in the order in which <see cref="MainLoop"/> takes them.</summary>
public enum FrameStep
{
    /// <summary>Window and input events; resize, pause, quit filter.</summary>
    Events,
    Clocks,
    /// <summary>Posted actions and finished loads call back.</summary>
    Posted,
    /// <summary>Pointer, key and text events reach the interface.</summary>
    Interface,
    /// <summary>OnFirstFrame of all who have not begun. Repeated before and after the late frame for those who came since.</summary>
    FirstFrames,
    /// <summary>OnFrame, by the order of the class, then by creation.</summary>
    Frames,
    /// <summary>Routines, oldest first; none that was started or stepped in this frame.</summary>
    Routines,
    /// <summary>At most three steps of <see cref="Clock.FixedDelta"/>.</summary>
    Physics,
    /// <summary>Animators and clip players write poses, then fire their events.</summary>
    Animation,
    /// <summary>Particles and trails advance.</summary>
    Particles,
    /// <summary>OnLateFrame, in the order of the frames.</summary>
    LateFrames,
    /// <summary>Dirty layouts, then changed canvas batches.</summary>
    Layout,
    /// <summary>Cameras by depth, each followed by its OnRendered.</summary>
    Cameras,
    /// <summary>Routines that wait for the end of the frame; the picture can be read.</summary>
    FrameEnd,
    /// <summary>Destroyed things get their last hooks.</summary>
    Destruction,
    /// <summary>What is heard from now on is handed to the mixing thread.</summary>
    Sound,
    /// <summary>The picture goes to the window, and the loop waits for the frame cap.</summary>
    Present,
}

namespace Vantorel;

/// <summary>Nobody sees the frames: there are only as many as keep the connection alive.</summary>
public sealed class FramesHold : Hold<FramesHold>;

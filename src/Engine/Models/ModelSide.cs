namespace Vantorel.Engine;

/// <summary>Whose colours a model wears.</summary>
public enum ModelSide { Blue, Red }

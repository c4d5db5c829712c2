namespace Vantorel.Engine;

/// <summary>The value of an attribute, and where it was written: the names in it mean what they mean there.</summary>
readonly record struct Word(string Text, ContentElement At, Scope Scope);

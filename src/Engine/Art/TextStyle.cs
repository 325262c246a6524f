namespace Lumora.Engine.Art;

/// <summary>A typeface, a size in design units and a line height as a multiple of the size.</summary>
public readonly record struct TextStyle(FontKind Font, float Size, float Line);

using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>The two colours of an icon: its lines, and the one accent.</summary>
public readonly record struct IconColours(SKColor Line, SKColor Accent);

using System.Numerics;

namespace Lumora.Desktop.Render.Arms;

/// <summary>A finger or the thumb: where it starts, its direction, the soft side, and three joints with their radii and rest angles.</summary>
sealed record Digit(Vector3 Root, Vector3 Along, Vector3 Pad, float[] Length, float[] Radius, float[] Rest);

using System.Numerics;

namespace Lumora.Engine.Platform;

/// <summary>One touch; its position is in pixels from the lower left corner.</summary>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position);

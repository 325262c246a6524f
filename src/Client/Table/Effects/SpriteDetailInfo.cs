using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>One frame and the local position at which it is shown.</summary>
public readonly record struct SpriteDetailInfo(string sprite, Vector3 position);

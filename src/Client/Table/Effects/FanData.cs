using Lumora.Engine.Effects;

namespace Lumora.Client.Table;

/// <summary>A scoring pattern to play at a seat, or in the middle at none.</summary>
public sealed record FanData(YakuType type, Direction flag)
{
    public Direction flag { get; set; } = flag;
}

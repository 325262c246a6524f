using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>A soft golden glow that highlights a tile.</summary>
public sealed class TileLight : Component
{
    protected override void OnCreate() => Object.AddComponent<EffectModel>().Clip = "tile-light";
}

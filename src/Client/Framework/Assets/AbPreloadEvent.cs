namespace Lumora.Client.Framework;

/// <summary>At what bundles are loaded in the background.</summary>
public enum AbPreloadEvent
{
    Default,
    EnterScene,
}

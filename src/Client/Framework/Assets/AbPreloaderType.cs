namespace Lumora.Client.Framework;

/// <summary>Which effects to load: those of the open table's rules.</summary>
public enum AbPreloaderType
{
    Default,
    LoadScmjScene,
    LoadGdmjScene,
    LoadCrazymjScene,
}

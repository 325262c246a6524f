namespace Lumora.Client.Lobby;

/// <summary>What a level asks for.</summary>
public enum TargetType
{
    None,
    Chi,
    Peng,
    Gang,
    Que,
    WuZi,
    Fan,
    HuPoint,
    Hu,
}

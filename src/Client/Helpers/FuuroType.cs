/*
 * Numbers melds by position: AnKong is 4 here, 5 in ActionType.
 */
namespace Lumora.Client.Helpers;

/// <summary>Kinds of meld.</summary>
public enum FuuroType
{
    Unknown,
    Chii,
    Pong,
    MinKong,
    AnKong,
    KaKong,
}

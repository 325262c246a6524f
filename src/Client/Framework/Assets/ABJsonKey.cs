/*
 * Spells the JSON properties that the bundle manager reads from both the shipped and the local
 * list.
 */
namespace Lumora.Client.Framework;

/// <summary>JSON keys of the bundle lists.</summary>
public static class ABJsonKey
{
    public const string ListKey = "abList",
        NameKey = "name",
        CrcKey = "crc",
        MD5Key = "md5",
        ResPath = "resPath",
        SizeKey = "size",
        IsAutoBuild = "isAutoBuild";
}

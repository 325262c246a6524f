/*
 * Names assets by their path inside a bundle; the path does not tell which bundle, so a load needs
 * that too.
 */
namespace Lumora.Client.Framework;

/// <summary>Where some assets lie in their bundles.</summary>
public static class AssetBundlePath
{
    public const string JZZ3D = "Art3D/JinZhongZhao/EFF_jzz",
        HallBgSpine = "Hall/Spines/HallBg/HallBgSpine",
        RoleSpine = "Hall/Spines/Role/RoleSpine",
        NewRoleSpine = "Hall/Spines/Role/NewRoleSpine",
        TabButton = "Spines/TabButton/TabButton";
}

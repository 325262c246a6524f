namespace Lumora.Client.Table;

/// <summary>Kinds of an action button's clips; the button's word follows after a hyphen.</summary>
[CalledByPatches]
public static class SpineConst
{
    public const string TanChu = "tanchu",
        ChiXu = "chixu",
        WuTeXiao = "wutexiao";
}

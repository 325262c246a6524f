namespace Lumora.Client.Table;

/// <summary>Events of the rule components (see <see cref="BaseCompt"/>).</summary>
public static class ComptMsg
{
    /// <summary>Another game type has begun: each owner checks whether its component still fits.</summary>
    public const string LOAD_COMPT = "load_compt";
}

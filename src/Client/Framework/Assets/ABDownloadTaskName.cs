namespace Lumora.Client.Framework;

/// <summary>Names of downloads that are not made up from the names of their bundles.</summary>
public static class ABDownloadTaskName
{
    /// <summary>All bundles that have changed, at login.</summary>
    public const string AllDifAb = "AllDifAb";
}

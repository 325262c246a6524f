namespace Lumora.Client.Table;

/// <summary>The table layout in use; only one exists.</summary>
public sealed class ThemeManager : Singleton<ThemeManager>
{
    [CalledByPatches]
    public ThemeType GetCurTheme() => ThemeType.NewTheme;

    /// <summary>Does nothing by itself; a code patch may replace it.</summary>
    public void CheckNowTheme() { }
}

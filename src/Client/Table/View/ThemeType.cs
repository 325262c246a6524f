namespace Lumora.Client.Table;

/// <summary>The table layouts.</summary>
public enum ThemeType
{
    OldTheme,
    NewTheme,
    Unknown,
}

namespace Lumora.Client.Framework;

/// <summary>The design size whose shape is nearest to the screen's.</summary>
public enum ScreenSize
{
    SCREEN_1280_720,
    SCREEN_1024_768,
    SCREEN_1560_720,
}

namespace Lumora.Client.Framework;

/// <summary>Draws a widget in grey, or in colour again.</summary>
public static class UIGray
{
    [CalledByPatches]
    public static void SetUIGray(Graphic? widget)
    {
        if (widget != null)
            widget.Grey = true;
    }

    public static void Recovery(Graphic? widget)
    {
        if (widget != null)
            widget.Grey = false;
    }
}

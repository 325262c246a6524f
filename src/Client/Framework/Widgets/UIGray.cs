namespace Lumora.Client.Framework;

/// <summary>Takes the colour from a widget, and gives it back.</summary>
public static class UIGray
{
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

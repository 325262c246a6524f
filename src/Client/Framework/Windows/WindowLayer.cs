namespace Lumora.Client.Framework;

/// <summary>The layers of the canvas that windows open in: "LayerTips" and so on. parts/ui-canvas.xml stacks them.</summary>
public enum WindowLayer
{
    Default,
    UI,
    Tips,
    Toast,
}

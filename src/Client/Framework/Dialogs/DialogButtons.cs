using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Visibility, captions and positions of the buttons in all question dialogs.</summary>
static class DialogButtons
{
    /// <summary>The caption of a button that is to be shown, or null.</summary>
    public static string? Caption(TipsFunc? func, string? label, bool show, string usual) =>
        func == null && label == "" && !show ? null
        : string.IsNullOrEmpty(label) ? usual
        : label;

    /// <summary>Puts cancel left of sure; a single button is centred.</summary>
    public static void Place(SceneObject cancel, SceneObject sure, float distance)
    {
        var two = cancel.ActiveSelf && sure.ActiveSelf;
        if (cancel.ActiveSelf)
            At(cancel, two ? -distance : 0);
        if (sure.ActiveSelf)
            At(sure, two ? distance : 0);

        static void At(SceneObject button, float x) => button.Transform.LocalPosition = new Vector3(x, button.Transform.LocalPosition.Y, 0);
    }
}

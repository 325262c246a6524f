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

    /// <summary>Writes the caption on the button, or hides a button without one.</summary>
    public static void Label(Button button, Text text, string? caption)
    {
        button.Object.SetActive(caption != null);
        if (caption != null)
            text.Value = caption;
    }

    /// <summary>A notice, which the player can only confirm.</summary>
    public static bool IsNotice(Button sure, Button cancel) => sure.Object.Active && !cancel.Object.Active;

    /// <summary>
    /// The back key presses the only button of a notice, or the player could not go on by keyboard. Not one that quits the game: the key
    /// itself asks about that.
    /// </summary>
    public static bool PressOnly(Button sure, TipsFunc? onSure)
    {
        TipsFunc quit = Stage.Current.Host.System.Quit;
        if (onSure == quit)
            return false;
        App.AudioManager.PlaySound(AudioPath.WinCloseNew);
        sure.OnClick.Invoke();
        return true;
    }

    /// <summary>Puts two buttons side by side; a single one is centred.</summary>
    public static void Place(SceneObject left, SceneObject right, float distance)
    {
        var two = left.ActiveSelf && right.ActiveSelf;
        if (left.ActiveSelf)
            At(left, two ? -distance : 0);
        if (right.ActiveSelf)
            At(right, two ? distance : 0);

        static void At(SceneObject button, float x) => button.Transform.LocalPosition = new Vector3(x, button.Transform.LocalPosition.Y, 0);
    }
}

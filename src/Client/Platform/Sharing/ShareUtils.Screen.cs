using System.Collections;

namespace Lumora.Client.Platform;

/// <summary>Pictures of the screen.</summary>
public static partial class ShareUtils
{
    /// <summary>Shares a picture of the screen as it is after this frame.</summary>
    /// <param name="stage">Its screen.</param>
    /// <param name="controls">They do not show in the picture, and neither does the burst of the press that has asked for it.</param>
    public static IEnumerator ShareScreen(Stage stage, CanvasGroup? controls = null)
    {
        var bursts = stage.FindComponents<ClickEffect>();
        Show(false);
        yield return Wait.EndOfFrame;
        using var picture = new Texture(Snapshot.Screen(stage));
        Show(true);
        yield return null; // encoding is slow too, so it gets a frame of its own
        var png = picture.ToPng();
        Log.Debug("截图保存");
        WeChatController.Instance.ShareImageToWX(Convert.ToBase64String(png));

        void Show(bool isShown)
        {
            controls?.Alpha = isShown ? 1 : 0;
            foreach (var burst in bursts)
                burst.Object.SetActive(isShown);
        }
    }
}

using System.Collections;

namespace Lumora.Client.Platform;

/// <summary>Pictures of the screen.</summary>
public static partial class ShareUtils
{
    /// <summary>Shares a picture of the screen as it is after this frame.</summary>
    public static IEnumerator ShareScreen(Stage stage)
    {
        yield return Wait.EndOfFrame;
        using var picture = new Texture(Snapshot.Screen(stage));
        yield return null; // encoding is slow too, so it gets a frame of its own
        var png = picture.ToPng();
        Log.Debug("截图保存");
        WeChatController.Instance.ShareImageToWX(Convert.ToBase64String(png));
    }
}

using SkiaSharp;

namespace Lumora.Client.Platform;

/// <summary>The picture on the invitation card.</summary>
public sealed class SharePicture : OverlayElement
{
    const int SharePictureWidth = 500,
        SharePictureHeight = 400;

    public Text shareGame = null!,
        shareRoom = null!;
    public SceneObject[] ShareMiniGameGroup = [];
    public Image[] ShareMiniGameAvatar = [];
    public Text[] ShareMiniGameNickName = [];

    /// <summary>The middle of the screen as a JPEG, with the first three players on it.</summary>
    public byte[] ScreenShot_ReadPixelsWithCamera()
    {
        FillShareSlots();
        shareGame.Value = GameUtils.GetCategroyDes((GameType)(TableNow.Model?.homeInfo?.Category ?? 0));
        shareRoom.Value = $"房号 {TableNow.Model?.homeInfo?.HomeId}";
        Object.SetActive(true);
        using var screen = Snapshot.Screen(Stage);
        // The card is only for the screenshot; on the table it would cover the wall.
        Object.SetActive(false);
        foreach (var slot in ShareMiniGameGroup)
            slot.SetActive(false);
        using var picture = ScaleTextureCutOut(
            screen,
            (screen.Width - SharePictureWidth) / 2f,
            (screen.Height - SharePictureHeight) / 2f,
            SharePictureWidth,
            SharePictureHeight
        );
        using var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, 75);
        return jpeg.ToArray();
    }

    /// <summary>Cuts out a region, given by its lower left corner, with bilinear sampling. What lies outside the image is left off.</summary>
    public static SKImage ScaleTextureCutOut(SKImage image, float startX, float startY, float originalWidth, float originalHeight)
    {
        (startX, startY) = (Math.Max(0, startX), Math.Max(0, startY));
        var (width, height) = (Fit(originalWidth, image.Width - startX), Fit(originalHeight, image.Height - startY));
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.DrawImage(image, -startX, startY + height - image.Height, new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();

        static int Fit(float wanted, float room) => Math.Max(1, (int)MathF.Ceiling(Math.Min(wanted, room)));
    }

    void FillShareSlots()
    {
        var seated = new[] { Direction.Front, Direction.Right, Direction.Top, Direction.Left }.Where(seat => Overlay.seats.At(seat)!.Shown);
        foreach (var (slot, seat) in seated.Take(ShareMiniGameGroup.Length).Index())
        {
            var icon = Overlay.seats.At(seat)!;
            var face = icon.IconBase.icon;
            ShareMiniGameAvatar[slot].Sprite = face.Sprite;
            ShareMiniGameAvatar[slot].Texture = face.Texture;
            ShareMiniGameNickName[slot].Value = TableNow.Model?.GetPlayerInfoByDirection(seat)?.Nickname ?? "";
            ShareMiniGameGroup[slot].SetActive(true);
        }
    }
}

/*
 * Builds the picture for a room invitation out of the live table screen. The public method fills
 * the player slots and the card's texts, shows the card just long enough to be captured, hides it
 * again and crops the capture to a fixed size. The caller receives the encoded bytes, while the
 * images in between are disposed here.
 */
using SkiaSharp;

namespace Lumora.Client.TableUi;

/// <summary>The picture on the invitation card.</summary>
public partial class GameUIView
{
    const int SharePictureWidth = 500,
        SharePictureHeight = 400;

    public SceneObject shareCard = null!;
    public Text shareGame = null!,
        shareRoom = null!;
    public SceneObject[] ShareMiniGameGroup = [];
    public Image[] ShareMiniGameAvatar = [];
    public Text[] ShareMiniGameNickName = [];

    /// <summary>The middle of the screen as a JPEG, with the first three players on it.</summary>
    public byte[] ScreenShot_ReadPixelsWithCamera()
    {
        FillShareSlots();
        shareGame.Value = GameUtils.GetCategroyDes(Game);
        shareRoom.Value = $"房号 {TableNow.Model?.homeInfo?.HomeId}";
        shareCard.SetActive(true);
        using var screen = Snapshot.Screen(Stage);
        // The card belongs to the picture; on the table it would cover the wall.
        shareCard.SetActive(false);
        // Slots are only ever switched on while filling, so they are cleared here; otherwise a
        // later picture with fewer players would still show the old ones.
        foreach (var slot in ShareMiniGameGroup)
            slot.SetActive(false);
        using var surface = SKSurface.Create(new SKImageInfo(SharePictureWidth, SharePictureHeight));
        // Centres the screen without scaling it. A 1280 by 720 screen is drawn at (-390, -160),
        // which leaves its middle 500 by 400 pixels.
        surface.Canvas.DrawImage(
            screen,
            (SharePictureWidth - screen.Width) / 2,
            (SharePictureHeight - screen.Height) / 2,
            default(SKSamplingOptions)
        );
        using var picture = surface.Snapshot();
        using var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, 75);
        return jpeg.ToArray();
    }

    void FillShareSlots()
    {
        var seated = new[] { Direction.Front, Direction.Right, Direction.Top, Direction.Left }.Where(seat =>
            GetIconByDirection(seat)!.Shown
        );
        // With three slots and four shown seats, Left is dropped. The avatar and nickname arrays
        // are read with the same index, so they need at least as many entries as the group array.
        foreach (var (slot, seat) in seated.Take(ShareMiniGameGroup.Length).Index())
        {
            var icon = GetIconByDirection(seat)!;
            var face = icon.IconBase.icon;
            ShareMiniGameAvatar[slot].Sprite = face.Sprite;
            ShareMiniGameAvatar[slot].Texture = face.Texture;
            ShareMiniGameNickName[slot].Value = TableNow.Model?.GetPlayerInfoByDirection(seat)?.Nickname ?? "";
            ShareMiniGameGroup[slot].SetActive(true);
        }
    }
}

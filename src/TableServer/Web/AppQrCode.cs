using QRCoder;

namespace Lumora.TableServer.Web;

/// <summary>Serves the QR picture that a shared big win carries.</summary>
sealed class AppQrCode : IFeature
{
    const string PicturePath = "share/app/appQrCode.png";

    /// <summary>A local server has no download page, so the code holds the game's name.</summary>
    const string Content = "翠岭麻将";

    public void Register(Paths paths, Routes routes, Hooks hooks) =>
        paths.OnFiles(
            "share",
            "image/png",
            path => path == PicturePath ? PngByteQRCodeHelper.GetQRCode(Content, QRCodeGenerator.ECCLevel.M, 8) : null,
            forGuests: true
        );
}

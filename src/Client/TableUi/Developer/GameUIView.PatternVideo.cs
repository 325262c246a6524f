namespace Lumora.Client.TableUi;

/// <summary>The overlay's player of a pattern's film, which the developer's panel starts.</summary>
public partial class GameUIView
{
    public SpineCtrl fanVideoPlayer = null!;
}

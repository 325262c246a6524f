namespace Lumora.Client.Table;

/// <summary>The lit field of the flat dashboard that shows while it is a seat's turn.</summary>
public sealed class LicenceFlag : BaseBehaviour
{
    public Image windSprite = null!;

    public bool isShowEffect => Object.ActiveSelf;

    public void Show(bool isShow) => Object.SetActive(isShow);

    public void setWind(string sprite) => windSprite.Sprite = sprite;
}

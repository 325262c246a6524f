namespace Lumora.Client.TableUi;

/// <summary>The part of the overlay that only one family of rules needs.</summary>
public abstract class BaseGameUIViewCompt : BaseCompt
{
    protected static GameUIView? GetGameUIView() => TableNow.Overlay;

    protected static GameModel? GetGameModel() => TableNow.Model;

    public virtual void Reset() { }

    public virtual void FitScreen() { }

    public virtual void UpdateUI() { }

    public virtual void UpdateReadyBtn() { }
}

namespace Lumora.Engine.Ui;

public static class Resizing
{
    /// <summary>Calls back after each resize of the window, until the component is destroyed.</summary>
    public static void WhenResized(this Component owner, Action fit)
    {
        var resized = owner.Stage.Single<FlatWorld>().Resized;
        resized.AddListener(fit);
        owner.WhenDestroyed(() => resized.RemoveListener(fit));
    }
}

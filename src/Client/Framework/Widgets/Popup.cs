namespace Lumora.Client.Framework;

/// <summary>
/// A menu or a tip that a button shows, below which it lies in the template. A press beside both closes it, and so does the back key, before
/// it closes a window. It need not be a window.
/// </summary>
public sealed class Popup : Component
{
    public void Close() => Object.SetActive(false);

    protected override void OnFrame()
    {
        // Its own button is left to do so, or its click would open it again.
        if (Stage.Host.Input.PrimaryDown && Stage.Single<FlatWorld>() is var world && !IsOn(world.HitTest(world.PointerPosition)))
            Close();
    }

    bool IsOn(SceneObject? hit) => hit?.IsWithin(Transform.Parent!.Object) == true;
}

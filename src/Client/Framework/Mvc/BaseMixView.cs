namespace Lumora.Client.Framework;

/// <summary>Base of a view with both 3D objects and widgets. It does not register with <see cref="ViewManager"/>.</summary>
public abstract class BaseMixView : BaseView
{
    [CalledByPatches]
    public Canvas mixCanvas = null!;

    [CalledByPatches]
    public SceneObject ThreeDRoot = null!;

    protected override void OnCreate()
    {
        mixCanvas =
            Transform.Find("MixCanvas")?.Object.GetComponent<Canvas>()
            ?? throw new InvalidOperationException($"\"{Object.Name}\" needs a child MixCanvas with a canvas");
        ThreeDRoot = Transform.Find("3DRoot")?.Object ?? throw new InvalidOperationException($"\"{Object.Name}\" needs a child 3DRoot");
    }
}

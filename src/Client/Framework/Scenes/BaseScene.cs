namespace Lumora.Client.Framework;

/// <summary>The root of a scene: it makes its scene the current one, and completes the change that led here.</summary>
public abstract class BaseScene : Component
{
    public abstract SceneConst GetSceneKey();

    /// <summary>With the data of the change, when the scene has started.</summary>
    public virtual void OnEnter(object?[] data) { }

    public void OnExit()
    {
        App.WindowManager.CloseAll();
        App.ViewManager.CloseAll();
    }

    protected override void OnCreate()
    {
        Log.Debug($"BaseScene OnCreate {GetSceneKey()}");
        App.SceneController.SetCurScene(GetSceneKey(), this);
    }

    protected override void OnStart() => App.SceneController.CheckDoneAction();

    protected override void OnDestroy()
    {
        Log.Debug($"BaseScene OnDestroy {GetSceneKey()}");
        OnExit();
    }
}

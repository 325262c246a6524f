namespace Lumora.Client.Framework;

/// <summary>Base of a scene's root component: makes its scene the current one and completes the scene change.</summary>
public abstract class BaseScene : Component
{
    public abstract SceneConst GetSceneKey();

    /// <summary>Called once the scene has started, with the arguments of the scene change.</summary>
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

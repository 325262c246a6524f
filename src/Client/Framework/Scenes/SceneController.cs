using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>
/// Tracks the current scene and changes scenes over several frames, holding back server messages meanwhile.
/// One change runs at a time; another is refused unless it comes through <see cref="RunSceneNext"/>.
/// </summary>
public sealed partial class SceneController : BaseBehaviour
{
    /// <summary>How long a toast stays that is shown again, in seconds.</summary>
    const float ReadingTime = 2;

    readonly Dictionary<SceneConst, ControllerConst> controllers = [];
    SceneConst curSceneKey;

    /// <summary>The template of the scene that is open or, during a change, of the next one.</summary>
    string curSceneName = "";
    BaseScene? curScene;

    /// <summary>A change has begun, and the new scene has not started yet.</summary>
    bool isLoadingScnene;

    /// <summary>Completes the running change once the new scene has started.</summary>
    Action? doneAction;

    /// <summary>The scene that <see cref="RunSceneNext"/> wants after the running change; Default for none.</summary>
    SceneConst afterwards;

    /// <summary>What a toast said during the change. The next scene shows it again, or nobody could read why the scene changed.</summary>
    string unreadToast = "";

    /// <summary>Makes the next coin room reload the table scene even if it is already open.</summary>
    public bool needForceChangeScene;

    public static SceneController Instance
    {
        get
        {
            var slot = Stage.Current.Single<Slot>();
            if (slot.Value != null)
                return slot.Value;
            var home = new SceneObject(nameof(SceneController));
            home.KeepOnLoad();
            return slot.Value = home.AddComponent<SceneController>();
        }
    }

    public static string? GetSceneName(SceneConst key) =>
        key switch
        {
            SceneConst.Hall => SceneName.NewHallScene,
            SceneConst.Loading => SceneName.LoadingScene,
            SceneConst.Game => SceneName.GameScene3D,
            _ => null,
        };

    /// <summary>Sets the controller that listens to events while the scene is open.</summary>
    public void Register(SceneConst sceneKey, ControllerConst controllerKey) => controllers.Add(sceneKey, controllerKey);

    public BaseScene? GetCurScene() => curScene.IsAlive() ? curScene : null;

    public SceneConst GetCurSceneKey() => curSceneKey;

    public string GetCurSceneName() => curSceneName;

    public bool IsChanging => isLoadingScnene;

    public void SetCurScene(SceneConst sceneKey, BaseScene scene)
    {
        ControllerOf(curSceneKey)?.RemoveListener();
        curSceneKey = sceneKey;
        curScene = scene;
        if (ControllerOf(sceneKey) is not { } controller)
            return;
        controller.Init();
        controller.AddListener();
    }

    public void EnterHall(bool isLogin = false)
    {
        Statistic.LobbyEntered(afterLogin: isLogin);
        RunScene(SceneConst.Hall);
    }

    [CalledByPatches]
    public void EnterGame()
    {
        if (curSceneKey != SceneConst.Game)
            RunScene(SceneConst.Game);
    }

    public void RunScene(SceneConst key) => RunSceneWithParamsAndAcitons(key, null);

    public void RunSceneWithParams(SceneConst key, params object?[] data) => RunSceneWithParamsAndAcitons(key, null, data);

    public void RunSceneWithAciton(SceneConst key, Action action) => RunSceneWithParamsAndAcitons(key, action);

    public void RunSceneWithParamsAndAcitons(SceneConst key, Action? action, params object?[] data)
    {
        Log.Debug($"RunScene  --------- {key}");
        if (isLoadingScnene || doneAction != null)
        {
            Log.Error($"this.isLoadingScnene is loading now {isLoadingScnene}");
            return;
        }
        if (GetSceneName(key) is not { } name)
        {
            Log.Error("未知的场景名称");
            return;
        }
        if (FeatureHooks.Current.KeepsSceneChange(key, () => RunSceneWithParamsAndAcitons(key, action, data)))
            return;
        needForceChangeScene = false;
        App.SocketMessageHandler.SetIsLoading(true);
        isLoadingScnene = true;
        curSceneName = name;
        if (FeatureHooks.Current.PrepareScene.TryGetValue(key, out var prepare))
            prepare(Load);
        else
            Load();

        void Load() => StartRoutine(LoadScene(name, Complete));

        void Complete()
        {
            GetCurScene()?.OnEnter(data);
            action?.Invoke();
        }
    }

    /// <summary>Changes scene now, or after the running change. Logout uses it, because its change must not be refused.</summary>
    public void RunSceneNext(SceneConst key)
    {
        if (isLoadingScnene || doneAction != null)
            afterwards = key;
        else
            RunScene(key);
    }

    /// <summary>Replaces the scene over several frames, so that no single one takes long.</summary>
    public IEnumerator LoadScene(string sceneName, Action done)
    {
        App.WindowManager.CloseAll();
        App.WindowManager.Open(WindowConst.ChangeSceneWindow);
        FeatureHooks.Current.RaiseSceneLoading(sceneName);
        yield return Preload(sceneName);
        yield return null;

        doneAction = done;
        var load = Stage.Scenes.Load(sceneName);
        load.AllowActivation = false;
        Log.Debug($"Pro 1 :{load.Progress}");
        var window = App.WindowManager.GetWindow<ChangeSceneWindow>(WindowConst.ChangeSceneWindow);
        while (!load.Done)
        {
            Log.Debug($"Pro 2 :{load.Progress}");
            window?.SetProgress(load.Progress * 100);
            if (load.Progress >= SceneLoad.Ready)
            {
                window?.ShowBg();
                BaseWindow.CurDisplayWindowCount = 0;
                load.AllowActivation = true;
                break;
            }
            yield return null;
        }
        if (App.WindowManager.GetWindow<ToastWindow>(WindowConst.ToastWindow) is { IsForNextScene: true } toast)
            unreadToast = toast.tipsText.Value;
        App.ViewManager.Clear();
        App.WindowManager.Clear();
        FeatureHooks.Current.RaiseSceneUnloading();
        AssetBundleMgr.Instance.ClearState();
        // What the new scene draws in its first frames is in use.
        for (var i = 0; i < 5; i++)
            yield return null;
        Stage.Single<FlatWorld>().Art.UnloadUnused();
        AsyncImageManager.Instance.UnloadPixels();
        FeatureHooks.Current.RaiseSceneLoaded(sceneName);
    }

    /// <summary>Called when the new scene has started: completes the change, then releases the held server messages.</summary>
    public void CheckDoneAction()
    {
        // Cleared before it runs: the callback may start the next change, and a failing one must not block later changes.
        var done = doneAction;
        doneAction = null;
        isLoadingScnene = false;
        try
        {
            done?.Invoke();
        }
        catch (Exception e)
        {
            Log.Error($"The completion of the change to {curSceneName} failed: {e}");
        }
        if (!isLoadingScnene && afterwards != SceneConst.Default)
        {
            var next = afterwards;
            afterwards = SceneConst.Default;
            RunScene(next);
        }
        if (isLoadingScnene)
            return;
        ShowUnreadToast();
        App.SocketMessageHandler.SetIsLoading(false);
        AssetBundleMgr.Instance.PreloadWithEvent(AbPreloadEvent.EnterScene);
    }

    void ShowUnreadToast()
    {
        if (unreadToast != "" && !App.WindowManager.IsShow(WindowConst.ToastWindow))
            App.WindowManager.Open(WindowConst.ToastWindow, new ToastData { tips = unreadToast, time = ReadingTime });
        unreadToast = "";
    }

    BaseController? ControllerOf(SceneConst scene) =>
        controllers.TryGetValue(scene, out var key) ? App.ControllerManager.GetController<BaseController>(key) : null;

    sealed class Slot
    {
        public SceneController? Value;
    }
}

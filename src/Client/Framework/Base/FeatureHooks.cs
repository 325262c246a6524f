namespace Lumora.Client.Framework;

/// <summary>
/// The points at which the framework calls features without naming them. Features subscribe in an <see cref="IFeatureSetup"/>;
/// handlers run in the order of the setup classes' full names.
/// </summary>
public sealed class FeatureHooks
{
    static readonly Type[] setups =
    [
        .. typeof(FeatureHooks)
            .Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IFeatureSetup)))
            .OrderBy(type => type.FullName, StringComparer.Ordinal),
    ];

    public FeatureHooks()
    {
        foreach (var setup in setups)
            ((IFeatureSetup)Activator.CreateInstance(setup)!).Register(this);
    }

    public static FeatureHooks Current => Stage.Current.Single<FeatureHooks>();

    // ---- login and logout ----

    /// <summary>Before the models are told of a login: create here the models that need to be told.</summary>
    public event Action? UserLoggingIn;

    /// <summary>After the models have been told of a login.</summary>
    public event Action? UserLoggedIn;

    /// <summary>After the models have been told of a logout.</summary>
    public event Action? UserLoggedOut;

    /// <summary>It is another day on the server: ask it again for whatever belongs to a day.</summary>
    public event Action? DayChanged;

    // ---- scenes and windows ----

    /// <summary>Work that must finish before a scene starts to load. It calls the given action when it is done.</summary>
    public Dictionary<SceneConst, Action<Action>> PrepareScene { get; } = [];

    /// <summary>Asked before each scene change. True if the feature keeps it, to make it later.</summary>
    public Func<SceneConst, Action, bool> KeepsSceneChange { get; set; } = (_, _) => false;

    /// <summary>The named scene starts to load; the old one still exists.</summary>
    public event Action<string>? SceneLoading;

    /// <summary>The old scene is about to be destroyed: drop what was cached from it.</summary>
    public event Action? SceneUnloading;

    /// <summary>The named scene has run for a few frames.</summary>
    public event Action<string>? SceneLoaded;

    /// <summary>A video has begun (true) or ceased (false) to cover the whole screen.</summary>
    public event Action<bool>? ScreenCovered;

    /// <summary>Any window was closed.</summary>
    public event Action? WindowClosed;

    // ---- asset bundles and sound ----

    /// <summary>The check at login found no bundle to download.</summary>
    public event Action? BundlesUpToDate;

    /// <summary>Progress of the bundle download at login.</summary>
    public event AbProgressListener? BundleDownloadProgress;

    /// <summary>Progress of opening bundles at login, in percent.</summary>
    public event Action<float>? BundlePreloadProgress;

    /// <summary>Which bundles to load in the background once the table scene is open.</summary>
    public Func<AbPreloaderType> TablePreloadType { get; set; } = () => AbPreloaderType.Default;

    /// <summary>Whether tiles are called out with the newer of the two voice recordings.</summary>
    public Func<bool> UsesNewVoice { get; set; } = () => false;

    // ---- raised by the framework ----

    internal void RaiseUserLoggingIn() => UserLoggingIn?.Invoke();

    internal void RaiseUserLoggedIn() => UserLoggedIn?.Invoke();

    internal void RaiseUserLoggedOut() => UserLoggedOut?.Invoke();

    internal void RaiseDayChanged() => DayChanged?.Invoke();

    internal void RaiseSceneLoading(string sceneName) => SceneLoading?.Invoke(sceneName);

    internal void RaiseScreenCovered(bool covered) => ScreenCovered?.Invoke(covered);

    internal void RaiseSceneUnloading() => SceneUnloading?.Invoke();

    internal void RaiseSceneLoaded(string sceneName) => SceneLoaded?.Invoke(sceneName);

    internal void RaiseWindowClosed() => WindowClosed?.Invoke();

    internal void RaiseBundlesUpToDate() => BundlesUpToDate?.Invoke();

    internal void RaiseBundleDownloadProgress(float downloaded, float total, float progress) =>
        BundleDownloadProgress?.Invoke(downloaded, total, progress);

    internal void RaiseBundlePreloadProgress(float percent) => BundlePreloadProgress?.Invoke(percent);
}

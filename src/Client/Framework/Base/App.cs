namespace Lumora.Client.Framework;

/// <summary>
/// Service locator for all managers. Each feature adds its own accessors in its folder (<c>App.Economy.cs</c>);
/// a plain manager without a singleton base lives in <see cref="Own{T}"/>.
/// </summary>
public static partial class App
{
    public static GlobalData GlobalData => Own<GlobalData>();
    public static DeviceManager DeviceManager => Own<DeviceManager>();
    public static LocalStorages LocalStorage => Own<LocalStorages>();
    public static DisplayUtils DisplayUtils => Own<DisplayUtils>();

    public static MessageCenter MessageCenter => MessageCenter.Instance;
    public static ViewManager ViewManager => ViewManager.Instance;
    public static StringUtils StringUtils => StringUtils.Instance;

    [CalledByPatches]
    public static UnicodeUtils UnicodeUtils => UnicodeUtils.Instance;

    public static DateUtils DateUtils => DateUtils.Instance;
    public static CommonUtils CommonUtils => CommonUtils.Instance;

    public static WindowManager WindowManager => WindowManager.Instance;
    public static ControllerManager ControllerManager => ControllerManager.Instance;
    public static SceneController SceneController => SceneController.Instance;
    public static AudioManager AudioManager => AudioManager.Instance;
    public static FileUtils FileUtils => FileUtils.Instance;

    /// <summary>Returns a manager that is created on first use and kept as long as the game runs.</summary>
    static T Own<T>()
        where T : class, new() => Stage.Current.Single<T>();
}

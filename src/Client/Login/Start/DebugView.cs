/*
 * Lets a developer choose environment, channel and client version, then sign in with a typed id.
 * OnStart fills the controls from the present settings and runs two toggle handlers once; after
 * that each handler writes its choice into GlobalConst or App.GlobalData. OnClickLogin passes the
 * id to the LoginManager and hides the panel.
 */
using System.Globalization;

namespace Lumora.Client.Login;

/// <summary>For developers: signs in by a typed id, on another environment or as another channel.</summary>
public sealed class DebugView : BaseBehaviour
{
    /// <summary>
    /// Bounds only the random id suggested in OnStart; an id typed by hand is not checked against
    /// it.
    /// </summary>
    const int MostTypedId = 99999;

    public TextInput IDInputFiled = null!,
        VersionInputFiled = null!;

    /// <summary>Toggles named after environments and channels.</summary>
    public ToggleGroup toggleGroup = null!,
        ChannelToggleGroup = null!;
    public Toggle? abDebugToggle;
    public SceneObject[] hideObjs = [];

    protected override void OnCreate()
    {
        // Without pcDebug the listed objects stay visible and the test channel is not preset.
        if (!GlobalConst.pcDebug)
            return;
        foreach (var hidden in hideObjs)
            hidden.SetActive(false);
        GlobalConst.testChannel = GlobalConst.ChannelId;
        GlobalConst.testVerClient = GlobalConst.VerClient;
    }

    protected override void OnStart()
    {
        IDInputFiled.Value = Stage.Current.Random.Next(1, MostTypedId).ToString(CultureInfo.InvariantCulture);
        GlobalConst.testVerClient = GlobalConst.VerClient;
        VersionInputFiled.Value = GlobalConst.GetVerClient();
        // The panel starts from what the settings say.
        foreach (var toggle in toggleGroup.Object.GetComponentsInChildren<Toggle>())
            if (toggle.Object.Name == App.GlobalData.env)
                toggle.IsOn = true;
        abDebugToggle?.IsOn = GlobalConst.isPCABDebugTest;
        // Called directly so that the chosen environment and channel apply even if no toggle has
        // changed.
        OnClickToggle();
        OnClickChannelToggle();
    }

    void OnClickLogin()
    {
        var id = IDInputFiled.Value;
        Log.Debug($"点击按钮{id}");
        var player = PlayerInfoMgr.Instance;
        player.SetIsFromDebugLoginValue(true);
        // Compares with the id of the previous login, so it must run before the next line stores
        // the new one; after it the answer would be true every time.
        player.SetIsFromSameDebugLoginID(id == App.LocalStorage.GetString(LocalStorageKey.DebugIDKey));
        App.LocalStorage.SetString(LocalStorageKey.DebugIDKey, id);
        App.LoginManager.StartLogin(new() { type = LoginRequestType.Default, code = id });
        Object.SetActive(false);
    }

    void OnClickToggle()
    {
        if (Chosen(toggleGroup) is { } env)
            App.GlobalData.ChangeEnv(env);
    }

    void OnClickChannelToggle()
    {
        if (Chosen(ChannelToggleGroup) is { } channel)
            App.GlobalData.ChangeDebugChannel(channel);
    }

    void OnClickABDebugToggle()
    {
        if (abDebugToggle == null)
            return;
        GlobalConst.isPCABDebugTest = abDebugToggle.IsOn;
        Log.Debug($"isPCABDebugTest {GlobalConst.isPCABDebugTest}");
    }

    void OnValueChange(string str) => GlobalConst.testVerClient = VersionInputFiled.Value;

    void OnTest1()
    {
        // Text that is no whole number, or too large for a long, is passed over silently.
        if (long.TryParse(IDInputFiled.Value, out var number))
            Log.Debug(App.StringUtils.ConvertToChineseUnit(number, 1));
    }

    void OnTest2()
    {
        App.RoleInfoManager.OpenRoleInfo(GameContext.Uid, RoleInfoScene.None);
        App.SceneController.RunScene(SceneConst.Hall);
        Log.Debug($"Screen.width {Stage.Host.Screen.Width} {Stage.Host.Screen.Height}");
    }

    /// <summary>Deletes all settings, and opens the mini-program where a prize code is fetched.</summary>
    void DeleteAll()
    {
        App.LocalStorage.DeleteAll();
        Log.Debug("LocalStorage.DeleteAll");
        ShareUtils.LaunchMiniGame(CarnivalMgr.PrizeCodeQuery);
    }

    /// <summary>
    /// The choice is the object's name, so renaming a toggle changes what is selected. Null when no
    /// toggle is on, and the callers then keep the present setting.
    /// </summary>
    static string? Chosen(ToggleGroup group) =>
        group.Object.GetComponentsInChildren<Toggle>().FirstOrDefault(toggle => toggle.IsOn)?.Object.Name;
}

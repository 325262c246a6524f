using Lumora.Client.Platform;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.World;
using Lumora.TableServer.Accounts;

namespace Lumora.Desktop;

/// <summary>Tells in a window why the game cannot start: a player who started it from its icon sees no console.</summary>
static class FailureNotice
{
    const string InUse = "游戏已经打开了",
        HowToGoOn = "请回到已经打开的游戏窗口。";

    /// <summary>The players' data cannot be opened. Returns when the player has read why.</summary>
    public static void Tell(GameWindow window, Stage stage, IOException fault)
    {
        if (fault is NewerDataException)
            Show(window, stage, "请更新游戏", "您的存档由更新版本的游戏保存，这个旧版本无法读取。存档完好无损，请用新版本打开。");
        else
            Show(window, stage, "无法打开存档", "请检查磁盘空间和存档目录的权限，然后重新启动游戏。详细原因见 log.txt");
    }

    /// <summary>The game already runs with this profile, whose files belong to that other run.</summary>
    public static void TellInUse()
    {
        FailureMessage.Tell($"{HowToGoOn}要以另一位玩家的身份再开一个，请用 --profile 名字 启动。", InUse + "。");
        // Windows has shown a message box. On Linux only a window reaches a player who reads no console.
        if (!OperatingSystem.IsLinux() || !Console.IsErrorRedirected || !NativeWindow.CanOpen)
            return;
        using var window = new GameWindow(InUse, (960, 540));
        using var stage = new Stage(new NoticeMachine());
        Show(window, stage, InUse, HowToGoOn);
    }

    static void Show(GameWindow window, Stage stage, string title, string detail)
    {
        var notice = HostQuestion.Tell(title, detail);
        stage.InputStep += () =>
        {
            if (!notice.IsAlive())
                stage.Host.System.Quit();
        };
        window.Run(stage, () => true);
    }

    /// <summary>A machine that leaves the profile's files alone.</summary>
    sealed class NoticeMachine : Engine.Platform.Host
    {
        public override ILogSink Log { get; } = new LogList();
        public override IInput Input { get; } = new WindowInput();
        public override IAudioDevice Audio { get; } = new HeadlessAudio();
        public override WindowScreen Screen { get; } = new();
        public override DesktopSystem System { get; } = new();
        public override string AssetsFolder => WorldFiles.Root;
        public override string DataFolder => Path.Combine(Path.GetTempPath(), "Lumora");
    }
}

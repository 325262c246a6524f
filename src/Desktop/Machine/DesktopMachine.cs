using Lumora.Desktop.Host;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.World;

namespace Lumora.Desktop.Machine;

/// <summary>The engine's access to the real machine: window, audio and disk. Needs an open window.</summary>
public sealed class DesktopMachine : Engine.Platform.Host
{
    readonly WindowInput devices = new();
    readonly FileLog log;
    readonly bool ownsLog;
    readonly SoundThread sounds;

    /// <param name="profile">Names the folder of the player's data.</param>
    /// <param name="log">The program's log; null makes one for this machine alone.</param>
    public DesktopMachine(string profile, FileLog? log = null)
    {
        Input = new(devices);
        DataFolder = ProfileFolder.Make(profile);
        ownsLog = log == null;
        this.log = log ??= new FileLog(DataFolder);
        sounds = new SoundThread(log);
    }

    public override ILogSink Log => log;
    public override BackKeyFilter Input { get; }

    /// <summary>The player has done more than one frame can show.</summary>
    public bool InputWaits => devices.Waits;

    public override IAudioDevice Audio => sounds;
    public override WindowScreen Screen { get; } = new();
    public override DesktopSystem System { get; } = new();
    public override string AssetsFolder => WorldFiles.Root;
    public override string DataFolder { get; }

    public override string PicturesFolder
    {
        get
        {
            string folder = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures);
            return Directory.Exists(folder) ? folder : DataFolder;
        }
    }

    public override void Dispose()
    {
        sounds.Dispose();
        if (ownsLog)
            log.Dispose();
    }
}

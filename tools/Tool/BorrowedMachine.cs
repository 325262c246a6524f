using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.Engine.Platform;

namespace Lumora.Tool;

/// <summary>Lends the window's machine to one stage after another; a script supplies its own input and system.</summary>
sealed class BorrowedMachine(DesktopMachine real, ILogSink log, string? data = null, IInput? input = null, ISystem? system = null) : Host
{
    public override ILogSink Log => log;
    public override IInput Input => input ?? real.Input;
    public override IAudioDevice Audio => real.Audio;
    public override IScreen Screen => real.Screen;
    public override ISystem System => system ?? real.System;
    public override string AssetsFolder => Game.Assets;
    public override string DataFolder => data ?? real.DataFolder;
}

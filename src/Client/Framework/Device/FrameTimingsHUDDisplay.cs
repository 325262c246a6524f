using Lumora.Engine.Platform;

namespace Lumora.Client.Framework;

/// <summary>For developers: how long the last frame took. It warns of every slow frame, so the log viewer shows it on request only.</summary>
public sealed class FrameTimingsHUDDisplay : Component
{
    /// <summary>In milliseconds. Developer mode does not limit the frame rate, so a frame can be shorter than a 60th of a second.</summary>
    const float SlowFrame = 14;

    public Text timings = null!;

    protected override void OnFrame()
    {
        FrameTiming last = Stage.Host.Screen.LastFrame;
        var ms = Stage.Clock.DeltaTime * 1000;
        timings.Value = $"\nCPU:{last.Cpu:00.00}\nRender Thread:{last.Render:00.00}\n上一帧耗时:{ms}";
        if (ms > SlowFrame)
            Log.Warn($"Last Frame Run Time Warning:{ms}");
    }
}

using System.Globalization;
using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>The screen size in design units, the platform and the device level. The size follows window resizes.</summary>
public sealed class DeviceManager
{
    /// <summary>Screens of this shape or wider are long. A 16:9 screen may miss its ratio by a pixel, so it is a little more than that.</summary>
    const float LongShape = 1.7796667f;

    int width,
        height;
    float matchWidthOrHeight,
        screenWidth,
        screenHeight;
    string loggedLevel = "";

    public DeviceManager() => Measure();

    /// <summary>1: match the design height (wider screens show more). 0: match the design width (narrower screens).</summary>
    public float GetMatchWidthOrHeight()
    {
        Measure();
        return matchWidthOrHeight;
    }

    public float GetScreenWidth()
    {
        Measure();
        return screenWidth;
    }

    public float GetScreenHeight()
    {
        Measure();
        return screenHeight;
    }

    /// <summary>True for screens wider than 16:9.</summary>
    public bool GetIsLongDevice()
    {
        Measure();
        return screenWidth / screenHeight > LongShape;
    }

    /// <summary>The lobby's left safe margin.</summary>
    public float GetLeftBarWidth() => GetIsLongDevice() ? 50 : 0;

    public ScreenSize GetScreenSize() =>
        GetIsLongDevice() ? ScreenSize.SCREEN_1560_720
        : matchWidthOrHeight == 0 ? ScreenSize.SCREEN_1024_768
        : ScreenSize.SCREEN_1280_720;

    [CalledByPatches]
    public Vector3 ScreenPosToGamePos(Vector2 screenPos)
    {
        Measure();
        return new(screenWidth * screenPos.X / width, screenHeight * screenPos.Y / height, 0);
    }

    /// <summary>Switches to full screen at this height in pixels, keeping the aspect ratio.</summary>
    public void SetScreenResolution(int targetScreenHeight)
    {
        Measure();
        var columns = (int)MathF.Ceiling((float)targetScreenHeight / height * width);
        Stage.Current.Host.Screen.SetResolution(columns, targetScreenHeight);
        Log.Trace($"SetScreenResolution {columns} {targetScreenHeight}");
    }

    /// <summary>Does nothing by itself; a code patch may replace it.</summary>
    [CalledByPatches]
    public void InitScreenResolution() { }

    /// <summary>The game never runs in a development environment of its own.</summary>
    public bool GetIsEditor() => false;

    /// <summary>The game runs as the phone build; the desktop host emulates the phone's services.</summary>
    public RunningPlatform GetRunningPlatform() => Platform;

    /// <summary>Tests override it to exercise other platforms' code.</summary>
    public RunningPlatform Platform { get; set; } = RunningPlatform.Android;

    /// <summary>On the phones the host rates the device; every other platform counts as fast.</summary>
    public DeviceLevel GetDeviceLevel() => Platform is RunningPlatform.Android or RunningPlatform.Ios ? AskDeviceLevel() : DeviceLevel.High;

    DeviceLevel AskDeviceLevel()
    {
        var answer = Android.SendToJava(AndroidType.GetDeviceLevel);
        if (answer.Length == 0)
            return DeviceLevel.Unknown;
        // Every report of a listener's run time asks, so that only a new answer is logged.
        if (answer != loggedLevel)
            Log.Trace($"strLevel is {answer}");
        loggedLevel = answer;
        return int.TryParse(answer, NumberStyles.Integer, CultureInfo.InvariantCulture, out var level)
            ? (DeviceLevel)level
            : DeviceLevel.Unknown;
    }

    void Measure()
    {
        var screen = Stage.Current.Host.Screen;
        var (w, h) = (Math.Max(1, screen.Width), Math.Max(1, screen.Height));
        if (w == width && h == height)
            return;
        (width, height) = (w, h);
        const float designWidth = GlobalConst.DesignScreenWidth,
            designHeight = GlobalConst.DesignScreenHeight;
        // A screen that misses the shape by a pixel has it.
        if ((double)((float)w / h) + 0.001 > (double)designWidth / designHeight)
            (matchWidthOrHeight, screenWidth, screenHeight) = (1, designHeight * w / h, designHeight);
        else
            (matchWidthOrHeight, screenWidth, screenHeight) = (0, designWidth, designWidth * h / w);
        Log.Trace($"matchWidthOrHeight {matchWidthOrHeight} width {screenWidth} height {screenHeight}");
        Log.Trace($"screen width {w} height {h}");
    }
}

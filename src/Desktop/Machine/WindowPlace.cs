using System.Numerics;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>Where the game opens, and how large: in the middle of the main screen, which may lie beside another one.</summary>
public static class WindowPlace
{
    /// <summary>Pixels that the window's frame and a task bar take.</summary>
    const int Frame = 16,
        FrameAndBar = 100;

    /// <summary>The part of the screen that a large window covers at most, so that the desktop stays visible.</summary>
    const float LargestPart = .8f;

    /// <summary>The main screen is the window library's first.</summary>
    const int MainScreen = 0;

    static readonly int[] large = [2560, 1920, 1600],
        small = [1280, 1152, 1024, 960, 800];

    /// <summary>The screen that the game fills, as it was then, and the size that the window had before.</summary>
    static (Vector2 Corner, int Width, int Height) filled;
    static (int Width, int Height) own;

    /// <summary>The screen has changed meanwhile, so the window's former place may be gone.</summary>
    static bool hasFollowed;

    /// <param name="wanted">The size that the player has chosen, unless the screen has become too small for it.</param>
    /// <returns>The size that it asked for.</returns>
    public static (int Width, int Height) Take((int Width, int Height)? wanted = null)
    {
        Vector2 corner = Raylib.GetMonitorPosition(MainScreen);
        int width = Raylib.GetMonitorWidth(MainScreen),
            height = Raylib.GetMonitorHeight(MainScreen);
        (int wide, int high) = SizeOn(width, height, wanted);
        Raylib.SetWindowSize(wide, high);
        Raylib.SetWindowPosition((int)corner.X + (width - wide) / 2, (int)corner.Y + (height - high) / 2);
        return (wide, high);
    }

    public static void ToggleWholeScreen()
    {
        bool returns = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        if (!returns)
            (own, filled) = ((Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), CurrentScreen());
        Raylib.ToggleBorderlessWindowed();
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow); // or the window would also cover the program that the player turns to
        if (returns && hasFollowed)
            Take(own);
        hasFollowed = false;
    }

    /// <summary>
    /// Fills the screen anew when it has got another size or was unplugged. The window system does not: to it the game is a window like any
    /// other.
    /// </summary>
    public static void FollowScreen()
    {
        if (!Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode) || Raylib.IsWindowMinimized())
            return;
        var now = CurrentScreen();
        if (now == filled || now.Width == 0)
            return;
        (filled, hasFollowed) = (now, true);
        Raylib.SetWindowPosition((int)now.Corner.X, (int)now.Corner.Y);
        Raylib.SetWindowSize(now.Width, now.Height);
    }

    static (Vector2 Corner, int Width, int Height) CurrentScreen()
    {
        int screen = Raylib.GetCurrentMonitor();
        return (Raylib.GetMonitorPosition(screen), Raylib.GetMonitorWidth(screen), Raylib.GetMonitorHeight(screen));
    }

    /// <summary>The wanted size if it fits the screen, else the greatest common one that suits it.</summary>
    public static (int Width, int Height) SizeOn(int width, int height, (int Width, int Height)? wanted = null)
    {
        if (wanted is var (ownWidth, ownHeight) && IsUsable(ownWidth, width - Frame) && IsUsable(ownHeight, height - FrameAndBar))
            return (ownWidth, ownHeight);
        foreach (int wide in large)
            if (wide <= width * LargestPart && HeightOf(wide) <= height * LargestPart)
                return (wide, HeightOf(wide));
        foreach (int wide in small)
            if (wide + Frame <= width && HeightOf(wide) + FrameAndBar <= height)
                return (wide, HeightOf(wide));
        return (Options.DesignWidth / 2, Options.DesignHeight / 2);
    }

    static bool IsUsable(int side, int room) => side >= Options.DesignHeight / 2 && side <= room;

    static int HeightOf(int width) => width * Options.DesignHeight / Options.DesignWidth;
}

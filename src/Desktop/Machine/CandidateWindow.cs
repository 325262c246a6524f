using System.Numerics;
using System.Runtime.InteropServices;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Keeps the candidates of an input method beside the caret instead of at the window's corner. Windows only: elsewhere the window library
/// keeps the connection to the input method to itself.
/// </summary>
static unsafe class CandidateWindow
{
    const uint AtPoint = 0x20, // even where the input method would rather place it itself
        Candidates = 0x40;

    [StructLayout(LayoutKind.Sequential)]
    struct Form
    {
        public uint Style;
        public int X,
            Y;
        public fixed int Area[4];
    }

    [StructLayout(LayoutKind.Sequential)]
    struct CandidateForm
    {
        public uint Index;
        public Form Form;
    }

    static Vector2 last;

    public static void Follow(Stage stage)
    {
        var world = stage.Single<FlatWorld>();
        if (!OperatingSystem.IsWindows() || world.Focused is not { } field)
            return;
        Vector2 foot = world.ToPixels(field.CaretFoot);
        if (foot == last)
            return;
        last = foot;
        var window = (nint)Raylib.GetWindowHandle();
        nint context = ImmGetContext(window);
        if (context == 0)
            return;
        int x = (int)foot.X,
            y = stage.Host.Screen.Height - (int)foot.Y;
        var typed = new Form
        {
            Style = AtPoint,
            X = x,
            Y = y,
        };
        var candidates = new CandidateForm { Form = typed with { Style = Candidates } };
        _ = ImmSetCompositionWindow(context, &typed);
        _ = ImmSetCandidateWindow(context, &candidates);
        _ = ImmReleaseContext(window, context);
    }

    [DllImport("imm32.dll")]
    static extern nint ImmGetContext(nint window);

    [DllImport("imm32.dll")]
    static extern int ImmReleaseContext(nint window, nint context);

    [DllImport("imm32.dll")]
    static extern int ImmSetCompositionWindow(nint context, Form* form);

    [DllImport("imm32.dll")]
    static extern int ImmSetCandidateWindow(nint context, CandidateForm* form);
}

using Lumora.Client.Framework;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Fades in over the last picture of the old scene when the new one takes long until it can be shown.</summary>
sealed class LoadingScreen(Painter painter) : IDisposable
{
    /// <summary>Seconds between two pictures, which take time from the work that they wait for.</summary>
    const float Apart = .06f;

    /// <summary>Seconds until it comes, and in which it fades in.</summary>
    const float Patience = .8f,
        FadeTime = .3f;

    Canvas? sheet;
    CanvasGroup? veil;
    SKImage? shown;
    float waited,
        drawnAt;

    /// <summary>The old scene shows by itself how far the new one is.</summary>
    public bool IsNeedless { get; set; }

    public void Wait(Stage stage, float seconds)
    {
        waited += seconds;
        if (IsNeedless || waited < Patience || waited < drawnAt + Apart || !painter.Fade.IsRunning)
            return;
        drawnAt = waited;
        if (!sheet.IsAlive()) // also after another change of scene, which has destroyed it
            Make();
        veil!.Alpha = MathF.Min(1, (waited - Patience) / FadeTime);
        Raylib.BeginDrawing();
        shown?.Dispose();
        shown = painter.DrawOverLast(stage, sheet!);
        Raylib.EndDrawing();
    }

    /// <summary>The new scene can be shown: what is on the screen fades out over it.</summary>
    public void End()
    {
        waited = 0;
        drawnAt = 0;
        if (sheet == null)
            return;
        if (sheet.IsAlive())
            sheet.Object.DestroyNow();
        painter.Fade.Keep(shown);
        painter.Fade.Start();
        sheet = null;
        veil = null;
        shown = null;
    }

    public void Dispose() => shown?.Dispose();

    void Make()
    {
        var root = new SceneObject(nameof(LoadingScreen));
        sheet = root.AddComponent<Canvas>();
        veil = root.AddComponent<CanvasGroup>();
        veil.BlocksPresses = false;
        Templates.Instantiate<ChangeSceneWindow>(WindowConst.ChangeSceneWindow, root.Transform).ShowBg();
    }
}

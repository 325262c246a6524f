using Lumora.Engine.Art;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Testing;

/// <summary>Shows one sample on its own headless stage, for screenshots and for the test that opens every sample.</summary>
public sealed class Showcase : IDisposable
{
    const float FrameTime = 1 / 30f;

    readonly LogList log = new();

    /// <param name="art">Shared between showcases, so that pictures are read once.</param>
    /// <param name="scene">A backdrop behind the window, or none.</param>
    public Showcase(Sample sample, string assetsFolder, int width = 1280, int height = 720, ArtLibrary? art = null, string scene = "lobby")
    {
        DataFolder = Directory.CreateTempSubdirectory("showcase").FullName;
        var host = new HeadlessHost(assetsFolder, DataFolder, log);
        (host.Screen.Width, host.Screen.Height) = (width, height);
        Stage = new Stage(host);
        if (art != null)
            Stage.Single<FlatWorld>().Art = art;
        try
        {
            Open(sample, scene);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public Stage Stage { get; }
    public string DataFolder { get; }
    public IEnumerable<string> Errors => log.Errors;

    /// <summary>Whether it shows anything in 3D, of which <see cref="Picture"/> draws only a sketch.</summary>
    public bool Has3D => Stage.FindComponents<World.Camera>().Count + Stage.FindComponents<World.SolidView>().Count > 0;

    /// <summary>Runs the stage for that long.</summary>
    public Showcase Wait(float seconds)
    {
        for (var passed = 0f; passed < seconds; passed += FrameTime)
        {
            Stage.Frame(FrameTime);
            Stage.EndFrame();
        }
        return this;
    }

    public byte[] Picture()
    {
        var screen = Stage.Host.Screen;
        return Snapshot.Png(Stage, screen.Width, screen.Height, new Colour(0.04f, 0.23f, 0.21f));
    }

    public void Dispose()
    {
        Stage.Dispose();
        Directory.Delete(DataFolder, recursive: true);
    }

    /// <summary>Opens a sample on the current stage, in front of a backdrop unless the sample has a 3D scene.</summary>
    public static void Open(Sample sample, string scene)
    {
        sample.Open(Floor(scene));
        if (Stage.Current.FindComponents<World.Camera>().Count > 0)
            Stage.Current.Find("SampleCanvas/Backdrop")?.Destroy();
    }

    /// <summary>The canvas that windows are built on.</summary>
    public static Transform Floor(string scene)
    {
        var canvas = new SceneObject("SampleCanvas");
        canvas.AddComponent<Canvas>();
        if (scene != "")
        {
            var back = new SceneObject("Backdrop", canvas.Transform);
            back.Transform.Fill();
            var picture = back.AddComponent<Backdrop>();
            picture.Scene = scene;
            picture.Moves = false;
            picture.TakesPresses = false;
        }
        return canvas.Transform;
    }
}

namespace Lumora.Engine.Platform;

/// <summary>A host without a window, GPU or audio. Tests and screenshot tools set its state and read the calls it recorded.</summary>
public sealed class HeadlessHost(string assetsFolder, string dataFolder, ILogSink? log = null) : Host
{
    public override ILogSink Log { get; } = log ?? new LogList();
    public override HeadlessInput Input { get; } = new();
    public override HeadlessAudio Audio { get; } = new();
    public override HeadlessScreen Screen { get; } = new();
    public override HeadlessSystem System { get; } = new();
    public override string AssetsFolder { get; } = assetsFolder;
    public override string DataFolder { get; } = dataFolder;
}

namespace Lumora.Client.Framework;

/// <summary>A file that is being opened, so that a second request waits for the first.</summary>
public sealed class AbReqData(BundleOpening req)
{
    [CalledByPatches]
    public readonly BundleOpening req = req;
    public bool isFinished;
}

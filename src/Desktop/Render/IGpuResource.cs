namespace Lumora.Desktop.Render;

/// <summary>A GPU resource that is created on first use, or earlier when there is time.</summary>
interface IGpuResource : IDisposable
{
    void Make();

    /// <summary>Creates as much as fits into a frame. True when complete.</summary>
    bool MakeSome()
    {
        Make();
        return true;
    }
}

using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>An asset path and its bundle.</summary>
public sealed record ResourceItem(string AbName, string Path);

/// <summary>
/// Loads ahead for code patches, which fill the list and start it; the game itself never does. One load begins each frame.
/// </summary>
public sealed class ResourcePreload : Component
{
    public readonly List<ResourceItem> abList = [];

    public int LoadIndex { get; private set; }
    public bool StartLoad { get; private set; }

    [CalledByPatches]
    public void StartLoadGameScene() => StartLoad = true;

    protected override void OnFrame()
    {
        if (!StartLoad)
            return;
        if (LoadIndex >= abList.Count)
        {
            StartLoad = false;
            return;
        }
        StartRoutine(LoadResource());
        LoadIndex++;
    }

    /// <summary>Loads the shine of the portraits. It is the same for each entry, whatever that names.</summary>
    public IEnumerator LoadResource()
    {
        if (LoadIndex < abList.Count)
            AssetBundleMgr.Instance.LoadAssetAsyn<Template>(
                null,
                AssetBundleName.FrameAnimation_AvatarLiuGuang,
                "FrameAnimation/AvatarLiuGuang"
            );
        yield return null;
    }
}

using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>An asset path and its bundle.</summary>
public sealed record ResourceItem(string AbName, string Path);

/// <summary>Starts one load per frame for each entry of its list, after <see cref="StartLoadGameScene"/>.</summary>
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

    /// <summary>Starts the load for the current entry. Every entry warms the same avatar effect.</summary>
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

/*
 * Loads the light's template asynchronously, then places and plays it. SpinePos must be set before
 * InitSpine, as Show reads it whenever the load finishes.
 */
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>A light that sweeps over a tab, behind its own pictures.</summary>
public sealed class TabButtonSpine : Component
{
    [SetByCode]
    public Vector3 SpinePos;

    public void InitSpine() =>
        AssetBundleMgr.Instance.LoadAssetAsyn<Template>(Show, AssetBundleName.SpineBtnEff, AssetBundlePath.TabButton);

    void Show(Template? template)
    {
        // The tab may have been destroyed during the load.
        if (!this.IsAlive())
            return;
        if (template?.Instantiate<Figure>(Transform) is not { } spine)
        {
            Log.Debug("加载按钮扫光失败");
            return;
        }
        spine.Transform.SetAsFirst();
        spine.Transform.LocalPosition = SpinePos;
        // Plays once, then the queued animation repeats.
        spine.Play("cjfj01");
        spine.Queue("cjfj02", loop: true);
    }
}

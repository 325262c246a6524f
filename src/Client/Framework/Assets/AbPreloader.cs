/*
 * Queues bundle names and opens them in the background from a single routine, which starts at most
 * one load per frame. PreloadWithEvent chooses a type, PreloadWithType appends its names and wakes
 * the routine, and StartNext hands a name to AssetBundleMgr. The limit is checked against that
 * manager's count, so loads begun elsewhere also hold the queue back. Clear empties the queue, but
 * loads already handed over run on.
 */
using System.Collections;
using static Lumora.Client.Framework.AssetBundleName;

namespace Lumora.Client.Framework;

/// <summary>Loads the table's effects in the background, a few at a time, once the table has loaded.</summary>
public sealed class AbPreloader : Component
{
    /// <summary>How many bundles may load at the same time.</summary>
    const int maxPreloadCount = 2;

    /// <summary>For the tables of Guangdong and Sichuan rules.</summary>
    static readonly string[] OfTable =
    [
        EffectTornado,
        EffectRain,
        SpineHu,
        SpineFan,
        SpineTianDiHu,
        SpineSiGuiHuPai,
        EffectDragon,
        SpineQiDuiSpine,
        SpinePengHu,
        EffectYiSe,
        SpineGangShangKai,
        SpineHaiDiLaoYue,
        SpineYaoJiu,
    ];

    readonly Queue<string> curPreloadList = [];
    Routine? preloadCor;

    public int Waiting => curPreloadList.Count;

    public void PreloadWithEvent(AbPreloadEvent preloadEvent)
    {
        var type = AbPreloaderType.Default;
        if (preloadEvent == AbPreloadEvent.EnterScene && App.SceneController.GetCurSceneName() == SceneName.GameScene3D)
            type = FeatureHooks.Current.TablePreloadType();
        PreloadWithType(type);
    }

    public void PreloadWithType(AbPreloaderType type)
    {
        foreach (var name in GetAbList(type))
            curPreloadList.Enqueue(name);
        // A running routine rereads the queue each frame and so finds the new names; a second one
        // would double the pace.
        if (preloadCor is null or { Done: true })
            preloadCor = StartRoutine(StartPreload());
    }

    public IReadOnlyList<string> GetAbList(AbPreloaderType scene)
    {
        if (scene == AbPreloaderType.LoadCrazymjScene)
            Log.Trace("Test 局内相关AB包资源预加载");
        return scene switch
        {
            AbPreloaderType.LoadScmjScene or AbPreloaderType.LoadGdmjScene => OfTable,
            AbPreloaderType.LoadCrazymjScene => BundleLists.PreloadInGame,
            _ => [],
        };
    }

    public void Clear()
    {
        curPreloadList.Clear();
        ClearPreloadCor();
    }

    /// <summary>
    /// Leaves the queue as it is: names still waiting stay there until PreloadWithType starts a new
    /// routine.
    /// </summary>
    public void ClearPreloadCor()
    {
        StopRoutine(preloadCor);
        preloadCor = null;
    }

    protected override void OnDestroy() => Clear();

    IEnumerator StartPreload()
    {
        while (curPreloadList.Count > 0)
        {
            yield return null;
            StartNext();
        }
    }

    void StartNext()
    {
        var bundles = AssetBundleMgr.Instance;
        Log.Debug($"AbPreloader loadAb count is{bundles.GetLoadingAsyncCount()}");
        if (bundles.GetLoadingAsyncCount() >= maxPreloadCount)
            return;
        // Names already open cost no frame: with A open and B and C closed, one call drops A,
        // starts B and leaves C.
        while (curPreloadList.TryDequeue(out var name))
        {
            if (bundles.HasLoadAb(name))
                continue;
            LoadAbAsync(name);
            return;
        }
    }

    static void LoadAbAsync(string abName)
    {
        Log.Debug($"AbPreloader loadAb {abName} start");
        // The callback also runs with null after a failure, so "finished" marks the end of the
        // attempt, not success.
        AssetBundleMgr.Instance.LoadAssetAsyn<Template>(_ => Log.Debug($"AbPreloader loadAb {abName}finished"), abName, "");
    }
}

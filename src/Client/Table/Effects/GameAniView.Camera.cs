using System.Collections;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The camera that draws this layer's 3D effects. It runs only while something may be showing.</summary>
public partial class GameAniView
{
    const float CameraCheckTime = 0.2f;

    /// <summary>Parents whose active children count as something showing.</summary>
    readonly List<Transform> showingTrans = [];
    Routine? checkCameraCor;

    /// <summary>Null on the flat table, which draws its effects on a 2D layer.</summary>
    static Camera? effectCamera => (View as GameView3D)?.cameras.effectCamera;

    /// <summary>A call, a win or a sum may be showing.</summary>
    public bool IsPlaying => checkCameraCor is { Done: false };

    public virtual void StartShowEffectCamera()
    {
        Object.SetActive(true);
        effectCamera?.Object.SetActive(true);
        if (checkCameraCor is not { Done: false })
            checkCameraCor = StartRoutine(OnCheckCameraVisible());
    }

    public void AddToShowTrans(Transform addTrans) => showingTrans.Add(addTrans);

    public bool CheckHasShowingEffect()
    {
        foreach (var parent in showingTrans)
            for (var i = 0; i < parent.ChildCount; i++)
                if (parent.Child(i).Object.ActiveSelf)
                    return true;
        return false;
    }

    IEnumerator OnCheckCameraVisible()
    {
        var pause = Wait.Seconds(CameraCheckTime);
        do
        {
            yield return pause;
            inWorld.RemoveAll(static effect => !effect.IsAlive());
        } while (inWorld.Count > 0 || CheckHasShowingEffect());
        Log.Debug("OnCheckCameraVisible true");
        effectCamera?.Object.SetActive(false);
    }

    void ClearCheckCameraCor()
    {
        StopRoutine(checkCameraCor);
        checkCameraCor = null;
    }
}

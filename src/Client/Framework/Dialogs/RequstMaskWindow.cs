using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Blocks input while a request is running; the HTTP queue closes it.</summary>
public sealed class RequstMaskWindow : BaseWindow
{
    public Spinner autoRotate = null!;

    /// <summary>A backdrop that keeps the spinner visible over the tiles.</summary>
    public SceneObject pad = null!;

    /// <summary>Seconds left; the template gives the first value, and 0 waits for ever.</summary>
    public float closeTime = 10;

    Routine? closeCor;

    public override void Open(object?[] data)
    {
        base.Open(data);
        autoRotate.curRotate = Stage.Single<Last>().Rotate;
        InvokeLater(() => pad.SetActive(true), autoRotate.patience);
        if (Args(data).Optional<RequstMaskData>(0) is { } wanted && wanted.closeTime > closeTime)
            closeTime = wanted.closeTime;
        if (closeTime > 0)
            closeCor ??= StartRoutine(CheckClose());
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        Stage.Single<Last>().Rotate = autoRotate.curRotate;
    }

    public override void OnCloseBkg() { }

    IEnumerator CheckClose()
    {
        const float step = 0.1f;
        for (; closeTime > 0; closeTime -= step)
            yield return GetWaitForSeconds(step);
        App.WindowManager.CloseWindow(this);
    }

    /// <summary>The spinner's last angle, where the next mask resumes.</summary>
    sealed class Last
    {
        public float Rotate;
    }
}

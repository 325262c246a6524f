namespace Lumora.Client.TableUi;

/// <summary>The help of the exact-count check; it hides itself after three seconds.</summary>
public sealed class ChaTingDescTip : Component
{
    const int ShownFor = 3000;

    protected override void OnEnable() => TimerManager.Instance.doOnce(ShownFor, Hide);

    protected override void OnDisable() => TimerManager.Instance.clearTimer(Hide);

    void Hide() => Object.SetActive(false);
}

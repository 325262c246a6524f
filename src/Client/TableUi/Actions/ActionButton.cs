namespace Lumora.Client.TableUi;

/// <summary>An action button: it pops in, then loops until the player has chosen.</summary>
public sealed class ActionButton : BaseButton
{
    public Figure? spine;

    /// <summary>The button's name in the figure's clips.</summary>
    public string cost = "";

    /// <summary>An offer is answered once and for all.</summary>
    public ActionButton() => Commits = true;

    public void Show(string? clip = null)
    {
        Object.SetActive(true);
        clip ??= cost;
        if (App.LocalStorage.GetBool(LocalStorageKey.EffectEnable))
            Jump(clip);
        else
            Still(clip);
    }

    public void Jump(string clip)
    {
        Object.SetActive(true);
        spine?.Play($"tanchu-{clip}");
        spine?.Queue($"chixu-{clip}", loop: true);
    }

    public void Still(string clip)
    {
        Object.SetActive(true);
        spine?.Play($"wutexiao-{clip}");
    }

    public void Hide()
    {
        spine?.Stop();
        Object.SetActive(false);
    }
}

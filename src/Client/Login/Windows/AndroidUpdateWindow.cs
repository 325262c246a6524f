namespace Lumora.Client.Login;

/// <summary>Offers a newer version of the game. A forced update cannot be skipped.</summary>
public sealed class AndroidUpdateWindow : BaseWindow
{
    const int Forced = 1;

    public Text Title = null!,
        Content = null!;
    public Button UpdateBtn = null!,
        CancelBtn = null!;
    public SceneObject AwardGroup = null!;
    public NoticeAwardItem[] Awards = null!;

    static AndroidVersionManager.Offer Offered => AndroidVersionManager.Current;
    static bool IsForced => Offered.updatePoly == Forced;

    public override void Open(object?[] data)
    {
        base.Open(data);
        ClickBgClose = false;
        if (Offered.updateTitle.Length > 0)
            Title.Value = Offered.updateTitle;
        Content.Value = Offered.updateContent;
        CancelBtn.Object.SetActive(!IsForced);
        AwardGroup.SetActive(NoticeAwardItem.Show(Awards, Offered.updateAward) > 0);
    }

    /// <summary>A forced update stays on the screen, since the game must not start without it.</summary>
    void OnClose()
    {
        if (IsForced)
            return;
        App.WindowManager.CloseWindow(this);
        AndroidVersionManager.EndOffer();
    }

    void OnUpdate()
    {
        Android.SendToJava(AndroidType.Update, new JsonObject { ["url"] = Offered.targetUrl, ["version"] = Offered.version });
        OnClose();
    }
}

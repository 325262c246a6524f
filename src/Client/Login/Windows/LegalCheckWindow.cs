namespace Lumora.Client.Login;

/// <summary>
/// Reminds the player to accept the legal texts. It does not block input, and closes by itself when the consent box is ticked.
/// </summary>
public sealed class LegalCheckWindow : BaseWindow
{
    const float Appearing = 0.3f,
        Way = 40;

    public CanvasGroup Group = null!;
    public Text hint = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (LegalTexts.HaveChanged)
            hint.Value = "协议和政策已更新，请重新阅读并同意";
    }

    public override void AppearAction()
    {
        var place = Group.Transform;
        var rest = place.AnchoredPosition;
        Group.Alpha = 0;
        place.AnchoredPosition = rest with { X = rest.X - Way };
        AddSequence(Stage.Tweens.Play(Tween.FadeGroup(Group, 1, Appearing)));
        AddSequence(Stage.Tweens.Play(Tween.MoveAnchored(place, rest, Appearing)));
    }

    void OnUserLegal()
    {
        App.WindowManager.HideWindow(WindowConst.LegalCheckWindow);
        App.WindowManager.Open(WindowConst.GameLegalWindow, GameLegelType.UserLegal);
    }

    void OnPrivateLegal() => GameUtils.ShowPrivateLegal();

    void OnAgree() => Leave(agreed: true);

    void OnCancel() => Leave(agreed: false);

    void Leave(bool agreed)
    {
        Statistic.LegalTexts(agreed);
        App.WindowManager.CloseWindow(this);
    }
}

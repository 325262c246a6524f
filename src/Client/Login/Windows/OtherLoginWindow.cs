namespace Lumora.Client.Login;

/// <summary>The ways in besides the usual one.</summary>
public sealed class OtherLoginWindow : BaseWindow
{
    public Button IosGuestLogin2 = null!,
        IosAppleLogin = null!;

    static LoadingView? View => App.ViewManager.GetView<LoadingView>(ViewConst.Loading);

    void OnGuest() => Leave(view => view.OnGuestLogin());

    void OnApple() => Leave(view => view.OnAppleLogin());

    void Leave(Action<LoadingView> choice)
    {
        if (View is not { } view)
            return;
        choice(view);
        App.WindowManager.CloseWindow(this);
    }
}

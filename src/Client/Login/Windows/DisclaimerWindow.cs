namespace Lumora.Client.Login;

/// <summary>A guest's account lives on this machine alone: says so, and offers the one that lasts.</summary>
public sealed class DisclaimerWindow : BaseWindow
{
    Action? wxLogin,
        guestLogin;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (Args(data).Require(0, out Action? lasting) && Args(data).Require(1, out Action? guest))
            (wxLogin, guestLogin) = (lasting, guest);
    }

    void OnLasting() => Leave(wxLogin);

    void OnGuest() => Leave(guestLogin);

    void Leave(Action? choice)
    {
        choice?.Invoke();
        App.WindowManager.CloseWindow(this);
    }
}

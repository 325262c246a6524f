namespace Lumora.Client.Login;

/// <summary>Warns that a guest account is tied to this device, and offers the messaging platform's login instead.</summary>
public sealed class DisclaimerWindow : BaseWindow
{
    Action? wxLogin,
        guestLogin;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (Args(data).Require(0, out Action? lasting) && Args(data).Require(1, out Action? guest))
        {
            wxLogin = lasting;
            guestLogin = guest;
        }
    }

    void OnLasting() => Leave(wxLogin);

    void OnGuest() => Leave(guestLogin);

    void Leave(Action? choice)
    {
        choice?.Invoke();
        App.WindowManager.CloseWindow(this);
    }
}
